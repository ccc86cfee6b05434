/*
 * Gives the strip's buttons their shared behaviour: growing with the focus, popping in and out,
 * unlocking and refusing a tap. Focus scales the inner button while visibility scales the whole
 * view, so the two can run at the same time without disturbing each other. The spotlight follows
 * from three flags and is worked out anew after a change of focus or lock.
 */
#include "map/strip/level_list_button.h"

#include <cmath>
#include <numbers>

#include "app/config/app_info.h"
#include "app/sound/sound_keys.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

void LevelListButtonController::Init(LevelListButtonView& buttonView) {
  baseView = &buttonView;
  // The view may already be gone with its scene when the lifetime ends, hence the check.
  lifetime.OnEnd([view = baseView] {
    if (view) Destroy(view->Owner());
  });
  SetSoundServiceOnThisAndInChildren(baseView->Owner(), *soundService);
  baseView->button->Owner().SetLocalScale(baseView->nonFocusScale);
}

// Jumps to the end of the animation, including its last step that sets isFocused, and plays no
// sound.
void LevelListButtonController::SetFocused(bool focused) { ChangeFocus(focused).Complete(); }

Tween LevelListButtonController::PlayFocusAnimation(bool focused) {
  const Tween change = ChangeFocus(focused);
  if (focused) change.AppendCall([this] { soundService->Play(UiSoundKeys::LevelListButtonSelect); });
  return change;
}

Tween LevelListButtonController::ChangeFocus(bool focused) {
  focusAnimation.Kill();
  // Stays false until the animation ends, so a tap on a half-grown button waits for the growth and
  // does not act at once.
  isFocused = false;
  UpdateSpotlight();
  baseView->debugButton->Owner().SetActive(false);
  if (focused) baseView->Owner().SetFirstSibling();  // Its spotlight shines behind its neighbours.
  const float scale = focused ? baseView->focusScale : baseView->nonFocusScale;
  return focusAnimation =
             Sequence()
                 .Append(ScaleTo(baseView->button, scale, baseView->focusDuration / 2).Ease(Ease::InOutCirc))
                 .Append(ShowFocusDetails(focused))
                 .AppendCall([this, focused] {
                   isFocused = focused;
                   UpdateSpotlight();
                 })
                 .On(lifetime);
}

void LevelListButtonController::SetVisible(bool isVisible, float delay) {
  visibilityAnimation.Kill();
  visibilityAnimation = isVisible ? ScaleTo(baseView, 1, 0.3f).Ease(Ease::OutBack).Delay(delay)
                                  : ScaleTo(baseView, 0, 0.15f).Delay(delay);
}

Tween LevelListButtonController::PlayButtonUnlockAnimation() {
  soundService->Play(UiSoundKeys::LevelListButtonStandardUnlock);
  return Sequence()
      .Append(TweenClip(baseView, baseView->buttonUnlockClip))
      .AppendCall([this] { SetButtonLocked(false); })
      .On(lifetime);
}

void LevelListButtonController::SetButtonLocked(bool locked) {
  isLocked = locked;
  baseView->locked->SetActive(locked);
  baseView->unlocked->SetActive(!locked);
  UpdateSpotlight();
}

void LevelListButtonController::UpdateSpotlight() {
  baseView->spotlight->SetActive(isNextStep && isFocused && !isLocked);
}

void LevelListButtonController::Refuse() {
  // Finishes the running clip first, so that quick taps start each rattle from the rest pose.
  refusal.Complete();
  refusal = TweenClip(baseView, baseView->refusalClip);
  // ChangeFocus hides this button again.
  baseView->debugButton->Owner().SetActive(appInfo->IsDebugMode() && baseView->debugButton->clicked.Count());
}

void LevelListButtonView::Fields(FieldVisitor& f) {
  f.Each(NAMED(button, debugButton, text, locked, unlocked, spotlight, buttonUnlockClip, refusalClip,
               nonFocusScale, focusScale, focusDuration, curveStrength));
}

void LevelListButtonView::UpdatePosition(float x, float screenWidth) {
  // Sets x first, so that the world position read next belongs to this frame's x.
  Owner().SetAnchoredPosition({x, 0});
  const float across = Owner().WorldPosition().x / screenWidth;
  // With the default strength the middle of the screen (0.5) gives cos(pi) = -1 and so -150, while
  // both edges give about 0.16 and so +23.
  Owner().SetAnchoredPosition(
      {x, curveStrength * std::cos((across * 1.1f + 0.45f) * std::numbers::pi_v<float>)});
}

}  // namespace Vexo::Pimlo
