#pragma once

#include <optional>
#include <vector>

#include "app/sound/sound_service.h"
#include "platform/canvas/controls.h"
#include "platform/canvas/text.h"
#include "platform/motion/tween_set.h"

namespace Vexo::Pimlo {

// The button of all screens: it clicks, and what stands on it sinks with it while it is pressed. A locked one
// is grey and silent; whoever listens to it is still told.
class ClickButton : public Platform::Button, public ISoundPlayer {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void SetSoundService(ISoundService& service) override { soundService = &service; }

  void LockView(bool locked);
  bool IsLocked() const { return isLocked; }

  // The first label on it, if there is one.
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
  // The look it was made with.
  Platform::ControlSprites originalButtonState;
  Platform::Asset<Platform::Sprite> iconSprite;
  Platform::Asset<Platform::TextLook> originalLabelMaterial;

  struct RestingChild {
    Platform::Handle<Platform::Object> child;
    float y;
  };
  std::vector<RestingChild> childPositions;  // recorded at the first press
};

// A button on the content of a scroll view. Whoever stands above it hears of the press as well.
class ScrollRectButton final : public Platform::Button {
 public:
  void OnPointerDown(const Platform::Touch& touch) override;
  void OnPointerUp(const Platform::Touch& touch) override;
};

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

// A volume: a slider with an icon beside it that mutes it and brings it back.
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
