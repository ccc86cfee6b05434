#pragma once

#include "platform/draw/paint.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {

class DrawList;
class PickArea;
class Renderer;
class Run;

// The points `origin + direction * t` for every t from 0 on.
struct Ray {
  Vec3 origin, direction;
};

// Looks at the world along its own +z. Of several cameras the one that was enabled last draws, and it draws
// all that is active, whatever scene it belongs to. Canvases come on top.
//
// With a field of view it sees in perspective. Even then depth hides nothing: the renderers' order decides.
class Camera final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Without perspective: half of the visible height, in units of the world.
  float Size() const { return size; }
  void SetSize(float newSize) { size = newSize; }
  // From the lower edge of the screen to the upper one, in degrees; 0 is no perspective.
  float FieldOfView() const { return fieldOfView; }
  void SetFieldOfView(float degrees) { fieldOfView = degrees; }
  // Width by height.
  float Aspect() const;
  // Pixels on the screen; z is the depth, along the direction in which the camera looks.
  Vec3 WorldToScreen(Vec3 world) const;
  Vec3 ScreenToWorld(Vec3 screen) const;
  // All that is seen at this pixel.
  Ray ScreenToRay(Vec2 screen) const;

 private:
  friend class World;

  void Enabled() override;
  void Disabled() override;
  float PixelsPerUnit(float depth) const;
  Plane PlaneOf(const Matrix& world) const;
  // From the world to the points of a PerspectivePlane.
  Matrix Projection() const;

  float size = 8;
  float fieldOfView = 0;
};

// The shape of a flat object for rays to hit: a polygon in the object's plane.
class PickArea final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  const std::vector<Vec2>& Outline() const { return outline; }
  // The t at which the ray hits it, if it does.
  std::optional<float> Hit(const Ray& ray) const;

 private:
  void Enabled() override;
  void Disabled() override;

  std::vector<Vec2> outline;
};

// All that stands in the world of a run.
class World {
 public:
  // None when there is no camera.
  Camera* Present() const { return cameras.empty() ? nullptr : cameras.back(); }
  void Paint(DrawList& list) const;
  // The object with the first PickArea on the ray's way, or null.
  Object* Pick(const Ray& ray) const;

 private:
  friend class Camera;
  friend class PickArea;
  friend class Renderer;

  std::vector<Camera*> cameras;
  std::vector<PickArea*> pickAreas;
  std::vector<Renderer*> renderers;
  std::uint64_t renderersMade = 0;
};

// All that a player sees now: the world, and the canvases over it.
void PaintScreen(DrawList& list);

}  // namespace Vexo::Platform
