/*
 * Gives the shared button and toggle their click sound, and the volume slider its mute icon. The
 * button saves its authored look when it is created, so that LockView can swap the grey look in
 * and out repeatedly. The slider keeps its current volume and the one before, and each change ends
 * in Refresh, which makes the handle and the icon match.
 */
#include "ui/widgets/click_button.h"

#include "app/sound/sound_keys.h"
#include "platform/base/log.h"

namespace Vexo::Pimlo {

// A missing sound service is a programming mistake. It is logged as an error, so that tests find it.
static void PlayClick(ISoundService* service, bool acceptMissing, const Component& control) {
  if (service)
    service->Play(UiSoundKeys::SfxGenericButton);
  else if (!acceptMissing)
    LogError("Please call Init method of " + TypeName(typeid(control)) + "! (name=" + control.Owner().Name() +
             ")");
}

void ClickButton::Fields(FieldVisitor& f) {
  Button::Fields(f);
  f.Each(NAMED(childOffset, useOffset, acceptMissingSoundService, icon, lockedIconSprite,
               lockedBackgroundSprite, lockedLabelMaterial));
}

void ClickButton::Created() {
  Button::Created();
  originalButtonState = Sprites();
  if (icon) iconSprite = icon->GetSprite();
  if (Text()) originalLabelMaterial = Text()->GetLook();
}

void ClickButton::SetText(std::string text) {
  if (Vexo::Text* label = Text()) label->SetText(std::move(text));
}

void ClickButton::OnClick() {
  if (!isLocked) PlayClick(soundService, acceptMissingSoundService, *this);
}

void ClickButton::Transition(ControlState newState, bool atOnce) {
  // A locked button keeps its grey look: new states change neither its sprites nor its children.
  if (isLocked) return;
  if (useOffset) newState == ControlState::Pressed ? LowerChildren() : RaiseChildren();
  Button::Transition(newState, atOnce);
}

// A first child named "Border" is part of the button's background, so it does not sink.
void ClickButton::LowerChildren() {
  // Resting heights are recorded once, so a repeated press does not sink deeper. With the offset
  // -11 a child at 20 goes to 9, and RaiseChildren sets 20 again. Children added after the
  // recording do not sink.
  if (childPositions.empty())
    for (Object* child : Owner().Children())
      if (child->SiblingIndex() > 0 || child->Name() != "Border")
        childPositions.push_back({child, child->AnchoredPosition().y});
  for (const RestingChild& resting : childPositions)
    if (resting.child)
      resting.child->SetAnchoredPosition({resting.child->AnchoredPosition().x, resting.y + childOffset});
}

void ClickButton::RaiseChildren() {
  for (const RestingChild& resting : childPositions)
    if (resting.child) resting.child->SetAnchoredPosition({resting.child->AnchoredPosition().x, resting.y});
}

void ClickButton::LockView(bool locked) {
  isLocked = false;  // so that the new look is shown
  const Asset<Sprite>& grey = lockedBackgroundSprite;
  SetSprites(locked ? ControlSprites{grey, grey, grey, grey, grey} : originalButtonState);
  isLocked = locked;
  if (icon) icon->SetSprite(locked ? lockedIconSprite : iconSprite);
  if (!Text()) return;
  if (!locked)
    Text()->SetLook(originalLabelMaterial);
  else if (lockedLabelMaterial)
    Text()->SetLook(lockedLabelMaterial);
}

void ScrollRectButton::OnPointerDown(const Touch& touch) {
  Button::OnPointerDown(touch);
  // The search starts at the parent, because the button takes presses itself. Without a parent or
  // a handler the press goes no further.
  const Object* parent = Owner().Parent();
  if (auto* above = parent ? parent->FindAbove<IPointerDownHandler>() : nullptr) above->OnPointerDown(touch);
}

void ScrollRectButton::OnPointerUp(const Touch& touch) {
  Button::OnPointerUp(touch);
  const Object* parent = Owner().Parent();
  if (auto* above = parent ? parent->FindAbove<IPointerUpHandler>() : nullptr) above->OnPointerUp(touch);
}

void ClickToggle::Fields(FieldVisitor& f) {
  Toggle::Fields(f);
  f.Each(NAMED(acceptMissingSoundService));
}

void ClickToggle::OnChanged(bool) { PlayClick(soundService, acceptMissingSoundService, *this); }

void ClickSlider::Fields(FieldVisitor& f) {
  f.Each(NAMED(slider, sliderHandle, enabledSliderHandle, disabledSliderHandle, button, enabledIcon,
               disabledIcon, shakeTween));
}

void ClickSlider::Enabled() {
  // Listeners are added at each enabling, so Disabled must clear them, or one change would be
  // handled twice.
  slider->changed.Add([this](float newValue) { OnValueChanged(newValue); });
  button->clicked.Add([this] { Toggle(); });
  Refresh(false);
}

void ClickSlider::Disabled() {
  if (shakeTween) shakeTween->Complete();
  if (slider) slider->changed.Clear();
  if (button) button->clicked.Clear();
}

void ClickSlider::SetValue(float newValue) {
  // Both are set, so no earlier volume is left to restore: after SetValue(0) the first Toggle
  // gives 1.
  value = previousValue = newValue;
  slider->SetValueSilently(value);
  Refresh(false);
}

void ClickSlider::OnValueChanged(float newValue) {
  // A drag from 0.5 over 0.1 to 0 leaves 0.1 here. That is too little to restore, so unmuting
  // gives 1.
  previousValue = value;
  value = newValue;
  valueChanged.Raise(value);
  Refresh(true);
}

void ClickSlider::Toggle() {
  constexpr float worthKeeping = 0.3f;  // Unmuting restores only a volume above this.
  // Muting at 0.6 keeps 0.6 in `previousValue`, and unmuting brings it back. Muted at 0.2, the
  // slider returns to 1.
  if (IsOn())
    previousValue = std::exchange(value, 0.f);
  else
    value = previousValue > worthKeeping ? previousValue : 1;
  // Silent, because OnValueChanged would overwrite the saved volume with the muted 0.
  slider->SetValueSilently(value);
  valueChanged.Raise(value);
  Refresh(true);
}

void ClickSlider::Refresh(bool animate) {
  // Read before the sprite is replaced, since the handle shakes only on the way from on to off.
  const bool wasOn = sliderHandle->GetSprite() == enabledSliderHandle;
  sliderHandle->SetSprite(IsOn() ? enabledSliderHandle : disabledSliderHandle);
  const Asset<Sprite>& icon = IsOn() ? enabledIcon : disabledIcon;
  button->SetSprites({icon, icon, icon, icon, icon});  // A press must not bring the other icon back.
  if (!animate || IsOn() || !wasOn || !shakeTween) return;
  shakeTween->Complete();
  shakeTween->Restart();
}

}  // namespace Vexo::Pimlo
