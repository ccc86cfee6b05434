#pragma once

#include "platform/base/event.h"
#include "platform/canvas/image.h"
#include "platform/canvas/touch.h"

namespace Vexo {

// The controls that a player operates: Button, Toggle and Slider, with their base class Control.

// A control never enters Highlighted or Selected; those states only exist as sprites.
ENUMERATION(ControlState, ByName, Normal, Highlighted, Pressed, Selected, Disabled);

// The sprites for a control's states. A state without a sprite shows the normal one.
struct ControlSprites {
  Asset<Sprite> normal, highlighted, pressed, selected, disabled;

  void Fields(FieldVisitor& f);
  const Asset<Sprite>& For(ControlState state) const;
};

// The base of buttons, toggles and sliders: it receives touches and shows its state. A control that is not
// interactable, by its own flag or a Group's, still blocks touches from what lies behind it.
class Control : public Component, public TouchArea, public IPointerDownHandler, public IPointerUpHandler {
 public:
  void Fields(FieldVisitor& f) override;

  bool IsInteractable() const;
  void SetInteractable(bool on);

  ControlState State() const { return state; }
  const ControlSprites& Sprites() const { return sprites; }
  void SetSprites(ControlSprites newSprites);
  // The image that shows the states. It is the one on the control's own object, unless the document names
  // another.
  Image* GetImage() const;

  void OnPointerDown(const Touch& touch) override;
  void OnPointerUp(const Touch& touch) override;

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Update() override;
  // Shows a new state. With `atOnce` it does so without animation.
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
  // Clicks the button from code. This also works while input is blocked or the object is inactive.
  void Click();
  void OnPointerClick(const Touch& touch) override;

  Event<> clicked;

 protected:
  // Is called before `clicked` is raised, even when that has no listeners.
  virtual void OnClick() {}
};

// A control that a tap switches on or off.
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
  Handle<Object> mark;                // is active while the toggle is on
  Asset<Sprite> onSprite, offSprite;  // the normal sprite for each value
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

}  // namespace Vexo
