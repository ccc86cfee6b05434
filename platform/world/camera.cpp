#include "platform/world/camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <tuple>

#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "platform/draw/perspective.h"
#include "platform/world/renderer.h"

namespace Vexo {

static Vec2 ScreenSize() { return Run::Current().Get<Canvases>().ScreenSize(); }

void Camera::Fields(FieldVisitor& f) { f.Each(NAMED(size, fieldOfView)); }

float Camera::Aspect() const {
  const Vec2 screen = ScreenSize();
  return screen.x / screen.y;
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
  const Vec3 seen = Owner().ToLocal(world);
  return {ScreenSize() / 2 + seen.XY() * PixelsPerUnit(seen.z), seen.z};
}

Vec3 Camera::ScreenToWorld(Vec3 screen) const {
  return Owner().ToWorld({(screen.XY() - ScreenSize() / 2) / PixelsPerUnit(screen.z), screen.z});
}

Ray Camera::ScreenToRay(Vec2 screen) const {
  const Vec3 origin = ScreenToWorld({screen, PerspectivePlane::nearest});
  return {origin, ScreenToWorld({screen, PerspectivePlane::nearest + 1}) - origin};
}

Plane Camera::PlaneOf(const Matrix& world) const {
  const Vec2 origin = WorldToScreen(world.origin).XY();
  return {origin, WorldToScreen(world.origin + world.x).XY() - origin,
          WorldToScreen(world.origin + world.y).XY() - origin};
}

void Camera::Enabled() { Run::Current().Get<World>().cameras.push_back(this); }

void Camera::Disabled() { std::erase(Run::Current().Get<World>().cameras, this); }

float Camera::PixelsPerUnit(float depth) const {
  if (fieldOfView == 0) return ScreenSize().y / (2 * size);
  const float slope = std::tan(fieldOfView / 2 * std::numbers::pi_v<float> / 180);
  return ScreenSize().y / (2 * slope * std::max(depth, PerspectivePlane::nearest));
}

Matrix Camera::Projection() const {
  const Matrix& own = Owner().World();
  const Matrix axes{own.x, own.y, own.z, {}};
  const Matrix toCamera{axes.PointBack({1, 0, 0}), axes.PointBack({0, 1, 0}), axes.PointBack({0, 0, 1}),
                        own.PointBack({})};
  const float focalLength = PixelsPerUnit(1);
  return Matrix{{focalLength, 0, 0}, {0, focalLength, 0}, {ScreenSize() / 2, 1}, {}} * toCamera;
}

// What a plane in perspective looks like near its origin, which is good enough for small things.
static Plane NearOrigin(const PerspectivePlane& plane) {
  const float depth = std::max(plane.origin.z, PerspectivePlane::nearest);
  const Vec2 origin = plane.origin.XY() / depth;
  return {origin, (plane.right.XY() - origin * plane.right.z) / depth,
          (plane.up.XY() - origin * plane.up.z) / depth};
}

void PickArea::Fields(FieldVisitor& f) { f.Each(NAMED(outline)); }

std::optional<float> PickArea::Hit(const Ray& ray) const {
  const Vec3 origin = Owner().ToLocal(ray.origin);
  const Vec3 direction = Owner().ToLocal(ray.origin + ray.direction) - origin;
  if (direction.z == 0) return std::nullopt;
  const float t = -origin.z / direction.z;
  const Vec2 point = (origin + direction * t).XY();
  // A point is inside when the way from it to the right crosses the outline an odd number of times.
  bool isInside = false;
  for (std::size_t i = 0; i < outline.size(); i++) {
    const Vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
    if ((a.y > point.y) == (b.y > point.y)) continue;
    if (point.x < LerpUnclamped(a.x, b.x, (point.y - a.y) / (b.y - a.y))) isInside = !isInside;
  }
  return isInside && t >= 0 ? std::optional(t) : std::nullopt;
}

void PickArea::Enabled() { Run::Current().Get<World>().pickAreas.push_back(this); }

void PickArea::Disabled() { std::erase(Run::Current().Get<World>().pickAreas, this); }

void World::Paint(DrawList& list) const {
  const Camera* camera = Present();
  if (!camera) return;
  std::vector<const Renderer*> sorted(renderers.begin(), renderers.end());
  std::sort(sorted.begin(), sorted.end(), [](const Renderer* a, const Renderer* b) {
    return std::tuple(a->layerIndex, a->Order(), a->number) <
           std::tuple(b->layerIndex, b->Order(), b->number);
  });
  if (camera->FieldOfView() == 0) {
    for (const Renderer* renderer : sorted)
      renderer->Show({{list, camera->PlaneOf(renderer->Owner().World()), {}}, {}, 0});
    return;
  }
  const Matrix projection = camera->Projection();
  const Vec2 screenSize = ScreenSize();
  for (const Renderer* renderer : sorted) {
    const Matrix seen = projection * renderer->Owner().World();
    const PerspectivePlane plane{seen.origin, seen.x, seen.y, screenSize};
    renderer->Show({{list, NearOrigin(plane), {}}, {}, 0, &plane});
  }
}

Object* World::Pick(const Ray& ray) const {
  Object* first = nullptr;
  float nearest = 0;
  for (const PickArea* area : pickAreas) {
    const std::optional<float> t = area->Hit(ray);
    if (!t || (first && *t >= nearest)) continue;
    first = &area->Owner();
    nearest = *t;
  }
  return first;
}

void PaintScreen(DrawList& list) {
  list.Clear();
  Run::Current().Get<World>().Paint(list);
  Run::Current().Get<Canvases>().Paint(list);
}

}  // namespace Vexo
