#pragma once

#include "platform/draw/paint.h"
#include "platform/scene/component.h"

namespace Vexo {

// A Camera shows the world, which is everything that is not on a canvas. World paints it, and finds the
// PickArea that a Ray hits.

class DrawList;
class PickArea;
class Renderer;
class Run;

// The points `origin + direction * t` for every t from 0 on.
struct Ray {
  Vec3 origin, direction;
};

// A camera looks along its own +z axis. The camera that was enabled last draws all active renderers of all
// scenes, and canvases are drawn over that.
//
// With a field of view it has perspective. Even then the renderers' order decides what lies in front, not
// depth.
class Camera final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Half of the visible height in units of the world, for a camera without perspective.
  float Size() const { return size; }
  void SetSize(float newSize) { size = newSize; }
  // The vertical angle of view in degrees. 0 means no perspective.
  float FieldOfView() const { return fieldOfView; }
  void SetFieldOfView(float degrees) { fieldOfView = degrees; }
  // Returns the width divided by the height.
  float Aspect() const;
  // Screen points are in pixels, and their z is the depth along the direction in which the camera looks.
  Vec3 WorldToScreen(Vec3 world) const;
  Vec3 ScreenToWorld(Vec3 screen) const;
  // Returns the ray through all points that are seen at this pixel.
  Ray ScreenToRay(Vec2 screen) const;

 private:
  friend class World;

  void Enabled() override;
  void Disabled() override;
  float PixelsPerUnit(float depth) const;
  Plane PlaneOf(const Matrix& world) const;
  // Converts from the world to the points of a PerspectivePlane.
  Matrix Projection() const;

  float size = 8;
  float fieldOfView = 0;
};

// The shape of a flat object for rays to hit: a polygon in the object's plane.
class PickArea final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  const std::vector<Vec2>& Outline() const { return outline; }
  // Returns the t at which the ray hits the polygon, or nothing if it misses.
  std::optional<float> Hit(const Ray& ray) const;

 private:
  void Enabled() override;
  void Disabled() override;

  std::vector<Vec2> outline;
};

// Keeps the cameras, renderers and pick areas of a run.
class World {
 public:
  // Returns the camera that draws, or null when there is none.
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

// Paints the whole screen: first the world, then the canvases.
void PaintScreen(DrawList& list);

}  // namespace Vexo
