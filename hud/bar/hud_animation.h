#pragma once

#include <memory>
#include <string_view>

#include "platform/async/lifetime.h"
#include "platform/canvas/forward.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

// HudAnimationController makes coins and stars fly into the counters of the heads-up display.

class HudController;
class ISoundService;
class TemplatePool;

class HudAnimationView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Image> imageTemplate;  // one flying icon
  Handle<Object> poolRoot;
  float animationDuration = 0.45f;  // of one icon's flight, in seconds

 private:
  void Created() override;
};

// Icons fly from a point of the screen into a counter, which counts them as they land. The counter must live
// as long as this controller; flights end with it.
class HudAnimationController {
 public:
  void Inject(Injector& i) { i(soundService); }
  void Init(HudAnimationView& newView);

  // Sends a swarm of icons that together bring exactly `amount`. Each icon plays `spawnSoundKey`, if there is
  // one, as it sets off.
  Tween Animate(int amount, Vec2 from, HudController& display, std::string_view spawnSoundKey = {});
  // Sends one icon after a random delay. It adds `stepSize` to the counter.
  Tween AnimateCurrency(Vec2 from, HudController& display, int stepSize, std::string_view soundKey);
  // The star plays its sound as it lands.
  Tween AnimateStar(Vec2 from, HudController& display, std::string_view soundKey);

  // Returns how many icons share an amount. One more icon follows with the remainder.
  static int GetCoinsAmount(int amount);

 private:
  Image& TakeIcon(Vec2 from, const HudController& display, float scale);
  Tween Fly(Image& icon, HudController& display, int stepSize, float scale, float bulge);

  Handle<HudAnimationView> view;
  std::shared_ptr<TemplatePool> pool;
  ISoundService* soundService = nullptr;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
