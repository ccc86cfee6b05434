#pragma once

#include <string>

#include "platform/motion/swing.h"
#include "platform/scene/object.h"

namespace Vexo {

struct Material;

// Functions that make the most common tweens. Each takes an object or one of its components, as a reference,
// a pointer or a handle. The tween is killed when its target is destroyed, and a null target gives an empty
// tween. They can be combined:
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

// Converts any of those forms of a target to its object.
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

// These move in world coordinates, which on a canvas are pixels of the screen.
Tween MoveTo(TweenTarget target, Vec3 position, float duration);
Tween MoveXTo(TweenTarget target, float x, float duration);
Tween MoveYTo(TweenTarget target, float y, float duration);
// These move in the coordinates of the parent.
Tween MoveLocalTo(TweenTarget target, Vec3 position, float duration);
Tween MoveLocalXTo(TweenTarget target, float x, float duration);
Tween MoveLocalYTo(TweenTarget target, float y, float duration);
// These move an element on a canvas, measured from its anchors.
Tween SlideTo(TweenTarget target, Vec2 anchoredPosition, float duration);
Tween SlideXTo(TweenTarget target, float x, float duration);
Tween SlideYTo(TweenTarget target, float y, float duration);

Tween ScaleTo(TweenTarget target, float scale, float duration);
Tween ScaleTo(TweenTarget target, Vec3 scale, float duration);
// These rotate in the plane of the screen; positive is counter-clockwise. TurnTo takes the shorter way, and
// TurnBy turns by the full amount.
Tween TurnTo(TweenTarget target, float degrees, float duration);
Tween TurnBy(TweenTarget target, float degrees, float duration);

// Swings the scale out by `amount` and back. See swing.h.
Tween PunchScale(TweenTarget target, float amount, float duration, int vibrato = 10, float elasticity = 1);
Tween ShakePosition(TweenTarget target, Vec3 strength, float duration, ShakeStyle style = {});
Tween ShakeAngles(TweenTarget target, Vec3 strength, float duration, ShakeStyle style = {});

// Tweens any property of a component, given by its getter and setter:
//   ChangeTo(source, &SoundSource::Volume, &SoundSource::SetVolume, 0, 0.5f)
template <class Target, class Get, class Set>
Tween ChangeTo(Target&& target, Get get, Set set,
               std::decay_t<std::invoke_result_t<Get, decltype(PointerTo(target))>> end, float duration) {
  auto* pointer = PointerTo(target);
  if (!pointer) return {};
  return TweenTo([pointer, get] { return std::invoke(get, pointer); },
                 [pointer, set](const auto& value) { std::invoke(set, pointer, value); }, end, duration)
      .On(pointer);
}

// Changes the colour of an image, a text or any other graphic.
template <class Target>
Tween ColourTo(Target&& graphic, Colour colour, float duration) {
  using Graphic = std::remove_reference_t<decltype(*PointerTo(graphic))>;
  return ChangeTo(graphic, &Graphic::GetColour, &Graphic::SetColour, colour, duration);
}

// Changes the alpha of a graphic or a Group.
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

// These scroll a ScrollView. In x, 0 is the left end; in y, 1 is the top.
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

// Changes a number of a material, such as the "_Reveal" of an iris. The material must be a private copy.
Tween NumberTo(std::shared_ptr<Material> material, std::string key, float value, float duration);

// Changes how much of a filled image is shown.
template <class Target>
Tween FillTo(Target&& image, float share, float duration) {
  using Image = std::remove_reference_t<decltype(*PointerTo(image))>;
  return ChangeTo(image, &Image::Filled, &Image::SetFilled, share, duration);
}

}  // namespace Vexo
