#pragma once

#include "platform/draw/paint.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {

class DrawList;
class Renderer;
class Run;

// Looks at the world along its own +z. Of several cameras the one that was enabled last draws, and it draws
// all that is active, whatever scene it belongs to. Canvases come on top.
class Camera final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Half of the visible height, in units of the world.
  float Size() const { return size; }
  void SetSize(float newSize) { size = newSize; }
  // Width by height.
  float Aspect() const;
  // Pixels on the screen; z is the distance from the camera.
  Vec3 WorldToScreen(Vec3 world) const;
  Vec3 ScreenToWorld(Vec3 screen) const;

  // How something flat that lies in the plane of these axes shows on the screen.
  Plane PlaneOf(const Matrix& world) const;

 private:
  void Enabled() override;
  void Disabled() override;
  float PixelsPerUnit() const;

  float size = 8;
};

// All that stands in the world of a run.
class World {
 public:
  // None when there is no camera.
  Camera* Present() const { return cameras.empty() ? nullptr : cameras.back(); }
  void Paint(DrawList& list) const;

 private:
  friend class Camera;
  friend class Renderer;

  std::vector<Camera*> cameras;
  std::vector<Renderer*> renderers;
  std::uint64_t renderersMade = 0;
};

// All that a player sees now: the world, and the canvases over it.
void PaintScreen(DrawList& list);

}  // namespace Vexo::Platform
