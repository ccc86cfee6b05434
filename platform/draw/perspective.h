#pragma once

#include <functional>

#include "platform/draw/paint.h"

namespace Vexo {

// PaintInPerspective draws a sprite as a camera with perspective sees it.

// Maps a flat surface to the view of such a camera. The z of a point is its depth. Dividing x and y by z
// gives pixels on the screen.
struct PerspectivePlane {
  static constexpr float nearest = 1;  // nothing is drawn at a smaller depth

  Vec3 origin, right, up;
  Vec2 screenSize;

  Vec3 operator()(Vec2 point) const { return origin + right * point.x + up * point.y; }
};

// Masks a sprite. The sprite is cut into a grid with `cells` cells each way, and `alphaAt` is called for
// every corner, in units of the sprite's plane.
struct Stencil {
  int cells = 1;
  std::function<float(Vec2)> alphaAt;
};

// Fills `place`, in units of the plane; the brush's own plane is not used. A triangle on the screen stretches
// its texture evenly, so the sprite is cut into cells that are small enough for nobody to see that.
void PaintInPerspective(const Brush& brush, const PerspectivePlane& plane, const Sprite& sprite,
                        const Rect& place, const Stencil* stencil = nullptr);

}  // namespace Vexo
