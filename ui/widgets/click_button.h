#pragma once

#include <optional>
#include <vector>

#include "app/sound/sound_service.h"
#include "platform/canvas/controls.h"
#include "platform/canvas/text.h"
#include "platform/motion/tween_set.h"

namespace Vexo::Pimlo {

// The button that all screens use. It plays a click sound, and its children sink while it is pressed. A
// locked button is grey and silent, but still raises `clicked`.
class ClickButton : public Button, public ISoundPlayer {
 public:
  void Fields(FieldVisitor& f) override;
  void SetSoundService(ISoundService& service) override { soundService = &service; }

  void LockView(bool locked);
  bool IsLocked() const { return isLocked; }

  // Returns the first label on the button, or null.
  Vexo::Text* Text() const { return Owner().FindBelow<Vexo::Text>(); }
  void SetText(std::string text);

  bool acceptMissingSoundService = false;

 protected:
  void Created() override;
  void OnClick() override;
  void Transition(ControlState newState, bool atOnce) override;

 private:
  void LowerChildren();
  void RaiseChildren();

  float childOffset = -11;
  bool useOffset = true;
  Handle<Image> icon;
  Asset<Sprite> lockedIconSprite, lockedBackgroundSprite;
  Asset<TextLook> lockedLabelMaterial;

  ISoundService* soundService = nullptr;
  bool isLocked = false;
  // These keep the authored look, which is restored when the button is unlocked.
  ControlSprites originalButtonState;
  Asset<Sprite> iconSprite;
  Asset<TextLook> originalLabelMaterial;

  struct RestingChild {
    Handle<Object> child;
    float y;
  };
  std::vector<RestingChild> childPositions;  // recorded at the first press
};

// A button within a scroll view. It passes each press on to the nearest ancestor that handles presses.
class ScrollRectButton final : public Button {
 public:
  void OnPointerDown(const Touch& touch) override;
  void OnPointerUp(const Touch& touch) override;
};

// A toggle that plays a sound when it is switched.
class ClickToggle : public Toggle, public ISoundPlayer {
 public:
  void Fields(FieldVisitor& f) override;
  void SetSoundService(ISoundService& service) override { soundService = &service; }

  bool acceptMissingSoundService = false;

 protected:
  void OnChanged(bool) override;

 private:
  ISoundService* soundService = nullptr;
};

// A volume slider, with an icon beside it that mutes and unmutes.
class ClickSlider final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void SetValue(float newValue);
  bool IsOn() const { return value > 0; }
  void Toggle();

  Event<float> valueChanged;

 private:
  void Enabled() override;
  void Disabled() override;
  void OnValueChanged(float newValue);
  void Refresh(bool animate);

  Handle<Slider> slider;
  Handle<Image> sliderHandle;
  Asset<Sprite> enabledSliderHandle, disabledSliderHandle;
  Handle<Button> button;
  Asset<Sprite> enabledIcon, disabledIcon;
  Handle<TweenSet> shakeTween;
  float value = 0, previousValue = 0;
};

}  // namespace Vexo::Pimlo
