/*
 * Splits an amount over a swarm of pooled icons and lets each add its share to a counter as it
 * lands. Animate sets the shares and the sound loop, AnimateCurrency adds the random delay, and
 * Fly moves the icon, returns it to the pool and raises the counter. AnimateStar uses the same
 * flight for a single icon. Init must come first, since it creates the pool.
 */
#include "hud/bar/hud_animation.h"

#include <cmath>

#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "hud/bar/hud_displays.h"
#include "platform/canvas/image.h"
#include "ui/lists/template_pool.h"
#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

constexpr int readyIcons = 50, mostIcons = 100;
constexpr float maxMoveDelay = 4;  // the longest delay of an icon, in flight times
constexpr float widestBulge = 160;

void HudAnimationView::Fields(FieldVisitor& f) { f.Each(NAMED(imageTemplate, poolRoot, animationDuration)); }

// The template only serves for copying and must not be seen itself; TakeIcon switches each icon
// on.
void HudAnimationView::Created() { imageTemplate->Owner().SetActive(false); }

void HudAnimationController::Init(HudAnimationView& newView) {
  view = &newView;
  pool = std::make_shared<TemplatePool>(*view->poolRoot);
  pool->Register(*view->imageTemplate, readyIcons);
}

// Up to 10, each unit gets an icon. Above that the number grows with the root: 40 gives 20 icons,
// 1000 gives 100, and more than that stays at 100. The factor is a double, so a large amount
// doesn't overflow.
int HudAnimationController::GetCoinsAmount(int amount) {
  if (amount <= 10) return amount;
  return std::min(mostIcons, static_cast<int>(std::sqrt(amount * 10.0)));
}

Tween HudAnimationController::Animate(int amount, Vec2 from, HudController& display,
                                      std::string_view spawnSoundKey) {
  const int count = std::max(GetCoinsAmount(amount), 0);
  const int step = count > 0 ? amount / count : 1;
  const Tween swarm = Sequence();
  for (int i = 0; i < count; i++) swarm.Join(AnimateCurrency(from, display, step, spawnSoundKey));
  // The last icon carries what the division left over. For 45 there are 21 icons of 2, which bring
  // 42, and this one brings 3. It flies even when nothing is left.
  swarm.Join(AnimateCurrency(from, display, amount - count * step, spawnSoundKey));

  // The clinking fades out while the last icons are on their way.
  const Id loop = soundService->PlaySpecial(UiSoundKeys::RewardsCoinsLoop);
  const auto stopLoop = [sounds = soundService, loop] { sounds->TryCancelSpecial(loop); };
  // With a flight time of 0.45 seconds the last icon lands after 2.25 seconds at the latest, and
  // the loop stops at 1.85. OnKill also stops it when the swarm ends early.
  return swarm.InsertCall((maxMoveDelay + 1) * view->animationDuration - 0.4f, stopLoop)
      .OnKill(stopLoop)
      .On(lifetime);
}

Tween HudAnimationController::AnimateCurrency(Vec2 from, HudController& display, int stepSize,
                                              std::string_view soundKey) {
  const Tween flight =
      Sequence().AppendPause(view->animationDuration * CosmeticRandom().Range(1.f, maxMoveDelay));
  if (!soundKey.empty()) flight.AppendCall([this, key = std::string(soundKey)] { soundService->Play(key); });
  const float pixelsPerUnit = view->poolRoot->World().x.x;
  // The icon is taken now, not after the pause. It waits unseen at scale 0 and grows once the
  // flight begins.
  return flight.Append(Fly(TakeIcon(from, display, 0), display, stepSize, 1, widestBulge * pixelsPerUnit))
      .On(lifetime);
}

Tween HudAnimationController::AnimateStar(Vec2 from, HudController& display, std::string_view soundKey) {
  Image& star = TakeIcon(from, display, 1);
  return Sequence()
      .Append(TurnTo(star, 90, view->animationDuration))
      .Join(Fly(star, display, 1, 1.1f, 0))
      .AppendCall([this, &display, key = std::string(soundKey)] {
        soundService->Play(key);
        display.Pulse();
      })
      .On(lifetime);
}

// Position, angles and scale are all set anew, because a pooled icon keeps those of its last
// flight; a star, for one, ends turned.
Image& HudAnimationController::TakeIcon(Vec2 from, const HudController& display, float scale) {
  Image& icon = pool->Spawn<Image>();
  icon.SetSprite(display.GetViewSprite());
  Object& object = icon.Owner();
  object.SetWorldPosition({from.x, from.y, 0});
  object.SetLocalAngles({});
  object.SetLocalScale(scale);
  object.SetActive(true);
  return icon;
}

// The target is asked for through functions, so the icon can follow a counter that moves.
// Different easing on the two axes, and the bulge on x, bend the path.
Tween HudAnimationController::Fly(Image& icon, HudController& display, int stepSize, float scale,
                                  float bulge) {
  // The icon is given back only once. `OnKill` runs when the whole swarm ends, and by then another flight may
  // be using the icon.
  const auto giveBack = [owner = pool, held = std::make_shared<Handle<Image>>(&icon)] {
    if (const Handle<Image> returned = std::exchange(*held, nullptr)) owner->Despawn(*returned);
  };
  const float duration = view->animationDuration;
  return Sequence()
      .Append(ScaleTo(icon, scale, 0.2f * duration))
      .Join(DOMoveY(
                icon, [&display] { return display.GetAnimationTarget().y; }, duration)
                .Ease(Ease::InQuad))
      .Join(DOMoveX(
          icon, [&display] { return display.GetAnimationTarget().x; }, duration, bulge))
      .OnComplete([giveBack, &display, stepSize] {
        giveBack();
        // Only a completed flight counts. One that is killed returns its icon but adds nothing.
        display.Increment(stepSize);
      })
      .OnKill(giveBack);
}

}  // namespace Vexo::Pimlo
