// How the player plays a level: the hint is read from the engine, and the move is made with a finger.

#include "engine/frame/attempt.h"
#include "engine/frame/directions.h"
#include "engine/frame/engine.h"
#include "engine/frame/input/hint_player.h"
#include "platform/canvas/canvas.h"
#include "platform/canvas/touches.h"
#include "puzzle/scene/dedoduva_scene_root.h"
#include "tests/support/player.h"

namespace Vexo::Pimlo {

// Null when no attempt is on the screen.
static const DedoduvaSceneRoot* ShownLevel() {
  for (const Scene* scene : Run::Current().Get<Scenes>().All())
    for (const Object* object : scene->Roots())
      if (const auto* root = object->Get<DedoduvaSceneRoot>(); root && root->IsRunning() && root->engine)
        return root;
  return nullptr;
}

// There is no move unless the board rests and a finger would reach it.
static std::optional<Dedoduva::DedoduvaInputEvent> HintedMove() {
  const DedoduvaSceneRoot* level = ShownLevel();
  if (!level || IsLevelOver(level->engine->contexts.dedoduva)) return std::nullopt;
  if (level->engine->contexts.dedoduva.IsIntroAnimationPlaying()) return std::nullopt;  // the boosters
  Dedoduva::HintPlayer hints;
  hints.context = &level->engine->contexts.dedoduva;
  const Dedoduva::DedoduvaInputEvent move = hints.ReadCurrentEvent(0);
  if (move.inputType == Dedoduva::InputEventType::None) return std::nullopt;
  const Vec2 point = level->GetSquareScreenPosition(move.position);
  if (!Run::Current().Get<Touches>().WhatHinders(level->input->Owner(), point).empty()) return std::nullopt;
  return move;
}

bool Player::CanMove() const { return HintedMove().has_value(); }

bool Player::TryMove() {
  const std::optional<Dedoduva::DedoduvaInputEvent> move = HintedMove();
  if (!move) return false;
  const DedoduvaSceneRoot* level = ShownLevel();
  const Vec2 from = level->GetSquareScreenPosition(move->position);
  if (level->engine->contexts.input.PowerUp().powerUpType != Dedoduva::PowerUpType::None) {
    PressBack();
  } else if (move->inputType == Dedoduva::InputEventType::Swap) {
    DragBetween(from, level->GetSquareScreenPosition(move->position + ToVector2Int(move->direction)), 0);
  } else {
    app.Tap(from);
    app.Tap(from);
  }
  app.Run(0.1);  // the board notices the move a little later
  return true;
}

bool Player::PlayLevel(Place place) {
  constexpr int mostMoves = 500;  // far more than a level has turns: the board has stopped taking them
  const auto isOver = [] { return ShownLevel() && IsLevelOver(ShownLevel()->engine->contexts.dedoduva); };
  const auto tryToPlay = [this] { return TryFollowTutorial() || TryMove(); };
  WaitUntilFree([&] { return tryToPlay() ? "" : "there is no level that can be played"; }, place);
  for (int moves = 1; !isOver(); moves++) {
    if (moves == mostMoves)
      throw Error(fmt::format("{}:{}: the level does not end", place.file_name(), place.line()));
    WaitUntilFree([&] { return isOver() || tryToPlay() ? "" : "the level offers no move that can be made"; },
                  place);
  }
  return IsLevelWon(ShownLevel()->engine->contexts.dedoduva);
}

void Player::LeaveWonLevel(Place place) {
  WaitToSee("PopupWinDedoduva/TapToContinueLabel", place);
  app.Run(0.3);  // Until the label stands, a tap would only skip its coming.
  Tap("GoToMapButton", place);
}

bool Player::TryGoOn() {
  for (const char* button : {"PopupPlayDedoduva/Panel/ConfirmButton", "OutOfTurnsPanel/CloseButton",
                             "FailedConfirmButton", "GoToMapButton"}) {
    if (!CanTap(button)) continue;
    Tap(button);
    return true;
  }
  return false;
}

}  // namespace Vexo::Pimlo
