#include "platform/world/camera.h"

#include <algorithm>
#include <tuple>

#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "platform/world/renderer.h"

namespace Vexo::Platform {

static Vec2 ScreenSize() { return Run::Current().Get<Canvases>().ScreenSize(); }

void Camera::Fields(FieldVisitor& f) { f("size", size); }

float Camera::Aspect() const {
  const Vec2 screen = ScreenSize();
  return screen.x / screen.y;
}

Vec3 Camera::WorldToScreen(Vec3 world) const {
  const Vec3 seen = Owner().ToLocal(world);
  return {ScreenSize() / 2 + seen.XY() * PixelsPerUnit(), seen.z};
}

Vec3 Camera::ScreenToWorld(Vec3 screen) const {
  return Owner().ToWorld({(screen.XY() - ScreenSize() / 2) / PixelsPerUnit(), screen.z});
}

Plane Camera::PlaneOf(const Matrix& world) const {
  const Vec2 origin = WorldToScreen(world.origin).XY();
  return {origin, WorldToScreen(world.origin + world.x).XY() - origin,
          WorldToScreen(world.origin + world.y).XY() - origin};
}

void Camera::Enabled() { Run::Current().Get<World>().cameras.push_back(this); }

void Camera::Disabled() { std::erase(Run::Current().Get<World>().cameras, this); }

float Camera::PixelsPerUnit() const { return ScreenSize().y / (2 * size); }

void World::Paint(DrawList& list) const {
  const Camera* camera = Present();
  if (!camera) return;
  std::vector<const Renderer*> sorted(renderers.begin(), renderers.end());
  std::sort(sorted.begin(), sorted.end(), [](const Renderer* a, const Renderer* b) {
    return std::tuple(a->Layer(), a->Order(), a->number) < std::tuple(b->Layer(), b->Order(), b->number);
  });
  for (const Renderer* renderer : sorted)
    renderer->Show({{list, camera->PlaneOf(renderer->Owner().World()), {}}, {}, 0});
}

void PaintScreen(DrawList& list) {
  list.Clear();
  Run::Current().Get<World>().Paint(list);
  Run::Current().Get<Canvases>().Paint(list);
}

}  // namespace Vexo::Platform
