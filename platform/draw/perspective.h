#pragma once

#include <functional>

#include "platform/draw/paint.h"

namespace Vexo::Platform {

// How something flat lies before a camera with perspective. The z of its points is their depth, and their x
// and y become pixels of the screen when they are divided by it.
struct PerspectivePlane {
  static constexpr float nearest = 1;  // nothing is drawn at a smaller depth

  Vec3 origin, right, up;
  Vec2 screenSize;

  Vec3 operator()(Vec2 point) const { return origin + right * point.x + up * point.y; }
};

// Lets only a part of a sprite show. `alphaAt` is asked for the corners of a grid with `cells` cells each
// way, in units of the sprite's plane.
struct Stencil {
  int cells = 1;
  std::function<float(Vec2)> alphaAt;
};

// Fills `place`, in units of the plane; the brush's own plane is not used. A triangle on the screen stretches
// its texture evenly, so the sprite is cut into cells that are small enough for nobody to see that.
void PaintInPerspective(const Brush& brush, const PerspectivePlane& plane, const Sprite& sprite,
                        const Rect& place, const Stencil* stencil = nullptr);

}  // namespace Vexo::Platform
