/*
 * Holds the arithmetic for points and rectangles, the meeting of a camera ray with a plane, and
 * walks over the children of an object. The rectangle functions work on the lower left and upper
 * right corners, and Spanning turns these back into position and size.
 */
#include "ui/helpers/geometry.h"

#include <algorithm>

#include "platform/scene/scenes.h"
#include "platform/world/camera.h"

namespace Vexo::Pimlo {

Vec2 Round(Vec2 vector) { return {std::nearbyint(vector.x), std::nearbyint(vector.y)}; }

Vec3 Round(Vec3 vector) { return {Round(vector.XY()), std::nearbyint(vector.z)}; }

Vec2 Clamp(Vec2 point, const Rect& bounds) {
  // The bounds must not have a negative size, since std::clamp needs its low limit at or below the
  // high one.
  return {std::clamp(point.x, bounds.x, bounds.Right()), std::clamp(point.y, bounds.y, bounds.Top())};
}

static Rect Spanning(Vec2 low, Vec2 high) { return {low.x, low.y, high.x - low.x, high.y - low.y}; }

Rect Clamp(const Rect& rect, const Rect& bounds) {
  // A rectangle wholly outside shrinks to no size at the edge: x from 12 to 15 within 0 to 10
  // gives x 10 and width 0.
  return Spanning(Clamp(rect.Min(), bounds), Clamp(rect.Min() + rect.Size(), bounds));
}

Rect Expand(const Rect& rect, Vec2 point) {
  return Spanning({std::min(rect.x, point.x), std::min(rect.y, point.y)},
                  {std::max(rect.Right(), point.x), std::max(rect.Top(), point.y)});
}

std::optional<Vec3> ScreenToWorldPoint(const Camera& camera, Vec2 screenPoint, Vec3 pointOfPlane,
                                       Vec3 normal) {
  const auto alongNormal = [&](Vec3 v) { return v.x * normal.x + v.y * normal.y + v.z * normal.z; };
  const Ray ray = camera.ScreenToRay(screenPoint);
  const float approach = alongNormal(ray.direction);
  if (approach == 0) return std::nullopt;
  // The length of the normal cancels out, so it need not be 1. From height 10 with a direction of
  // -0.5 along an upward normal, a plane at height 0 gives -10 / -0.5 = 20 directions along the
  // ray. A negative result lies behind the ray's origin and is returned too.
  return ray.origin + ray.direction * (alongNormal(pointOfPlane - ray.origin) / approach);
}

void SetLocalY(Object& object, float y) {
  const Vec3 position = object.LocalPosition();
  object.SetLocalPosition({position.x, y, position.z});
}

void SetLocalZ(Object& object, float z) { object.SetLocalPosition({object.LocalPosition().XY(), z}); }

std::vector<Object*> IterateAllChildrenRecursive(const Object& object) {
  std::vector<Object*> all;
  for (Object* child : object.Children()) {
    all.push_back(child);
    std::ranges::copy(IterateAllChildrenRecursive(*child), std::back_inserter(all));
  }
  return all;
}

void DestroyAllChildren(Object& object) {
  // The loop runs over a copy, so it does not depend on the object's own list while children are
  // destroyed, last one first.
  const std::vector<Object*> children = object.Children();
  for (auto child = children.rbegin(); child != children.rend(); ++child) Destroy(**child);
}

}  // namespace Vexo::Pimlo
