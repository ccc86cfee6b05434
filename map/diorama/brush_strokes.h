#pragma once

#include <span>
#include <vector>

#include "platform/base/vector.h"

namespace Vexo::Pimlo {

// BrushStrokes describes the path of the brush that paints a landmark. The brush goes left and right, from
// the top down, until everything within the outline is covered. Progress runs from 0 to 1, and every stroke
// takes the same share of it.
class BrushStrokes {
 public:
  static constexpr int count = 8;

  explicit BrushStrokes(std::span<const Vec2> outline);

  Vec2 TipAt(float progress) const;
  // Returns 1 where the brush has been, 0 where it has not, and a value in between at the edge of the paint.
  float PaintAt(Vec2 point, float progress) const;

 private:
  std::vector<Vec2> turns;  // where the strokes begin and end
  float radius = 0;         // of the brush's mark
};

}  // namespace Vexo::Pimlo
