#include "platform/draw/perspective.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace Vexo {
namespace {

constexpr int mostCells = 32;       // each way
constexpr float tolerance = 0.75f;  // pixels by which a point within a cell may be out of place

// The reasons why a point is not seen. A cell whose corners all share one reason is not seen at all.
enum Unseen : std::uint8_t { TooNear = 1, Left = 2, Right = 4, Below = 8, Above = 16, Masked = 32 };

std::uint8_t WhyUnseen(Vec3 point, Vec2 screen) {
  return (point.z < PerspectivePlane::nearest ? TooNear : 0) | (point.x < 0 ? Left : 0) |
         (point.x > screen.x * point.z ? Right : 0) | (point.y < 0 ? Below : 0) |
         (point.y > screen.y * point.z ? Above : 0);
}

Vec2 OnScreen(Vec3 point) { return point.XY() / point.z; }

// The middle of a line is out of place by about a quarter of its length, times the share by which its depth
// changes. Cutting it into n parts divides both by n. Opposite corners are two apart.
int CellsFor(const std::array<Vec3, 4>& corners) {
  const auto [nearest, farthest] = std::minmax({corners[0].z, corners[1].z, corners[2].z, corners[3].z});
  if (nearest < PerspectivePlane::nearest) return mostCells;
  const float length = std::max((OnScreen(corners[0]) - OnScreen(corners[2])).Length(),
                                (OnScreen(corners[1]) - OnScreen(corners[3])).Length());
  const float error = length / 4 * (farthest - nearest) / nearest;
  return static_cast<int>(std::clamp<float>(std::ceil(std::sqrt(error / tolerance)), 1, mostCells));
}

// The corners of a sprite's cells, row by row from below, and the triangles between them.
struct Mesh {
  std::vector<Vertex> vertices;
  std::vector<std::uint8_t> unseen;  // for each vertex
  std::vector<int> triangles;

  void Connect(int cells) {
    triangles.clear();
    for (int row = 0; row < cells; ++row) {
      for (int column = 0; column < cells; ++column) {
        const int a = row * (cells + 1) + column, b = a + cells + 1, c = b + 1, d = a + 1;
        if (unseen[a] & unseen[b] & unseen[c] & unseen[d]) continue;
        if ((unseen[a] | unseen[b] | unseen[c] | unseen[d]) & TooNear) continue;
        for (int corner : {a, b, c, a, c, d}) triangles.push_back(corner);
      }
    }
  }
};

}  // namespace

void PaintInPerspective(const Brush& brush, const PerspectivePlane& plane, const Sprite& sprite,
                        const Rect& place, const Stencil* stencil) {
  const Rect inner = sprite.Inner();
  const Vec2 low = place.Min() + Scale(place.Size(), inner.Min()), size = Scale(place.Size(), inner.Size());
  const std::array corners{plane(low), plane({low.x, low.y + size.y}), plane(low + size),
                           plane({low.x + size.x, low.y})};
  int common = ~0;
  for (Vec3 corner : corners) common &= WhyUnseen(corner, plane.screenSize);
  if (common) return;

  const int cells = std::max(CellsFor(corners), stencil ? stencil->cells : 1);
  const Vec2 textureLow = sprite.OnTexture(inner.Min());
  const Vec2 textureSize = sprite.OnTexture(inner.Min() + inner.Size()) - textureLow;
  const Tint tint = Tint::Of(brush.colour, brush.additive);
  static Mesh mesh;  // kept for its memory
  mesh.vertices.resize(static_cast<std::size_t>((cells + 1) * (cells + 1)));
  mesh.unseen.resize(mesh.vertices.size());
  for (int row = 0, i = 0; row <= cells; ++row) {
    for (int column = 0; column <= cells; ++column, ++i) {
      const Vec2 share =
          Vec2{static_cast<float>(column), static_cast<float>(row)} / static_cast<float>(cells);
      const Vec2 point = low + Scale(size, share);
      const Vec3 seen = plane(point);
      mesh.unseen[i] = WhyUnseen(seen, plane.screenSize);
      mesh.vertices[i] = {mesh.unseen[i] & TooNear ? Vec2() : OnScreen(seen),
                          textureLow + Scale(textureSize, share), tint};
      if (!stencil) continue;
      const float alpha = stencil->alphaAt(point);
      if (alpha <= 0) mesh.unseen[i] |= Masked;
      mesh.vertices[i].tint = Tint::Of(brush.colour.WithAlpha(brush.colour.a * alpha), brush.additive);
    }
  }
  mesh.Connect(cells);
  if (!mesh.triangles.empty()) brush.list.Add(sprite.texture, mesh.vertices, mesh.triangles);
}

}  // namespace Vexo
