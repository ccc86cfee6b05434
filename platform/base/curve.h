#pragma once

#include <vector>

#include "platform/base/enumeration.h"
#include "platform/base/vector.h"

namespace Vexo {

// Ease, Curve and Gradient describe how a value or a colour changes over time.

// How a movement speeds up and slows down. Documents use these names; the puzzle engine only passes them on.
ENUMERATION(Ease, ByName, OutQuad, Linear, InQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuint,
            OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo, InCirc, OutCirc,
            InOutCirc, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce);

// Returns the fraction of the way covered at fraction `t` (0 to 1) of the time. The "back" eases overshoot.
float Apply(Ease ease, float t);

struct CurveKey {
  float time = 0, value = 0;
  bool smooth = true;  // how the curve runs from this key to the next
};

// A value that changes over time, given by keys. It is constant before the first key and after the last.
class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<CurveKey> keys);

  float At(float time) const;
  float Length() const { return keys.empty() ? 0 : keys.back().time; }
  const std::vector<CurveKey>& Keys() const { return keys; }

 private:
  float SlopeAt(std::size_t key) const;

  std::vector<CurveKey> keys;  // in order of time
};

struct GradientKey {
  float time = 0;
  Colour colour;
};

// Gives a colour for every position from 0 to 1.
class Gradient {
 public:
  Gradient() = default;
  explicit Gradient(std::vector<GradientKey> keys);

  Colour At(float share) const;
  const std::vector<GradientKey>& Keys() const { return keys; }

 private:
  std::vector<GradientKey> keys;  // in order of time
};

}  // namespace Vexo
