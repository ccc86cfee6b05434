/*
 * Decides how a graphic appears and whether its controls react. Show multiplies the brush's colour
 * by the graphic's own, then lets the material's look choose between the subclass's Paint, an iris
 * in its place, or a vignette on top of it. The iris and vignette are built here as triangle
 * meshes without a texture. IsInteractable is separate from drawing and walks up the tree through
 * the groups.
 */
#include "platform/canvas/graphic.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "platform/async/run.h"

namespace Vexo {
namespace {

constexpr Colour ink{0.169f, 0.106f, 0.271f, 0.28f};  // shadows on paper
constexpr int segments = 96;

// Covers all of `place` but a round hole.
void PaintAroundHole(const PaintSpot& spot, Vec2 middle, float radius, Colour colour) {
  const Rect& place = spot.place;
  // The whole diagonal is twice the way from the centre to a corner, which leaves room for a hole
  // that is moved off the centre.
  const float outside = Vec2{place.width, place.height}.Length();
  const float blur = 1 / spot.brush.plane.up.Length();  // one pixel of the screen
  // From the first ring to the second the colour goes from clear to solid, which softens the edge.
  // With radius 0 both rings fall together in the middle and no hole remains.
  const std::array radii{std::max(radius - blur, 0.f), radius, std::max(outside, radius + blur)};
  const Tint solid = Tint::Of(colour), clear = Tint::Of(colour.WithAlpha(0));
  std::vector<Vertex> vertices;
  std::vector<int> triangles;
  for (int i = 0; i <= segments; ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / segments;
    const Vec2 direction{std::cos(angle), std::sin(angle)};
    for (std::size_t ring = 0; ring < radii.size(); ++ring)
      vertices.push_back({spot.brush.plane(middle + direction * radii[ring]), {}, ring == 0 ? clear : solid});
    if (i == segments) break;
    // Each spoke has three vertices, so adding 3 reaches the same ring on the next spoke. The six
    // offsets make two triangles between neighbouring rings.
    for (int ring : {0, 1})
      for (int next : {0, 1, 4, 0, 4, 3}) triangles.push_back(i * 3 + ring + next);
  }
  spot.brush.list.Add(nullptr, vertices, triangles);
}

// A sheet of paper with a hole: its cut edge is light, and it throws a short shadow on what lies behind.
void PaintIris(const PaintSpot& spot, float reveal) {
  const Rect& place = spot.place;
  const float open = Vec2{place.width, place.height}.Length() / 2;
  // At a reveal of 1 the hole must lie beyond all corners. The extra 24 units also cover the
  // shadow's hole, which is shifted by 14.
  const float radius = Clamp01(reveal) * (open + 24);
  const Colour colour = spot.brush.colour;
  const Vec2 middle = place.Centre();
  if (radius > 0) {
    PaintAroundHole(spot, middle - Vec2{0, 14}, radius, ink.WithAlpha(ink.a * colour.a));
    PaintAroundHole(spot, middle, radius, Lerp(colour, Colour{1, 0.98f, 0.94f, colour.a}, 0.55f));
  }
  // Drawn last, over shadow and edge. Its hole is 5 units wider, so that much of the light edge
  // stays visible. At radius 0 it covers everything.
  PaintAroundHole(spot, middle, radius > 0 ? radius + 5 : 0, colour);
}

// Clear in the middle, full in the corners.
void PaintVignette(const PaintSpot& spot, Colour colour) {
  constexpr int steps = 12;
  const Rect& place = spot.place;
  std::vector<Vertex> vertices;
  std::vector<int> triangles;
  for (int row = 0; row <= steps; ++row) {
    for (int column = 0; column <= steps; ++column) {
      const Vec2 share{static_cast<float>(column) / steps, static_cast<float>(row) / steps};
      // Dividing by the root of 2 makes the distance 1 in the corners and about 0.71 in the middle
      // of a side. There the strength is about 0.55, and the smooth curve below gives 57% of the
      // alpha.
      const float distance = (share * 2 - Vec2{1, 1}).Length() / std::numbers::sqrt2_v<float>;
      const float strength = Clamp01((distance - 0.35f) / 0.65f);
      const Colour here = colour.WithAlpha(colour.a * strength * strength * (3 - 2 * strength));
      const Vec2 point = place.Min() + Scale(place.Size(), share);
      vertices.push_back({spot.brush.plane(point), {}, Tint::Of(here)});
      // The last row and column only supply vertices for the cells before them.
      if (row == steps || column == steps) continue;
      const int corner = row * (steps + 1) + column;
      for (int next : {0, steps + 1, steps + 2, 0, steps + 2, 1}) triangles.push_back(corner + next);
    }
  }
  spot.brush.list.Add(nullptr, vertices, triangles);
}

// The share of its opacity that something twinkling has now.
float Twinkle(float timesAMinute) {
  if (timesAMinute == 0) return 1;
  const float timer = Run::Current().Get<ShaderGlobals>().timer;
  // Swings between 1 and 0: full at whole turns, nothing at half turns.
  return (1 + std::cos(2 * std::numbers::pi_v<float> * timesAMinute * timer)) / 2;
}

}  // namespace

void Graphic::Fields(FieldVisitor& f) { f.Each(NAMED(colour, material)); }

void Graphic::Show(const PaintSpot& spot) const {
  PaintSpot own = spot;
  own.brush.colour = spot.brush.colour * colour;
  if (own.brush.colour.a <= 0) return;
  if (!material) return Paint(own);
  switch (material->look) {
    case Look::Plain:
    case Look::Additive:
      own.brush.colour = own.brush.colour * material->ColourOf("_Color");
      own.brush.colour.a *= Twinkle(material->Number("_Twinkles"));
      own.brush.additive = material->look == Look::Additive;
      return Paint(own);
    case Look::Iris:
      // The iris replaces Paint, so a sprite of this graphic is not drawn.
      return PaintIris(own, material->Number("_Reveal"));
    case Look::Vignette: {
      Paint(own);
      const Colour corners = material->ColourOf("_VignetteColor");
      // The corners take on the element's alpha, so they fade together with it and its groups.
      return PaintVignette(own, corners.WithAlpha(corners.a * own.brush.colour.a));
    }
  }
}

void Element::Fields(FieldVisitor& f) {
  Graphic::Fields(f);
  f.Each(NAMED(touchable));
}

void Group::Fields(FieldVisitor& f) { f.Each(NAMED(alpha, interactable, blocksTouches)); }

// Starts at the object itself. One running group that is switched off is enough, whatever the
// groups above or below it say; a group that isn't running has no effect.
bool IsInteractable(const Object& object) {
  for (const Object* above = &object; above; above = above->Parent()) {
    const Group* group = above->Get<Group>();
    if (group && group->IsRunning() && !group->IsInteractable()) return false;
  }
  return true;
}

}  // namespace Vexo
