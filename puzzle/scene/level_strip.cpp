#include "puzzle/scene/level_strip.h"

#include <algorithm>
#include <cmath>

#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "engine/frame/constants.h"
#include "engine/frame/sound_keys.h"
#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "platform/motion/moves.h"
#include "platform/scene/scenes.h"
#include "puzzle/scene/dedoduva_input_receiver.h"
#include "ui/popups/popup_toast_scene_controller.h"

namespace Vexo::Pimlo {

using namespace Platform;

void LevelStrip::Fields(FieldVisitor& f) {
  f("camera", camera);
  f("input", input);
  f("boardReference", boardReference);
  f("turnContainer", turnContainer);
  f("turnsLabel", turnsLabel);
  f("skipText", skipText);
  f("goalContainer", goalContainer);
  f("goalTemplate", goalTemplate);
}

void LevelStrip::Clear() {
  for (GoalController& goal : goals) goal.Dispose();
  goals.clear();
  registration.Kill();
  followsTurns = true;
  isSkipable = false;
  skipText->SetEnabled(false);
}

Rect LevelStrip::GetBoardViewPortRect() const {
  LayoutNow(boardReference->FindAbove<Canvas>()->Owner());
  const std::array<Vec3, 4> corners = boardReference->Corners();
  const Vec2 room = (corners[2] - corners[0]).XY(), centre = ((corners[0] + corners[2]) / 2).XY();
  // Even, so that half a square is whole as well.
  constexpr float squares = Dedoduva::DedoduvaConstants::boardWidth;
  const float square = std::max(2 * std::floor(std::min(room.x, room.y) / squares / 2), 2.f);
  const float side = square * squares;
  const Vec2 screen = Run::Current().Get<Canvases>().ScreenSize();
  return {(centre.x - side / 2) / screen.x, std::round(centre.y - side / 2) / screen.y, side / screen.x,
          side / screen.y};
}

void LevelStrip::SetTurns(int newTurns) {
  if (followsTurns) ShowTurns(newTurns);
}

void LevelStrip::DeregisterTurnsListener() { followsTurns = false; }

void LevelStrip::RegisterTurnsListener(float delay) {
  registration.Kill();
  registration = Sequence().AppendPause(delay).AppendCall([this] { followsTurns = true; }).On(this);
}

void LevelStrip::IncrementTurns() {
  if (AllGoalsFulfilled()) return;
  ShowTurns(turns + 1);
  turnsTween.Complete();
  turnsTween = PunchScale(turnContainer, 0.15f, 0.2f, 0, 0);
}

void LevelStrip::SetUpGoal(DedoduvaEntity* goal) {
  GoalView& view = Copy(*goalTemplate, goalContainer.Get());
  view.Owner().SetActive(true);
  goals.emplace_back(view, *goal);
  // As large as they fit next to each other.
  constexpr float largest = 1.25f;
  const float length = static_cast<float>(goals.size()) * view.Owner().Size().x;
  goalContainer->SetLocalScale(std::min(largest, goalContainer->Size().x / length));
}

void LevelStrip::DecrementGoal(DedoduvaEntity* goal) {
  PlayGoalSound();
  for (GoalController& controller : goals)
    if (controller.goal == goal) return controller.DecrementLabel();
}

// The turns, or the middle of the goals.
Vec2 LevelStrip::GetGoalWorldSpacePosition(bool moveToTurns) {
  Vec2 point = turnContainer->WorldPosition().XY();
  if (!moveToTurns && !goals.empty()) {
    point = {0, goals.front().Position().y};
    for (const GoalController& goal : goals) point.x += goal.Position().x / static_cast<float>(goals.size());
  }
  return camera->ScreenToWorld(point).XY();
}

void LevelStrip::ShowPostPuzzlePhase(std::function<void()> onComplete) {
  constexpr float pause = 1.5f;
  if (soundService) {
    soundService->Play(Dedoduva::DedoduvaSoundKeys::winGeneric);
    soundService->PlayMusic(MusicSoundKeys::WinningBackgroundLoop);
  }
  ShowToast(std::string(LocaKeys::DedoduvaUI_PuzzleSolvedLabel), {}).Detach();
  Sequence().AppendPause(pause).AppendCall(std::move(onComplete)).On(this);
}

void LevelStrip::ShowPostPuzzlePhaseSkipable() {
  isSkipable = true;
  if (localizationService) skipText->SetText(localizationService->GetText(LocaKeys::General_TapToContinue));
  skipText->SetEnabled(true);
}

void LevelStrip::ShowToast(Dedoduva::LocaWorkaround first, Dedoduva::LocaWorkaround second) {
  using DedoduvaLocaHelper::GetKey;
  ShowToast(std::string(GetKey(first)), std::string(GetKey(second))).Detach();
}

Task<> LevelStrip::ShowToast(std::string first, std::string second) const {
  if (!sceneControllerService) co_return;
  auto* toast = co_await sceneControllerService->LoadAsync<PopupToastSceneController>();
  if (toast) co_await toast->ShowAndAwait(first, second);
}

void LevelStrip::Created() {
  input->pointerDown.Add(Handle<LevelStrip>(this), [this] {
    if (isSkipable) input->TriggerSkip();
  });
}

void LevelStrip::ShowTurns(int newTurns) {
  turnsLabel->SetText(std::to_string(newTurns));
  if (std::exchange(turns, newTurns) == newTurns || newTurns != Dedoduva::DedoduvaConstants::turnsWarning)
    return;
  turnsTween.Complete();
  turnsTween = PunchScale(turnContainer, 0.25f, 0.6f, 2, 1);
}

void LevelStrip::PlayGoalSound() {
  if (!soundService) return;
  soundService->PlayCascaded(Dedoduva::DedoduvaSoundKeys::goal, goalSoundStep++);
  goalSoundReset.Kill();
  goalSoundReset = Sequence()
                       .AppendPause(Dedoduva::DedoduvaConstants::delayTillResetGoalSoundSequence)
                       .AppendCall([this] { goalSoundStep = 0; })
                       .On(this);
}

bool LevelStrip::AllGoalsFulfilled() const {
  return std::all_of(goals.begin(), goals.end(), [](const GoalController& goal) { return goal.Fulfilled(); });
}

}  // namespace Vexo::Pimlo
