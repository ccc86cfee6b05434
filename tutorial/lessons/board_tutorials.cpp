/*
 * Runs the lessons on the board: guided swaps, the firing of a kite, the free power-ups and the
 * introduction of obstacles. A lesson first decides whether it suits the level, then hands the
 * base class a list of steps. A step sets up the overlay and, for a guided move, overrides the
 * hint and the allowed input. The board's ticks end those steps when the awaited change is seen,
 * while the obstacle cards end with a click. Overrides are tied to the lifetime of their step, so
 * the next step starts without them.
 */
#include "tutorial/lessons/board_tutorials.h"

#include <algorithm>

#include "app/text/loca_keys.h"
#include "engine/entities/contexts.h"
#include "engine/frame/attempt.h"
#include "engine/frame/directions.h"
#include "engine/frame/grid_helpers.h"
#include "engine/frame/token_helpers.h"
#include "engine/frame/view/roles.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/unlocking_service.h"

namespace Vexo::Pimlo {

using Dedoduva::DedoduvaInputEvent;
using Dedoduva::Direction;
using Dedoduva::InputEventType;
using Dedoduva::PowerUpType;

// The number alone is not enough, since a level off the map can carry the same one.
static bool IsMapLevel(const DedoduvaSession& session, int globalLevelNumber) {
  return session.level->AsMapLevel() && session.level->globalLevelNumber == globalLevelNumber;
}

// Guided moves

std::vector<DedoduvaInputEvent> DedoduvaTutorial::GetAllowedSwipeInputs(
    Cell position, const std::vector<Direction>& directions) {
  std::vector<DedoduvaInputEvent> inputs;
  for (const Direction direction : directions) {
    // No direction means a tap on the square itself, so there is no second square to work out.
    if (direction == Direction::None) {
      inputs.push_back({InputEventType::Selection, position});
      continue;
    }
    const Cell other = position + ToVector2Int(direction);
    // The same swap can be entered from both sides, hence two swaps and two taps. For {S, None}
    // the result has five entries, as None adds the tap on the first square once more.
    inputs.insert(inputs.end(), {{InputEventType::Swap, position, direction},
                                 {InputEventType::Swap, other, Invert(direction)},
                                 {InputEventType::Selection, position},
                                 {InputEventType::Selection, other}});
  }
  return inputs;
}

// A level that was replaced, by an update or while debugging, may have holes where the move should be.
bool DedoduvaTutorial::CanActivateInternal(const DedoduvaTutorialInData& inData) const {
  if (!IsInIntro() || !IsMapLevel(*inData.session, guided.level)) return false;
  // These are the cells whose squares GetScreenPosition looks up later without a check. The cell
  // of the hint is not among them, as it is only passed to the engine.
  const std::array cells{guided.upper, guided.upper + ToVector2Int(Direction::S), guided.maskCell};
  return std::ranges::all_of(
      cells, [&](Cell cell) { return Dedoduva::IsValidPosition(inData.contexts->dedoduva.Grid(), cell); });
}

Tutorial::Steps DedoduvaTutorial::BeginInternal(const DedoduvaTutorialInData& inData) {
  // The steps and ticks run after this call has returned, so what they need is kept in members.
  contexts = inData.contexts;
  dedoduvaCamera = inData.dedoduvaCamera;
  squareWidth = inData.squareScreenWidth;
  return {[this] { ShowSwap(); }};
}

void DedoduvaTutorial::ShowSwap() {
  OverrideHint(guided.hint);
  OverrideInput({true, GetAllowedSwipeInputs(guided.upper, {Direction::S, Direction::None})});
  Cell from = guided.upper, to = guided.upper + ToVector2Int(Direction::S);
  // Only the hand changes its direction. The allowed input already covers the swap from both
  // squares.
  if (guided.isSwipedUpwards) std::swap(from, to);
  overlay->SetStepMode(Mode::Dedoduva)
      .AddPanel(guided.body, 0.75f, guided.header, guided.images)
      .AddDedoduvaMask(GetScreenPosition(guided.maskCell), guided.mask, squareWidth)
      .AddSwipeHand(GetScreenPosition(from), GetScreenPosition(to))
      .Play();
}

void DedoduvaTutorial::DedoduvaTickInternal() {
  // The group also fills through a match the player did not aim at, but during the swap step the
  // override leaves no other move to cause one.
  if (!contexts->dedoduva.GetGroup(Dedoduva::DedoduvaMatcher::Resolved).Empty()) DoStep();
}

void DedoduvaTutorial::OverrideInput(Dedoduva::Input::OverrideInput allowed) {
  contexts->input.ReplaceOverrideInput(allowed.allowBlasterActivation, std::move(allowed.allowedInputs));
  // The callback holds the engine's input by reference, so the contexts must live until the step
  // ends. It checks first, because the override may have been removed in the meantime. A step's
  // removal has to run before the next step sets its own override, or it would take away the new
  // one.
  stepLifetime.OnEnd([&input = contexts->input] {
    if (input.HasOverrideInput()) input.RemoveOverrideInput();
  });
}

void DedoduvaTutorial::OverrideHint(Cell position) {
  contexts->dedoduva.ReplaceHintOverride(position);
  stepLifetime.OnEnd([&context = contexts->dedoduva] {
    if (context.HasHintOverride()) context.RemoveHintOverride();
  });
}

// The board is moved and scaled in the world when the screen changes its shape.
ScreenSpot DedoduvaTutorial::GetScreenPosition(Cell cell) const {
  // Returns a function and not a point, so the position is worked out again whenever it is asked
  // for. The cell must have a square then, which CanActivateInternal has checked for the guided
  // cells.
  return [this, cell] {
    const Dedoduva::DedoduvaEntity* square = Dedoduva::GetSquare(contexts->dedoduva.Grid(), cell);
    return dedoduvaCamera->WorldToScreen(square->SquareView().component->GetWorldPosition()).XY();
  };
}

FirstLevelTutorial::FirstLevelTutorial()
    : DedoduvaTutorial({.level = 1,
                        .hint = {0, 6},
                        .upper = {1, 7},
                        .mask = TutorialMask::BasicMatch,
                        .maskCell = {1, 7},
                        .header = LocaKeys::Tutorial_FirstLevel_Header1,
                        .body = LocaKeys::Tutorial_FirstLevel_Body1}) {}

// No pattern of this swap has its corner on the hint's cell, so the hand alone shows the move.
ColorBombTutorial::ColorBombTutorial()
    : DedoduvaTutorial({.level = 4,
                        .hint = {4, 7},
                        .upper = {4, 7},
                        .isSwipedUpwards = true,
                        .mask = TutorialMask::VerticalSwap,
                        .maskCell = {4, 6},
                        .header = LocaKeys::Tutorial_ColorBomb_Header1,
                        .body = LocaKeys::Tutorial_ColorBomb_Body1,
                        .images = {"ColorBomb"}}) {}

// The kite

static constexpr Cell kiteCell{0, 5};  // where the kite comes to rest
// The index of WaitForCalm in the list built by BeginInternal, where 0 is the swap and 2 the
// double tap. It has to change with the order of the steps.
static constexpr int calmStep = 1;

SmartBlasterTutorial::SmartBlasterTutorial()
    : DedoduvaTutorial({.level = 2,
                        .hint = {0, 6},
                        .upper = {0, 7},
                        .mask = TutorialMask::SmartBlasterMatch,
                        .maskCell = {1, 7},
                        .header = LocaKeys::Tutorial_Plane_Header1,
                        .body = LocaKeys::Tutorial_Plane_Body1,
                        .images = {"Plane"}}) {}

Tutorial::Steps SmartBlasterTutorial::BeginInternal(const DedoduvaTutorialInData& inData) {
  // The swap of the base class stays the first step, and the two steps of the kite follow it.
  Steps all = DedoduvaTutorial::BeginInternal(inData);
  all.push_back([this] { WaitForCalm(); });
  all.push_back([this] { ShowDoubleTap(); });
  return all;
}

void SmartBlasterTutorial::WaitForCalm() {
  // An override with an empty list differs from no override: it holds back the player's moves
  // while the board settles.
  OverrideInput({});
  // The hiding is not waited for. This step ends in DedoduvaTickInternal, once the board is no
  // longer busy.
  overlay->Hide().Detach();
}

void SmartBlasterTutorial::ShowDoubleTap() {
  OverrideHint(kiteCell);
  // None alone gives a single entry, the tap on the kite. The double tap is made of two such taps,
  // and the leading true lets it fire.
  OverrideInput({true, GetAllowedSwipeInputs(kiteCell, {Direction::None})});
  overlay->SetStepMode(Mode::Dedoduva)
      .AddPanel(LocaKeys::Tutorial_Plane_Body2, 0.85f, LocaKeys::Tutorial_Plane_Header1)
      .AddDedoduvaMask(GetScreenPosition(kiteCell), TutorialMask::SingleSquare, squareWidth)
      .AddDoubleTapHand(GetScreenPosition(kiteCell))
      .Play();
}

// A cascade may have carried the kite off. The last step would then allow no move at all.
void SmartBlasterTutorial::DedoduvaTickInternal() {
  // The swap and the double tap both end when a token is cleared, as in the base class. Only the
  // step between them waits for calm.
  if (Step() != calmStep) return DedoduvaTutorial::DedoduvaTickInternal();
  if (contexts->dedoduva.BusyFlag().isBusy) return;
  if (CanKiteBeFired())
    DoStep();
  else
    Complete();
}

bool SmartBlasterTutorial::CanKiteBeFired() const {
  const Dedoduva::DedoduvaEntity* square = Dedoduva::GetSquare(contexts->dedoduva.Grid(), kiteCell);
  // The cascade may also have ended the level. The content is tested before it is read, because
  // the square can be empty by now.
  return !IsLevelOver(contexts->dedoduva) && square->HasContent() &&
         IsFiredByDoubleTap(square->Content().sqob);
}

// The power-ups

PowerUpTutorial::PowerUpTutorial() {
  // Filled in the constructor, so the answer of QueryTutorialOutData is complete before any step
  // has run.
  outData.sandBoxPowerUps = {PowerUpType::Hammer, PowerUpType::Shuffle, PowerUpType::Glove};
}

void PowerUpTutorial::Inject(Injector& i) {
  Tutorial::Inject(i);
  i(unlockingService);
}

// A locked power-up cannot be chosen, even when it is free.
bool PowerUpTutorial::CanActivateInternal(const DedoduvaTutorialInitInData& inData) const {
  const auto isUnlocked = [this](PowerUpType type) { return unlockingService->IsPowerUpUnlocked(type); };
  // FirstLevelTutorial is for level 1 too, but inside the introduction, so the two cannot both
  // apply. One unlocked power-up of the three is enough.
  return !IsInIntro() && IsMapLevel(*inData.session, 1) &&
         std::ranges::any_of(outData.sandBoxPowerUps, isUnlocked);
}

Tutorial::Steps PowerUpTutorial::BeginInternal(const DedoduvaTutorialInitInData&) {
  // The first step shows nothing and waits for TriggerInternal, which brings the board's data.
  return {[this] { overlay->SetStepMode(Mode::CustomTrigger); }, [this] { ShowBar(); }};
}

void PowerUpTutorial::TriggerInternal(const BaseTutorialInData& inData) {
  // Other kinds of trigger data are passed over, and the first step goes on waiting.
  const auto* board = dynamic_cast<const DedoduvaTutorialInData*>(&inData);
  if (!board) return;
  // Both members are set before DoStep, as ShowBar reads the anchor and later ticks read the
  // contexts.
  contexts = board->contexts;
  powerUpTransform = board->powerUpBarMaskAnchor;
  DoStep();
}

void PowerUpTutorial::ShowBar() {
  overlay->SetStepMode(Mode::Dedoduva)
      .AddPanel(LocaKeys::Tutorial_PowerUp_Body1, 0, LocaKeys::Tutorial_PowerUp_Header1)
      .AddMask(powerUpTransform, TutorialMask::PowerUpBar, {560, 225})
      .Play();
}

void PowerUpTutorial::DedoduvaTickInternal() {
  if (contexts->input.PowerUp().powerUpType != PowerUpType::None) DoStep();
}

// Obstacles

bool DedoduvaFeatureTutorial::CanActivateInternal(const DedoduvaTutorialInData& inData) const {
  // The feature is a pointer to a bool member of LevelFeatures, so one class serves for different
  // obstacles.
  return inData.contexts->dedoduva.LevelFeatures().*feature;
}

Tutorial::Steps DedoduvaFeatureTutorial::BeginInternal(const DedoduvaTutorialInData&) {
  return {[this] {
    overlay->SetStepMode(Mode::ScreenClick)
        .AddPanel(tutorialBodyText, 0.5f, LocaKeys::Tutorial_GenericFeature_Header1, imageIDs)
        .AddMaskBackground()
        .Play();
  }};
}

}  // namespace Vexo::Pimlo
