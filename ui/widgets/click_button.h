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
class ClickButton : public Platform::Button, public ISoundPlayer {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void SetSoundService(ISoundService& service) override { soundService = &service; }

  void LockView(bool locked);
  bool IsLocked() const { return isLocked; }

  // Returns the first label on the button, or null.
  Platform::Text* Text() const { return Owner().FindBelow<Platform::Text>(); }
  void SetText(std::string text);

  bool acceptMissingSoundService = false;

 protected:
  void Created() override;
  void OnClick() override;
  void Transition(Platform::ControlState newState, bool atOnce) override;

 private:
  void LowerChildren();
  void RaiseChildren();

  float childOffset = -11;
  bool useOffset = true;
  Platform::Handle<Platform::Image> icon;
  Platform::Asset<Platform::Sprite> lockedIconSprite, lockedBackgroundSprite;
  Platform::Asset<Platform::TextLook> lockedLabelMaterial;

  ISoundService* soundService = nullptr;
  bool isLocked = false;
  // These keep the authored look, which is restored when the button is unlocked.
  Platform::ControlSprites originalButtonState;
  Platform::Asset<Platform::Sprite> iconSprite;
  Platform::Asset<Platform::TextLook> originalLabelMaterial;

  struct RestingChild {
    Platform::Handle<Platform::Object> child;
    float y;
  };
  std::vector<RestingChild> childPositions;  // recorded at the first press
};

// A button within a scroll view. It passes each press on to the nearest ancestor that handles presses.
class ScrollRectButton final : public Platform::Button {
 public:
  void OnPointerDown(const Platform::Touch& touch) override;
  void OnPointerUp(const Platform::Touch& touch) override;
};

// A toggle that plays a sound when it is switched.
class ClickToggle : public Platform::Toggle, public ISoundPlayer {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void SetSoundService(ISoundService& service) override { soundService = &service; }

  bool acceptMissingSoundService = false;

 protected:
  void OnChanged(bool) override;

 private:
  ISoundService* soundService = nullptr;
};

// A volume slider, with an icon beside it that mutes and unmutes.
class ClickSlider final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  void SetValue(float newValue);
  bool IsOn() const { return value > 0; }
  void Toggle();

  Platform::Event<float> valueChanged;

 private:
  void Enabled() override;
  void Disabled() override;
  void OnValueChanged(float newValue);
  void Refresh(bool animate);

  Platform::Handle<Platform::Slider> slider;
  Platform::Handle<Platform::Image> sliderHandle;
  Platform::Asset<Platform::Sprite> enabledSliderHandle, disabledSliderHandle;
  Platform::Handle<Platform::Button> button;
  Platform::Asset<Platform::Sprite> enabledIcon, disabledIcon;
  Platform::Handle<Platform::TweenSet> shakeTween;
  float value = 0, previousValue = 0;
};

}  // namespace Vexo::Pimlo
