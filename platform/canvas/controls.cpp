/*
 * Turns touches and calls from code into a control's state, value and sprite. Touch handlers set
 * `pressed`, and Refresh combines it with the interactable flags into one ControlState, which
 * Transition shows by exchanging the image's sprite. Toggle and Slider set their value silently
 * first, then call their hook, then raise `changed`.
 */
#include "platform/canvas/controls.h"

#include <algorithm>

namespace Vexo {

void ControlSprites::Fields(FieldVisitor& f) {
  f.Each(NAMED(normal, highlighted, pressed, selected, disabled));
}

// The state's number is the index, so this array must keep the order of ControlState.
const Asset<Sprite>& ControlSprites::For(ControlState state) const {
  const Asset<Sprite>* const sprites[] = {&normal, &highlighted, &pressed, &selected, &disabled};
  const Asset<Sprite>& sprite = *sprites[static_cast<std::size_t>(state)];
  return sprite ? sprite : normal;
}

void Control::Fields(FieldVisitor& f) { f.Each(NAMED(interactable, sprites, image)); }

bool Control::IsInteractable() const { return interactable && Vexo::IsInteractable(Owner()); }

void Control::SetInteractable(bool on) {
  interactable = on;
  Refresh(false);
}

// The state itself stays the same here, so Transition is called directly to show the new sprites.
void Control::SetSprites(ControlSprites newSprites) {
  sprites = std::move(newSprites);
  Transition(state, true);
}

Image* Control::GetImage() const { return image ? image.Get() : Owner().Get<Image>(); }

void Control::OnPointerDown(const Touch&) {
  pressed = true;
  Refresh(false);
}

void Control::OnPointerUp(const Touch&) {
  pressed = false;
  Refresh(false);
}

// Keeps the image's first sprite as the normal one. Otherwise nothing could bring it back after a
// pressed or disabled sprite replaced it.
void Control::Created() {
  if (!sprites.normal && GetImage()) sprites.normal = GetImage()->GetSprite();
}

void Control::Enabled() { Refresh(true); }

// A touch that ends while the control is disabled may not arrive here, so the press is dropped.
// Enabled then shows the right state.
void Control::Disabled() { pressed = false; }

// A Group above the control may have enabled or disabled it since the last frame.
void Control::Update() { Refresh(false); }

void Control::Transition(ControlState newState, bool) {
  if (GetImage() && sprites.For(newState)) GetImage()->SetSprite(sprites.For(newState));
}

void Control::Refresh(bool atOnce) {
  // Disabled wins over Pressed, but `pressed` is kept: a control that is enabled again under a
  // held finger shows as pressed.
  const ControlState now = !IsInteractable() ? ControlState::Disabled
                           : pressed         ? ControlState::Pressed
                                             : ControlState::Normal;
  if (now == state && !atOnce) return;
  state = now;
  Transition(now, atOnce);
}

void Button::Click() {
  OnClick();
  clicked.Raise();
}

void Button::OnPointerClick(const Touch&) {
  if (IsInteractable()) Click();
}

void Toggle::Fields(FieldVisitor& f) {
  Control::Fields(f);
  f.Each(NAMED(on, mark, onSprite, offSprite));
}

void Toggle::SetOn(bool newValue) {
  if (on == newValue) return;
  SetOnSilently(newValue);
  OnChanged(on);
  changed.Raise(on);
}

void Toggle::SetOnSilently(bool newValue) {
  on = newValue;
  Show();
}

void Toggle::OnPointerClick(const Touch&) {
  if (IsInteractable()) SetOn(!on);
}

void Toggle::Created() {
  Control::Created();
  Show();
}

void Toggle::Show() {
  if (mark) mark->SetActive(on);
  const Asset<Sprite>& sprite = on ? onSprite : offSprite;
  if (!sprite) return;
  ControlSprites all = Sprites();
  all.normal = sprite;
  SetSprites(std::move(all));
}

void Slider::Fields(FieldVisitor& f) {
  Control::Fields(f);
  f.Each(NAMED(value, knob, fill));
}

// Clamping comes before the comparison, so dragging past the end (1.3 becomes 1) raises nothing
// when the value is already 1.
void Slider::SetValue(float newValue) {
  newValue = Clamp01(newValue);
  if (value == newValue) return;
  SetValueSilently(newValue);
  OnChanged(value);
  changed.Raise(value);
}

void Slider::SetValueSilently(float newValue) {
  value = Clamp01(newValue);
  Show();
}

void Slider::OnPointerDown(const Touch& touch) {
  Control::OnPointerDown(touch);
  Follow(touch);
}

void Slider::OnDrag(const Touch& touch) { Follow(touch); }

void Slider::Created() {
  Control::Created();
  Show();
}

void Slider::Show() {
  if (knob) {
    Rectangle place = knob->GetRectangle();
    place.anchorMin.x = place.anchorMax.x = value;
    knob->SetRectangle(place);
  }
  if (fill) {
    Rectangle place = fill->GetRectangle();
    place.anchorMin.x = 0;
    place.anchorMax.x = value;
    fill->SetRectangle(place);
  }
}

void Slider::Follow(const Touch& touch) {
  if (!IsInteractable()) return;
  // Measures along the knob's parent, because Show places the knob by that width. On a track from
  // x = -200 with width 400, a touch at x = 100 gives (100 + 200) / 400 = 0.75.
  const Object& track = knob && knob->Parent() ? *knob->Parent() : Owner();
  const Rect room = track.LocalRect();
  if (room.width > 0) SetValue((track.ToLocal(touch.position).x - room.x) / room.width);
}

}  // namespace Vexo
