#pragma once

#include <string>

#include "platform/motion/swing.h"
#include "platform/scene/object.h"

namespace Vexo::Platform {

struct Material;

// Short forms for what moves most. Each takes an object or one of its components, as a reference, a pointer
// or a handle, and ends with it; for one that is missing it is none. Some read well together:
//
//   co_await Sequence()
//       .Append(SlideTo(panel, {0, 0}, 0.35f).Ease(Ease::OutBack))
//       .Join(FadeTo(cover, 0.72f, 0.2f))
//       .AppendCall([this] { soundService->Play("SfxOpenPopup"); })
//       .On(this);

template <std::derived_from<HandleTarget> T>
T* PointerTo(T& target) {
  return &target;
}
template <class T>
T* PointerTo(T* target) {
  return target;
}
template <class T>
T* PointerTo(const Handle<T>& target) {
  return target.Get();
}

class TweenTarget {
 public:
  template <class T>
  requires(!std::same_as<std::remove_cvref_t<T>, TweenTarget>) TweenTarget(T&& target) {
    auto* pointer = PointerTo(target);
    if constexpr (std::same_as<decltype(pointer), Object*>)
      object = pointer;
    else
      object = pointer ? &pointer->Owner() : nullptr;
  }
  Object* operator->() const { return object; }
  explicit operator bool() const { return object != nullptr; }

  Object* object;
};

// In the world, which on a canvas means pixels of the screen.
Tween MoveTo(TweenTarget target, Vec3 position, float duration);
Tween MoveXTo(TweenTarget target, float x, float duration);
Tween MoveYTo(TweenTarget target, float y, float duration);
// Within the parent.
Tween MoveLocalTo(TweenTarget target, Vec3 position, float duration);
Tween MoveLocalXTo(TweenTarget target, float x, float duration);
Tween MoveLocalYTo(TweenTarget target, float y, float duration);
// Of an element on a canvas, measured from its anchors.
Tween SlideTo(TweenTarget target, Vec2 anchoredPosition, float duration);
Tween SlideXTo(TweenTarget target, float x, float duration);
Tween SlideYTo(TweenTarget target, float y, float duration);

Tween ScaleTo(TweenTarget target, float scale, float duration);
Tween ScaleTo(TweenTarget target, Vec3 scale, float duration);
// In the plane of the screen, counter-clockwise; the first by the shorter way, the second as far as it is
// told.
Tween TurnTo(TweenTarget target, float degrees, float duration);
Tween TurnBy(TweenTarget target, float degrees, float duration);

// Out to its scale plus `amount` and back; see swing.h.
Tween PunchScale(TweenTarget target, float amount, float duration, int vibrato = 10, float elasticity = 1);
Tween ShakePosition(TweenTarget target, Vec3 strength, float duration, ShakeStyle style = {});
Tween ShakeAngles(TweenTarget target, Vec3 strength, float duration, ShakeStyle style = {});

// Any property of a component: ChangeTo(source, &SoundSource::Volume, &SoundSource::SetVolume, 0, 0.5f).
template <class Target, class Get, class Set>
Tween ChangeTo(Target&& target, Get get, Set set,
               std::decay_t<std::invoke_result_t<Get, decltype(PointerTo(target))>> end, float duration) {
  auto* pointer = PointerTo(target);
  if (!pointer) return {};
  return TweenTo([pointer, get] { return std::invoke(get, pointer); },
                 [pointer, set](const auto& value) { std::invoke(set, pointer, value); }, end, duration)
      .On(pointer);
}

// Of an image, a text or anything else with a colour.
template <class Target>
Tween ColourTo(Target&& graphic, Colour colour, float duration) {
  using Graphic = std::remove_reference_t<decltype(*PointerTo(graphic))>;
  return ChangeTo(graphic, &Graphic::GetColour, &Graphic::SetColour, colour, duration);
}

// Of these, or of a group.
template <class Target>
Tween FadeTo(Target&& graphic, float alpha, float duration) {
  const auto get = [](auto* target) {
    if constexpr (requires { target->Alpha(); })
      return target->Alpha();
    else
      return target->GetColour().a;
  };
  return ChangeTo(
      graphic, get, [](auto* target, float value) { target->SetAlpha(value); }, alpha, duration);
}

// Of a scroll view: 0 at the left, 1 at the top.
template <class Target>
Tween ScrollXTo(Target&& view, float position, float duration) {
  return ChangeTo(
      view, [](auto* target) { return target->NormalizedPosition().x; },
      [](auto* target, float value) { target->SetHorizontalPosition(value); }, position, duration);
}
template <class Target>
Tween ScrollYTo(Target&& view, float position, float duration) {
  return ChangeTo(
      view, [](auto* target) { return target->NormalizedPosition().y; },
      [](auto* target, float value) { target->SetVerticalPosition(value); }, position, duration);
}

// A number of a material that belongs to one owner, such as the "_Reveal" of an iris.
Tween NumberTo(std::shared_ptr<Material> material, std::string key, float value, float duration);

// How much is seen of an image that fills from one side.
template <class Target>
Tween FillTo(Target&& image, float share, float duration) {
  using Image = std::remove_reference_t<decltype(*PointerTo(image))>;
  return ChangeTo(image, &Image::Filled, &Image::SetFilled, share, duration);
}

}  // namespace Vexo::Platform
