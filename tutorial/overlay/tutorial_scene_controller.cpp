/*
 * Puts the steps of a tutorial on the overlay and reports when the player taps the marked element.
 * A step calls `SetStepMode` first, since later calls read the mode, then adds or removes parts,
 * whose animations gather in `tasks`, and ends with `Play`, which holds the input gate closed
 * until they are done. `Hook` ties the click area, the click report and the watch to one target at
 * a time. What comes out is `clicked` or `targetLost`.
 */
#include "tutorial/overlay/tutorial_scene_controller.h"

#include <fmt/format.h>

#include "app/scene/event_system_service.h"
#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/canvas/canvas.h"

namespace Vexo::Pimlo {

using Mode = TutorialSteppingMode;

static Vec2 MiddleOf(const Object& element) { return element.ToWorld(element.LocalRect().Centre()).XY(); }

void TutorialSceneRoot::Fields(FieldVisitor& f) {
  f.Each(NAMED(blockUI, clickArea, arrow, mask, panel, hand, maskAssetsLib));
}

void TutorialSceneController::Inject(Injector& i) {
  i(backButtonService, eventSystemService, soundService, localizationService);
}

void TutorialSceneController::Init() {
  backButtonService->Register(lifetime, *this, BackButtonLayer::tutorial);
  sceneRoot->blockUI->clicked.Add(lifetime, [this] { clicked.Raise(); });
  Abort();
}

void TutorialSceneController::StartTutorial() {
  Abort();
  SetSceneRootActive(true);
}

Task<> TutorialSceneController::Hide() {
  RemoveMask().RemoveArrow().RemovePanel().RemoveHand();
  DisableAllClickZones();
  return playing.Own(AwaitParts());
}

void TutorialSceneController::Abort() {
  // Ends the wait in `AwaitParts` too, and with it that wait's block on the input gate.
  playing.End();
  tasks.clear();
  Hook(nullptr);
  sceneRoot->arrow->Reset();
  sceneRoot->mask->Reset();
  sceneRoot->panel->Reset();
  RemoveHand();
  DisableAllClickZones();
  mode = Mode::None;
  SetSceneRootActive(false);
}

// What the player can touch

TutorialSceneController& TutorialSceneController::SetStepMode(Mode newMode) {
  mode = newMode;
  isStepShown = true;
  sceneRoot->blockUI->Owner().SetActive(mode == Mode::ScreenClick);
  sceneRoot->mask->SetBlocksTouches(mode == Mode::MaskClick);
  return SetEnabledClickMask(WaitsForTarget());
}

TutorialSceneController& TutorialSceneController::SetEnabledClickMask(bool isEnabled) {
  sceneRoot->clickArea->Owner().SetActive(isEnabled);
  return *this;
}

TutorialSceneController& TutorialSceneController::SetClickMask(ScreenSpot spot) {
  // `Hook` clears this spot, so call this after the step's `AddMask` or `AddArrow`.
  sceneRoot->clickArea->spot = std::move(spot);
  return SetEnabledClickMask(true);
}

void TutorialSceneController::DisableAllClickZones() {
  isStepShown = false;
  sceneRoot->blockUI->Owner().SetActive(false);
  SetEnabledClickMask(false);
  sceneRoot->mask->SetBlocksTouches(false);
}

// The key would close the popup that a step points into. On the board it leads to the pause, which hides the
// tutorial.
bool TutorialSceneController::OnBackButtonPressed() { return isStepShown && IsTutorialControlled(mode); }

bool TutorialSceneController::WaitsForTarget() const {
  return isStepShown && (mode == Mode::MaskClick || mode == Mode::ArrowClick);
}

void TutorialSceneController::Hook(const Target& newTarget) {
  // Ends the listener on the old button and the old watch; otherwise a tap there would still be
  // reported as `clicked`.
  targetHook.End();
  sceneRoot->clickArea->target = newTarget;
  sceneRoot->clickArea->spot = nullptr;
  // A target without a button raises no `clicked`, and in MaskClick or ArrowClick it is soon
  // reported as lost.
  if (Button* button = newTarget ? newTarget->Get<Button>() : nullptr)
    button->clicked.Add(targetHook, [this] { clicked.Raise(); });
  if (WaitsForTarget()) targetHook.Run(WatchTarget());
}

// While the input gate is closed, a screen may still be putting the target in place.
Task<> TutorialSceneController::WatchTarget() {
  constexpr float patience = 0.25f;
  for (float lostFor = 0; lostFor < patience;) {
    co_await NextFrame();
    // `Hide` and `Abort` hook a null target while the step still counts as shown, which may start
    // a watch; it ends here in the next frame.
    if (!WaitsForTarget()) co_return;
    // Only time lost without a break counts: with frames of 0.1 seconds, the third in a row brings
    // 0.3 and passes `patience`, while one good frame sets it back to 0.
    lostFor = !eventSystemService->IsEnabled() || CanTargetBeTapped() ? 0 : lostFor + Run::Current().Delta();
  }
  targetLost.Raise();
}

bool TutorialSceneController::CanTargetBeTapped() const {
  const Target& target = sceneRoot->clickArea->target;
  const Button* button = target ? target->Get<Button>() : nullptr;
  if (!button || !button->IsRunning() || !button->IsInteractable()) return false;
  // The button must also be what a touch at its middle hits; a label inside it counts, since the
  // search goes upwards to the nearest button.
  const Object* touched = Run::Current().Get<Canvases>().At(MiddleOf(*target));
  return touched && touched->FindAbove<Button>() == button;
}

// The parts

Vec2 TutorialSceneController::SizeOf(const Target& element) const {
  if (!element) return {};
  const Matrix& world = element->World();
  // The lengths of the world axes give the scale with all parents, whatever the rotation. An
  // element of 200 by 100 at scale 1.5, under a root of scale 3, gives 100 by 50.
  return Scale(element->Size(), {world.x.Length(), world.y.Length()}) / sceneRoot->Owner().LocalScale().y;
}

// When the element is destroyed, the spot stays where it was last.
ScreenSpot TutorialSceneController::SpotOf(const Target& element, Vec2 offset) const {
  // Offsets are in canvas units and the spot is in pixels, hence the root's scale. `mutable` lets
  // the lambda update `last`.
  return [root = sceneRoot, element, offset, last = Vec2()]() mutable {
    if (element) last = MiddleOf(*element) + offset * root->Owner().LocalScale().y;
    return last;
  };
}

static const Asset<Sprite>& SpriteOf(TutorialMask mask, const MaskAssetsLib& library) {
  const Asset<Sprite>& sprite = library.GetValue(mask);
  if (!sprite) throw Error(fmt::format("The tutorial mask {} has no sprite", NameOf(mask)));
  return sprite;
}

TutorialSceneController& TutorialSceneController::AddPanel(std::string_view key, float percentage,
                                                           std::string_view headerKey,
                                                           std::vector<std::string> images) {
  const auto textOf = [this](std::string_view textKey) {
    return textKey.empty() ? "" : localizationService->GetText(textKey);
  };
  // Only ScreenClick gets the hint to tap, so `SetStepMode` must have run before.
  tasks.push_back(sceneRoot->panel->Show(
      {.text = textOf(key),
       .header = textOf(headerKey),
       .images = std::move(images),
       .tapHint = textOf(mode == Mode::ScreenClick ? LocaKeys::General_TapToContinue : std::string_view()),
       .percentage = percentage}));
  return *this;
}

TutorialSceneController& TutorialSceneController::AddMask(const Target& newTarget, TutorialMask mask,
                                                          Vec2 size, Vec2 offset) {
  Hook(newTarget);
  tasks.push_back(sceneRoot->mask->ShowMask(
      SpotOf(newTarget, offset), SpriteOf(mask, *sceneRoot->maskAssetsLib), [size] { return size; }));
  return *this;
}

TutorialSceneController& TutorialSceneController::AddDedoduvaMask(ScreenSpot spot, TutorialMask mask,
                                                                  std::function<float()> squareWidth) {
  const Asset<Sprite>& sprite = SpriteOf(mask, *sceneRoot->maskAssetsLib);
  // A sprite of 3 by 1 squares and a square width of 80 give a hole of 240 by 80. The target stays
  // as it was, as `Hook` is not called.
  const auto size = [squares = sprite->WorldSize(), squareWidth = std::move(squareWidth)] {
    return squares * squareWidth();
  };
  tasks.push_back(sceneRoot->mask->ShowMask(std::move(spot), sprite, size));
  return *this;
}

TutorialSceneController& TutorialSceneController::AddMaskBackground() {
  tasks.push_back(sceneRoot->mask->ShowMaskBackground());
  return *this;
}

TutorialSceneController& TutorialSceneController::AddArrow(const Target& newTarget, ArrowAnchor anchor,
                                                           float distanceToCenter, Vec2 offset) {
  Hook(newTarget);
  return ShowArrow(SpotOf(newTarget, offset), anchor, SizeOf(newTarget) * distanceToCenter);
}

TutorialSceneController& TutorialSceneController::AddArrow(ScreenSpot spot, ArrowAnchor anchor) {
  // With no target, MaskClick and ArrowClick would soon raise `targetLost`, so this suits the
  // other modes.
  Hook(nullptr);
  return ShowArrow(std::move(spot), anchor, {});
}

TutorialSceneController& TutorialSceneController::ShowArrow(ScreenSpot spot, ArrowAnchor anchor,
                                                            Vec2 targetSize) {
  soundService->Play(UiSoundKeys::TutorialHandTransition);
  tasks.push_back(sceneRoot->arrow->Show(std::move(spot), anchor, targetSize));
  return *this;
}

TutorialSceneController& TutorialSceneController::AddSwipeHand(ScreenSpot start, ScreenSpot end) {
  // The hand starts at once and adds no task, so `Play` does not wait for it.
  sceneRoot->hand->ShowSwipe(std::move(start), std::move(end));
  return *this;
}

TutorialSceneController& TutorialSceneController::AddDoubleTapHand(ScreenSpot spot) {
  sceneRoot->hand->ShowDoubleTap(std::move(spot));
  return *this;
}

TutorialSceneController& TutorialSceneController::RemovePanel() {
  tasks.push_back(sceneRoot->panel->Hide());
  return *this;
}

TutorialSceneController& TutorialSceneController::RemoveMask() {
  // This drops the target even if the arrow has set it, so remove the mask before adding an arrow
  // to a new target.
  Hook(nullptr);
  tasks.push_back(sceneRoot->mask->Hide());
  return *this;
}

TutorialSceneController& TutorialSceneController::RemoveArrow() {
  Hook(nullptr);
  tasks.push_back(sceneRoot->arrow->Hide());
  return *this;
}

TutorialSceneController& TutorialSceneController::RemoveHand() {
  sceneRoot->hand->Remove();
  return *this;
}

void TutorialSceneController::Play() { playing.Run(AwaitParts()); }

Task<> TutorialSceneController::AwaitParts() {
  // Taking the tasks out leaves the list empty for the next step, so no later `Play` waits for
  // them again.
  const Task<> animations = WhenAll(std::exchange(tasks, {}));
  const OnLeave blocked = eventSystemService->BlockInput();
  co_await animations;
}

}  // namespace Vexo::Pimlo
