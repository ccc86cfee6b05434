#pragma once

#include <optional>

#include "platform/base/vector.h"

namespace Vexo {

// A Placement says where an object stands within its parent. An element on a canvas also has a Rectangle.

class FieldVisitor;

// Rotates, scales, mirrors and moves points. It holds the directions of three axes and their origin.
struct Matrix {
  Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

  Vec3 Point(Vec3 p) const { return Direction(p) + origin; }
  Vec3 Direction(Vec3 d) const { return x * d.x + y * d.y + z * d.z; }
  // The inverse of Point. An axis of length 0 gives the coordinate 0.
  Vec3 PointBack(Vec3 p) const;
  Matrix operator*(const Matrix& inner) const {
    return {Direction(inner.x), Direction(inner.y), Direction(inner.z), Point(inner.origin)};
  }
};

// The size and place of a flat element, relative to its parent. Anchors are fractions of the parent's size,
// from its lower left corner. If both are equal, the element hangs on that point; otherwise it stretches with
// the parent.
struct Rectangle {
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vec2 pivot{0.5f, 0.5f};  // a fraction of its own size; it is placed, turned and scaled around this point
  Vec2 sizeDelta;          // is added to the size between the anchors
  Vec2 anchoredPosition;   // of the pivot, from the anchors

  bool operator==(const Rectangle&) const = default;
  void Fields(FieldVisitor& f);
};

// The angles are in degrees and are applied in the order z, x, y. The y axis points up, and +z points away
// from the viewer. A negative scale mirrors.
struct Placement {
  Vec3 position;  // with a rectangle only its z counts
  Vec3 angles;
  Vec3 scale{1, 1, 1};
  std::optional<Rectangle> rectangle;

  void Fields(FieldVisitor& f);
  Matrix ToMatrix(Vec3 localPosition) const;
};

}  // namespace Vexo
