#include "platform/base/curve.h"

#include <algorithm>
#include <numbers>

namespace Vexo {

static constexpr float pi = std::numbers::pi_v<float>;

static float BounceOut(float t) {
  constexpr float n = 7.5625f, d = 2.75f;
  if (t < 1 / d) return n * t * t;
  if (t < 2 / d) return n * (t - 1.5f / d) * (t - 1.5f / d) + 0.75f;
  if (t < 2.5f / d) return n * (t - 2.25f / d) * (t - 2.25f / d) + 0.9375f;
  return n * (t - 2.625f / d) * (t - 2.625f / d) + 0.984375f;
}

enum class Shape { Quad, Cubic, Quint, Sine, Expo, Circ, Back, Bounce };

static float In(Shape shape, float t) {
  constexpr float overshoot = 1.70158f;  // a tenth of the way
  switch (shape) {
    case Shape::Quad:
      return t * t;
    case Shape::Cubic:
      return t * t * t;
    case Shape::Quint:
      return t * t * t * t * t;
    case Shape::Sine:
      return 1 - std::cos(t * pi / 2);
    case Shape::Expo:
      return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    case Shape::Circ:
      return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
    case Shape::Back:
      return t * t * ((overshoot + 1) * t - overshoot);
    case Shape::Bounce:
      return 1 - BounceOut(1 - t);
  }
  return t;
}

static float Out(Shape shape, float t) { return 1 - In(shape, 1 - t); }
static float InOut(Shape shape, float t) {
  return t < 0.5f ? In(shape, 2 * t) / 2 : 0.5f + Out(shape, 2 * t - 1) / 2;
}

float Apply(Ease ease, float t) {
  t = Clamp01(t);
  if (t == 1) return 1;
  switch (ease) {
    case Ease::Linear:
      return t;
    case Ease::InQuad:
      return In(Shape::Quad, t);
    case Ease::OutQuad:
      return Out(Shape::Quad, t);
    case Ease::InOutQuad:
      return InOut(Shape::Quad, t);
    case Ease::InCubic:
      return In(Shape::Cubic, t);
    case Ease::OutCubic:
      return Out(Shape::Cubic, t);
    case Ease::InOutCubic:
      return InOut(Shape::Cubic, t);
    case Ease::InQuint:
      return In(Shape::Quint, t);
    case Ease::OutQuint:
      return Out(Shape::Quint, t);
    case Ease::InOutQuint:
      return InOut(Shape::Quint, t);
    case Ease::InSine:
      return In(Shape::Sine, t);
    case Ease::OutSine:
      return Out(Shape::Sine, t);
    case Ease::InOutSine:
      return InOut(Shape::Sine, t);
    case Ease::InExpo:
      return In(Shape::Expo, t);
    case Ease::OutExpo:
      return Out(Shape::Expo, t);
    case Ease::InOutExpo:
      return InOut(Shape::Expo, t);
    case Ease::InCirc:
      return In(Shape::Circ, t);
    case Ease::OutCirc:
      return Out(Shape::Circ, t);
    case Ease::InOutCirc:
      return InOut(Shape::Circ, t);
    case Ease::InBack:
      return In(Shape::Back, t);
    case Ease::OutBack:
      return Out(Shape::Back, t);
    case Ease::InOutBack:
      return InOut(Shape::Back, t);
    case Ease::InBounce:
      return In(Shape::Bounce, t);
    case Ease::OutBounce:
      return Out(Shape::Bounce, t);
    case Ease::InOutBounce:
      return InOut(Shape::Bounce, t);
  }
  return t;
}

template <class Key>
static std::vector<Key> InOrder(std::vector<Key> keys) {
  std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
  return keys;
}

// The first key after `time`.
template <class Key>
static std::size_t After(const std::vector<Key>& keys, float time) {
  std::size_t next = 0;
  while (next < keys.size() && keys[next].time <= time) next++;
  return next;
}

Curve::Curve(std::vector<CurveKey> keys) : keys(InOrder(std::move(keys))) {}

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  const std::size_t next = After(keys, time);
  if (next == 0) return keys.front().value;
  if (next == keys.size()) return keys.back().value;

  const CurveKey &a = keys[next - 1], &b = keys[next];
  const float span = b.time - a.time;
  const float t = (time - a.time) / span;
  if (!a.smooth) return LerpUnclamped(a.value, b.value, t);
  const float slopeA = SlopeAt(next - 1) * span, slopeB = SlopeAt(next) * span;
  const float t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * slopeA + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * slopeB;
}

// Flat at the ends and at peaks, so that the curve never leaves the range of its keys.
float Curve::SlopeAt(std::size_t key) const {
  if (key == 0 || key + 1 == keys.size()) return 0;
  const CurveKey &before = keys[key - 1], &here = keys[key], &after = keys[key + 1];
  const float left = (here.value - before.value) / (here.time - before.time);
  const float right = (after.value - here.value) / (after.time - here.time);
  if (!(left * right > 0)) return 0;
  return 2 / (1 / left + 1 / right);  // one of them is infinite where the curve jumps
}

Gradient::Gradient(std::vector<GradientKey> keys) : keys(InOrder(std::move(keys))) {}

Colour Gradient::At(float share) const {
  if (keys.empty()) return {};
  const std::size_t next = After(keys, share);
  if (next == 0) return keys.front().colour;
  if (next == keys.size()) return keys.back().colour;
  const GradientKey &a = keys[next - 1], &b = keys[next];
  return LerpUnclamped(a.colour, b.colour, (share - a.time) / (b.time - a.time));
}

}  // namespace Vexo
