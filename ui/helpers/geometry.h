#pragma once

#include <optional>
#include <vector>

#include "platform/base/vector.h"

namespace Vexo::Platform {
class Camera;
class Object;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// Small operations on points, rectangles and trees of objects.

// These round a half to the nearest even number.
Platform::Vec2 Round(Platform::Vec2 vector);
Platform::Vec3 Round(Platform::Vec3 vector);
Platform::Vec2 Clamp(Platform::Vec2 point, const Platform::Rect& bounds);
// Moves each edge inside the bounds.
Platform::Rect Clamp(const Platform::Rect& rect, const Platform::Rect& bounds);
// Grows the rectangle until it contains the point.
Platform::Rect Expand(const Platform::Rect& rect, Platform::Vec2 point);

// Returns where the camera's ray through a pixel meets a plane, or nothing when the ray is parallel to it.
std::optional<Platform::Vec3> ScreenToWorldPoint(const Platform::Camera& camera, Platform::Vec2 screenPoint,
                                                 Platform::Vec3 pointOfPlane, Platform::Vec3 normal);

void SetLocalY(Platform::Object& object, float y);
void SetLocalZ(Platform::Object& object, float z);
// Returns all descendants of the object. Each child comes before its own children.
std::vector<Platform::Object*> IterateAllChildrenRecursive(const Platform::Object& object);
void DestroyAllChildren(Platform::Object& object);

}  // namespace Vexo::Pimlo
