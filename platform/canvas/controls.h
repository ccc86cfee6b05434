#pragma once

#include "platform/base/event.h"
#include "platform/canvas/image.h"
#include "platform/canvas/touch.h"

namespace Vexo::Platform {

// Highlighted and selected are never entered; they only exist as sprites.
ENUMERATION(ControlState, ByName, Normal, Highlighted, Pressed, Selected, Disabled);

// The sprites of a control's states. One that is missing leaves the normal one in place.
struct ControlSprites {
  Asset<Sprite> normal, highlighted, pressed, selected, disabled;

  void Fields(FieldVisitor& f);
  const Asset<Sprite>& For(ControlState state) const;
};

// What buttons, toggles and sliders share: being touched, and looking like it. One that is not interactable,
// by itself or by a group above it, still keeps touches from what lies below.
class Control : public Component, public TouchArea, public IPointerDownHandler, public IPointerUpHandler {
 public:
  void Fields(FieldVisitor& f) override;

  bool IsInteractable() const;
  void SetInteractable(bool on);

  ControlState State() const { return state; }
  const ControlSprites& Sprites() const { return sprites; }
  void SetSprites(ControlSprites newSprites);
  // Shows the states; its own object's unless another was named.
  Image* GetImage() const;

  void OnPointerDown(const Touch& touch) override;
  void OnPointerUp(const Touch& touch) override;

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Update() override;
  // The look of a state; `atOnce` without any movement.
  virtual void Transition(ControlState newState, bool atOnce);

 private:
  void Refresh(bool atOnce);

  ControlSprites sprites;
  Handle<Image> image;
  ControlState state = ControlState::Normal;
  bool interactable = true;
  bool pressed = false;
};

class Button : public Control, public IPointerClickHandler {
 public:
  // From code it also works while touches are stopped, or on an object that is not active.
  void Click();
  void OnPointerClick(const Touch& touch) override;

  Event<> clicked;

 protected:
  // Comes before the event, and stays when all listeners are removed.
  virtual void OnClick() {}
};

// On or off.
class Toggle : public Control, public IPointerClickHandler {
 public:
  void Fields(FieldVisitor& f) override;

  bool IsOn() const { return on; }
  void SetOn(bool newValue);
  void SetOnSilently(bool newValue);
  void OnPointerClick(const Touch& touch) override;

  Event<bool> changed;

 protected:
  void Created() override;
  virtual void OnChanged(bool) {}

 private:
  void Show();

  bool on = false;
  Handle<Object> mark;                // is active while it is on
  Asset<Sprite> onSprite, offSprite;  // its normal ones
};

// A value from 0 to 1, set by dragging a knob along the element.
class Slider : public Control, public IDragHandler {
 public:
  void Fields(FieldVisitor& f) override;

  float Value() const { return value; }
  void SetValue(float newValue);
  void SetValueSilently(float newValue);
  void OnPointerDown(const Touch& touch) override;
  void OnDrag(const Touch& touch) override;

  Event<float> changed;

 protected:
  void Created() override;
  virtual void OnChanged(float) {}

 private:
  void Show();
  void Follow(const Touch& touch);

  float value = 0;
  Handle<Object> knob;  // moves over the whole width of its parent
  Handle<Object> fill;  // reaches from the left side of its parent to the knob
};

}  // namespace Vexo::Platform
