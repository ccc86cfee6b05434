#include "platform/scene/placement.h"

#include <numbers>

#include "platform/record/fields.h"

namespace Vexo {

static float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
static Vec3 Cross(Vec3 a, Vec3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

Vec3 Matrix::PointBack(Vec3 p) const {
  const Vec3 d = p - origin;
  const float volume = Dot(x, Cross(y, z));
  if (volume == 0) return {};
  return Vec3(Dot(d, Cross(y, z)), Dot(d, Cross(z, x)), Dot(d, Cross(x, y))) / volume;
}

void Rectangle::Fields(FieldVisitor& f) {
  std::optional<Vec2> anchor;  // for both, in documents
  f("anchor", anchor);
  if (anchor) anchorMin = anchorMax = *anchor;
  f.Each(NAMED(anchorMin, anchorMax, pivot));
  f("size", sizeDelta);
  f("at", anchoredPosition);
}

void Placement::Fields(FieldVisitor& f) { f.Each(NAMED(position, angles, scale, rectangle)); }

static Vec2 Turned(float degrees) {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  return {std::cos(angle), std::sin(angle)};
}

Matrix Placement::ToMatrix(Vec3 localPosition) const {
  if (angles == Vec3()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, localPosition};
  const auto [cx, sx] = Turned(angles.x);
  const auto [cy, sy] = Turned(angles.y);
  const auto [cz, sz] = Turned(angles.z);
  const Matrix aroundY{{cy, 0, -sy}, {0, 1, 0}, {sy, 0, cy}, {}};
  const Matrix aroundX{{1, 0, 0}, {0, cx, sx}, {0, -sx, cx}, {}};
  const Matrix aroundZ{{cz, sz, 0}, {-sz, cz, 0}, {0, 0, 1}, {}};
  Matrix matrix = aroundY * (aroundX * aroundZ);
  matrix.x = matrix.x * scale.x;
  matrix.y = matrix.y * scale.y;
  matrix.z = matrix.z * scale.z;
  matrix.origin = localPosition;
  return matrix;
}

}  // namespace Vexo
