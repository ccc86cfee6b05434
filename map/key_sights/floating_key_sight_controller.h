#pragma once

#include "map/key_sights/floating_ui_controller.h"
#include "map/key_sights/key_sight_state.h"
#include "platform/canvas/image.h"
#include "platform/motion/clip.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

// FloatingKeySightController drives the button that floats over a key sight, with the animations of its tag.

// The tag that tells how many stars a key sight needs.
class KeySightRequirementsView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  void Init(int requiredStars);
  void ShowEnough(bool isEnough);

 private:
  Handle<Text> amountText;
  Asset<TextLook> enough, notEnough;
  std::vector<Handle<Object>> shownWhenEnough;
};

// The button that floats over a key sight: a tag with stars while it is locked, then a pin with what there is
// to win. The template is `map/key_sight_button`.
class KeySightUiView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void SetState(KeySightState state);

  Handle<ClickButton> button;
  Handle<KeySightRequirementsView> requirements;
  Handle<Object> highlight;
  Asset<Clip> readyToUnlockClip, readyToUnlockIdleClip;
  float delayAnimation = 0.5f;  // seconds into `readyToUnlockClip` at which the tag turns gold

 private:
  Handle<Object> container;
  Handle<Image> icon;
  Asset<Sprite> keyNotCollected, keyCollected, giftIcon;
};

class FloatingKeySightController final : public FloatingElementController {
 public:
  void Inject(Injector& i) { i(soundService); }
  void Dispose() override;

  KeySightUiView& View() const { return *element->Get<KeySightUiView>(); }
  // The tag hops now and then for as long as the state is `MeetsRequirements`.
  void SetState(KeySightState state);
  // Animates the change from `Locked` to `MeetsRequirements`.
  Tween PlayMeetRequirementAnimation(bool withSound);

 private:
  Task<> PlayIdle();

  ISoundService* soundService = nullptr;
  Lifetime idle;
};

}  // namespace Vexo::Pimlo
