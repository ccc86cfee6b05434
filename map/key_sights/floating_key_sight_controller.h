#pragma once

#include "map/key_sights/floating_ui_controller.h"
#include "map/key_sights/key_sight_state.h"
#include "platform/canvas/image.h"
#include "platform/motion/clip.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// FloatingKeySightController drives the button that floats over a key sight, with the animations of its tag.

// The tag that tells how many stars a key sight needs.
class KeySightRequirementsView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  void Init(int requiredStars);
  void ShowEnough(bool isEnough);

 private:
  Platform::Handle<Platform::Text> amountText;
  Platform::Asset<Platform::TextLook> enough, notEnough;
  std::vector<Platform::Handle<Platform::Object>> shownWhenEnough;
};

// The button that floats over a key sight: a tag with stars while it is locked, then a pin with what there is
// to win. The template is `map/key_sight_button`.
class KeySightUiView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void SetState(KeySightState state);

  Platform::Handle<ClickButton> button;
  Platform::Handle<KeySightRequirementsView> requirements;
  Platform::Handle<Platform::Object> highlight;
  Platform::Asset<Platform::Clip> readyToUnlockClip, readyToUnlockIdleClip;
  float delayAnimation = 0.5f;  // seconds into `readyToUnlockClip` at which the tag turns gold

 private:
  Platform::Handle<Platform::Object> container;
  Platform::Handle<Platform::Image> icon;
  Platform::Asset<Platform::Sprite> keyNotCollected, keyCollected, giftIcon;
};

class FloatingKeySightController final : public FloatingElementController {
 public:
  void Inject(Platform::Injector& i) { i(soundService); }
  void Dispose() override;

  KeySightUiView& View() const { return *element->Get<KeySightUiView>(); }
  // The tag hops now and then for as long as the state is `MeetsRequirements`.
  void SetState(KeySightState state);
  // Animates the change from `Locked` to `MeetsRequirements`.
  Platform::Tween PlayMeetRequirementAnimation(bool withSound);

 private:
  Platform::Task<> PlayIdle();

  ISoundService* soundService = nullptr;
  Platform::Lifetime idle;
};

}  // namespace Vexo::Pimlo
