/*
 * Moves the buttons of the bottom bar in and out, switches and animates their lock, and keeps a
 * countdown on them current. Slides start from the place a button had when it was created.
 */
#include "map/screen/navigation_button_view.h"

#include "app/core/time_service.h"
#include "app/text/localization_service.h"
#include "platform/motion/moves.h"
#include "platform/world/particles.h"

namespace Vexo::Pimlo {

void NavigationButtonView::Fields(FieldVisitor& f) {
  f.Each(NAMED(button, notificationDisplay, highlightParticleSystem, unlockParticle, hideWhenLocked,
               animationAnchor));
}

void NavigationButtonView::SetLock(bool isLocked) {
  if (hideWhenLocked)
    Owner().SetActive(!isLocked);
  else
    button->LockView(isLocked);
}

Tween NavigationButtonView::PlayShow(bool isActive, float duration) {
  if (isActive) return SlideTo(this, shownPosition, duration).Ease(Ease::OutBack);
  // Only the axis towards the anchor is turned round and doubled. A button at (30, 80) with a
  // bottom anchor slides to (30, -160), one with a left anchor to (-60, 80).
  const bool sideways = animationAnchor == Side::Left || animationAnchor == Side::Right;
  return SlideTo(this, Scale(shownPosition, sideways ? Vec2{-2, 1} : Vec2{1, -2}), duration);
}

Tween NavigationButtonView::PlayUnlockAnimation() {
  // Puts the locked look back first, so that the change can be seen. It comes after 0.2 + 0.1 =
  // 0.3 seconds, when the button is at its largest.
  SetLock(true);
  return Sequence()
      .AppendPause(0.2f)
      .Append(ScaleTo(this, 1.3f, 0.1f))
      .AppendCall([this] {
        SetLock(false);
        unlockParticle->Play();
      })
      .Append(ScaleTo(this, 1, 0.2f))
      .On(this);
}

void NavigationButtonView::Highlight(bool highlight) {
  if (highlightParticleSystem) highlightParticleSystem->SetActive(highlight);
}

void MapTimerView::Fields(FieldVisitor& f) { f.Each(NAMED(text, icon, iconContainer, iconSpriteLibrary)); }

void MapTimerView::Init(DateTime newExpireTime, const std::string& iconSpriteName) {
  expireTime = newExpireTime;
  const Asset<Sprite>* sprite = iconSpriteLibrary ? iconSpriteLibrary->GetValue(iconSpriteName) : nullptr;
  if (sprite) icon->SetSprite(*sprite);
  iconContainer->SetActive(sprite != nullptr);
  // Sets text and visibility at once, and brings back an object that an expired time has switched
  // off.
  Update();
}

void MapTimerView::Update() {
  const DateTime now = timeService->UtcNow();
  Owner().SetActive(now < expireTime);
  if (now < expireTime) text->SetText(localizationService->ToLocalizedText(expireTime - now, false));
}

}  // namespace Vexo::Pimlo
