#include "ui/motion/animations.h"

#include "platform/base/random.h"
#include "ui/helpers/screen_constants.h"

namespace Vexo::Pimlo {

Tween DoShow(TweenTarget target, float duration) {
  if (!target) return {};
  target->SetLocalScale(0);
  return ScaleTo(target, 1, duration).Ease(Ease::OutBack);
}

Tween DoHide(TweenTarget target, float duration) { return ScaleTo(target, 0.0001f, duration); }

static bool IsHorizontal(Vec2 direction) { return std::abs(direction.x) > std::abs(direction.y); }

Tween DoMoveIn(TweenTarget target, Vec2 direction, float duration) {
  if (!target) return {};
  const Vec2 place = target->AnchoredPosition();
  if (IsHorizontal(direction)) {
    target->SetAnchoredPosition({direction.x * -ScreenConstants::ReferenceWidth, place.y});
    return SlideXTo(target, 0, duration).Ease(Ease::OutBack);
  }
  target->SetAnchoredPosition({place.x, direction.y * -ScreenConstants::ReferenceHeight});
  return SlideYTo(target, 0, duration).Ease(Ease::OutBack);
}

Tween DoMoveOut(TweenTarget target, Vec2 direction, float duration) {
  const Tween slide = IsHorizontal(direction)
                          ? SlideXTo(target, direction.x * ScreenConstants::ReferenceWidth, duration)
                          : SlideYTo(target, direction.y * ScreenConstants::ReferenceHeight, duration);
  return slide.Ease(Ease::InBack);
}

Tween DoSwap(TweenTarget oldPanel, TweenTarget newPanel, Vec2 direction, float duration, Ease ease) {
  if (!oldPanel || !newPanel) return {};
  const bool horizontal = IsHorizontal(direction);
  const float way = horizontal ? ScreenConstants::CanvasWidth() : ScreenConstants::CanvasHeight;
  const float end = std::copysign(way, horizontal ? direction.x : direction.y);
  const Vec2 place = newPanel->AnchoredPosition();
  newPanel->SetAnchoredPosition(horizontal ? Vec2{-end, place.y} : Vec2{place.x, -end});
  const auto slide = horizontal ? &SlideXTo : &SlideYTo;
  return Sequence()
      .Append(slide(oldPanel, end, duration).Ease(Ease::Linear))
      .Join(slide(newPanel, 0, duration).Ease(Ease::Linear))
      .Ease(ease);
}

Tween DOFade(const Handle<Group>& group, bool isVisible) {
  return isVisible ? FadeTo(group, 1, 0.3f) : FadeTo(group, 0, 0.2f);
}

Tween DOMoveX(TweenTarget target, std::function<float()> endValueGetter, float duration, float variation) {
  if (!target) return {};
  const float offset = CosmeticRandom().Range(-variation, variation);
  Object* object = target.object;
  return TweenWay(duration,
                  [object, end = std::move(endValueGetter), offset,
                   start = std::optional<float>()](float t) mutable {
                    Vec3 position = object->WorldPosition();
                    if (!start) start = position.x;
                    const float arc = 1 - (2 * t - 1) * (2 * t - 1);
                    position.x = *start + (end() - *start) * t + arc * offset;
                    object->SetWorldPosition(position);
                  })
      .On(object);
}

Tween DOMoveY(TweenTarget target, std::function<float()> endValueGetter, float duration) {
  if (!target) return {};
  Object* object = target.object;
  return TweenWay(duration,
                  [object, end = std::move(endValueGetter), start = std::optional<float>()](float t) mutable {
                    Vec3 position = object->WorldPosition();
                    if (!start) start = position.y;
                    position.y = *start + (end() - *start) * t;
                    object->SetWorldPosition(position);
                  })
      .On(object);
}

Tween DoFlipBook(const Handle<Image>& image, const std::vector<Asset<Sprite>>& pictures) {
  if (!image) return {};
  constexpr double pictureTime = 1.0 / 12;
  const Tween animation = Sequence();
  double time = 0;
  for (const Asset<Sprite>& picture : pictures) {
    animation.InsertCall(time, [image, picture] { image->SetSprite(picture); });
    time += pictureTime;
  }
  return animation.AppendPause(static_cast<float>(pictureTime)).Loops(endless).On(image.Get());
}

Tween DoPlayAnimation(TweenTarget target, Asset<Clip> clip, float duration, bool reverse) {
  if (!target || !clip) return {};
  ShowClip(target, clip, reverse ? clip->length : 0);
  return TweenClip(target, std::move(clip), duration, reverse);
}

Tween DoPlayAnimationWithEvents(TweenTarget target, Asset<Clip> clip, float duration) {
  if (!target || !clip) return {};
  const ClipOnObject shown(*target.object, clip);
  shown.Show(0);
  const auto play = [shown, clip, object = Handle<Object>(target.object),
                     told = std::size_t()](float t) mutable {
    shown.Show(clip->length * t);
    const std::size_t first = told;
    while (told < clip->events.size() && clip->events[told].time <= clip->length * t) told++;
    for (std::size_t i = told; i > first && object; i--) CallClipEvent(*object, clip->events[i - 1]);
  };
  return TweenWay(duration < 0 ? clip->length : duration, play).Ease(Ease::Linear).On(target.object);
}

}  // namespace Vexo::Pimlo
