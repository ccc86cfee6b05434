/*
 * Shows the state of a key sight on its floating button, as a tag with the required stars or as a
 * pin with an icon. Setting a state ends the idle loop and redraws the view, and starts the loop
 * anew only when the requirements are met. The change to a gold tag is a separate animation, which
 * leaves the stored state to its caller.
 */
#include "map/key_sights/floating_key_sight_controller.h"

#include "app/config/notes_ab_test.h"
#include "app/sound/sound_keys.h"
#include "platform/base/random.h"

namespace Vexo::Pimlo {

void KeySightRequirementsView::Fields(FieldVisitor& f) {
  f.Each(NAMED(amountText, enough, notEnough, shownWhenEnough));
}

void KeySightRequirementsView::Init(int requiredStars) { amountText->SetText(std::to_string(requiredStars)); }

void KeySightRequirementsView::ShowEnough(bool isEnough) {
  amountText->SetLook(isEnough ? enough : notEnough);
  for (const Handle<Object>& object : shownWhenEnough) object->SetActive(isEnough);
}

void KeySightUiView::Fields(FieldVisitor& f) {
  f.Each(NAMED(button, requirements, highlight, readyToUnlockClip, readyToUnlockIdleClip, delayAnimation,
               container, icon, keyNotCollected, keyCollected, giftIcon));
}

void KeySightUiView::SetState(KeySightState state) {
  // This relies on the order of the enum: the states from KeyAvailable on show the pin, those
  // before it show the tag.
  const bool isPin = state >= KeySightState::KeyAvailable;
  container->SetActive(state != KeySightState::Complete);
  button->GetImage()->SetAlpha(isPin ? 1 : 0);
  icon->Owner().SetActive(isPin);
  icon->SetSprite(IsNotesABTestActive()                  ? giftIcon
                  : state == KeySightState::KeyAvailable ? keyNotCollected
                                                         : keyCollected);
  requirements->Owner().SetActive(!isPin);
  requirements->ShowEnough(state == KeySightState::MeetsRequirements);
}

void FloatingKeySightController::Dispose() {
  idle.End();
  FloatingElementController::Dispose();
}

void FloatingKeySightController::SetState(KeySightState state) {
  idle.End();
  // Ending the loop can stop a hop halfway, so the clip is put back to its start.
  ShowClip(element, View().readyToUnlockIdleClip, 0);
  View().SetState(state);
  if (state == KeySightState::MeetsRequirements) idle.Run(PlayIdle());
}

Task<> FloatingKeySightController::PlayIdle() {
  while (true) {
    // The pause lasts between 2 and 2.5 seconds, so that several tags do not keep hopping in step.
    co_await Seconds(2 + CosmeticRandom().Range(0, 0.5f));
    // The tween is tied to the same lifetime as the loop, so a change of state stops both.
    co_await TweenClip(element, View().readyToUnlockIdleClip).On(idle);
  }
}

Tween FloatingKeySightController::PlayMeetRequirementAnimation(bool withSound) {
  const auto turnGold = [this, withSound] {
    if (withSound) soundService->Play(UiSoundKeys::KeySightReadyToUnlock);
    View().requirements->ShowEnough(true);
  };
  return Sequence()
      .Append(TweenClip(element, View().readyToUnlockClip))
      .InsertCall(View().delayAnimation, turnGold)
      .On(element.Get());
}

}  // namespace Vexo::Pimlo
