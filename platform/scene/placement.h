#pragma once

#include <optional>

#include "platform/base/vector.h"

namespace Vexo::Platform {

class FieldVisitor;

// Turns, scales, mirrors and moves points: the directions of three axes, and where they begin.
struct Matrix {
  Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

  Vec3 Point(Vec3 p) const { return Direction(p) + origin; }
  Vec3 Direction(Vec3 d) const { return x * d.x + y * d.y + z * d.z; }
  // From the outside in; an axis without length gives 0.
  Vec3 PointBack(Vec3 p) const;
  Matrix operator*(const Matrix& inner) const {
    return {Direction(inner.x), Direction(inner.y), Direction(inner.z), Point(inner.origin)};
  }
};

// The size and place of a flat element, measured from its parent's. Anchors are shares of the parent, from
// its lower left corner: where both are equal the element hangs on a point, else it stretches with the
// parent.
struct Rectangle {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vec2 pivot{0.5f, 0.5f};  // share of the element's own size; position, turning and scaling refer to it
  Vec2 sizeDelta;          // is added to the size between the anchors
  Vec2 anchoredPosition;   // of the pivot, from the anchors

  bool operator==(const Rectangle&) const = default;
  void Fields(FieldVisitor& f);
};

// Where something stands within its parent. The angles are degrees, applied in the order z, x, y; y is up,
// and +z leads away from who looks at it. A negative scale mirrors.
struct Placement {
  Vec3 position;  // with a rectangle only its z counts
  Vec3 angles;
  Vec3 scale{1, 1, 1};
  std::optional<Rectangle> rectangle;

  void Fields(FieldVisitor& f);
  Matrix ToMatrix(Vec3 localPosition) const;
};

}  // namespace Vexo::Platform
