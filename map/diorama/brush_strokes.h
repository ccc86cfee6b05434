#pragma once

#include <span>
#include <vector>

#include "platform/base/vector.h"

namespace Vexo::Pimlo {

// The way of the brush that paints a landmark: to and fro, from the top down, until all within the outline is
// covered. Progress runs from 0 to 1, and every stroke takes the same share of it.
class BrushStrokes {
 public:
  static constexpr int count = 8;

  explicit BrushStrokes(std::span<const Platform::Vec2> outline);

  Platform::Vec2 TipAt(float progress) const;
  // 1 where the brush has been, 0 where it has not, and between them at the paint's edge.
  float PaintAt(Platform::Vec2 point, float progress) const;

 private:
  std::vector<Platform::Vec2> turns;  // where the strokes begin and end
  float radius = 0;                   // of the brush's mark
};

}  // namespace Vexo::Pimlo
