#pragma once

#include <optional>
#include <vector>

#include "platform/base/vector.h"
#include "platform/scene/forward.h"
#include "platform/world/forward.h"

namespace Vexo::Pimlo {

// Small operations on points, rectangles and trees of objects.

// These round a half to the nearest even number.
Vec2 Round(Vec2 vector);
Vec3 Round(Vec3 vector);
Vec2 Clamp(Vec2 point, const Rect& bounds);
// Moves each edge inside the bounds.
Rect Clamp(const Rect& rect, const Rect& bounds);
// Grows the rectangle until it contains the point.
Rect Expand(const Rect& rect, Vec2 point);

// Returns where the camera's ray through a pixel meets a plane, or nothing when the ray is parallel to it.
std::optional<Vec3> ScreenToWorldPoint(const Camera& camera, Vec2 screenPoint, Vec3 pointOfPlane,
                                       Vec3 normal);

void SetLocalY(Object& object, float y);
void SetLocalZ(Object& object, float z);
// Returns all descendants of the object. Each child comes before its own children.
std::vector<Object*> IterateAllChildrenRecursive(const Object& object);
void DestroyAllChildren(Object& object);

}  // namespace Vexo::Pimlo
