/*
 * Gathers textured triangles into batches. Add measures a piece, drops it if it misses the clip,
 * and lets BatchFor pick an earlier batch or open a new one; then it appends the vertices and
 * shifts the indices. Clear keeps the batches' memory for the next frame but lets go of their
 * textures.
 */
#include "platform/draw/draw_list.h"

#include <algorithm>

namespace Vexo {
namespace {

// How many batches back an earlier one of the same texture is looked for.
constexpr std::size_t reach = 12;

// Edges that merely meet do not count: 0 to 10 and 10 to 20 are apart.
bool Overlap(const Rect& a, const Rect& b) {
  return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

Rect Union(const Rect& a, const Rect& b) {
  const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
  return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}

// Needs at least one vertex, so Add turns empty input away first.
Rect BoundsOf(std::span<const Vertex> vertices) {
  Vec2 low = vertices[0].position, high = low;
  for (const Vertex& vertex : vertices) {
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::uint8_t Byte(float share) { return static_cast<std::uint8_t>(Clamp01(share) * 255 + 0.5f); }

}  // namespace

// Half-transparent white gives 128 in each byte (0.5 * 255 + 0.5, cut to a whole number), but an
// alpha byte of 0 when additive.
Tint Tint::Of(Colour colour, bool additive) {
  const float alpha = Clamp01(colour.a);
  return {Byte(colour.r * alpha), Byte(colour.g * alpha), Byte(colour.b * alpha),
          additive ? std::uint8_t{0} : Byte(alpha)};
}

bool DrawList::Batch::Touches(const Rect& area) const {
  // The union can span wide gaps between pieces, so it only rules out quickly; the separate pieces
  // decide.
  return Overlap(bounds, area) &&
         std::any_of(areas.begin(), areas.end(), [&](const Rect& own) { return Overlap(own, area); });
}

void DrawList::Clear() {
  for (std::size_t i = 0; i < count; ++i) batches[i].texture = nullptr;
  count = 0;
  clip.reset();
}

std::size_t DrawList::TriangleCount() const {
  std::size_t sum = 0;
  for (const Batch& batch : Batches()) sum += batch.indices.size() / 3;
  return sum;
}

void DrawList::Add(const std::shared_ptr<const Texture>& texture, std::span<const Vertex> vertices,
                   std::span<const int> indices) {
  if (vertices.empty()) return;
  const Rect bounds = BoundsOf(vertices);
  if (clip && !Overlap(*clip, bounds)) return;
  Batch& batch = BatchFor(texture, bounds);
  const int first = static_cast<int>(batch.vertices.size());
  batch.vertices.insert(batch.vertices.end(), vertices.begin(), vertices.end());
  const auto added = batch.indices.insert(batch.indices.end(), indices.begin(), indices.end());
  // In a batch that already holds 4 vertices, the quad 0 1 2 0 2 3 becomes 4 5 6 4 6 7.
  std::for_each(added, batch.indices.end(), [first](int& index) { index += first; });
}

void DrawList::AddQuad(const std::shared_ptr<const Texture>& texture, std::span<const Vertex, 4> corners) {
  static constexpr int triangles[] = {0, 1, 2, 0, 2, 3};
  Add(texture, corners, triangles);
}

DrawList::Batch& DrawList::BatchFor(const std::shared_ptr<const Texture>& texture, const Rect& bounds) {
  for (std::size_t back = 0; back < std::min(count, reach); ++back) {
    Batch& batch = batches[count - 1 - back];
    if (batch.texture == texture && batch.clip == clip) {
      batch.bounds = Union(batch.bounds, bounds);
      batch.areas.push_back(bounds);
      return batch;
    }
    // A piece that overlaps this batch must be drawn after it, so it cannot join anything earlier.
    // The match is tested first because overlapping its own batch does no harm: the piece is
    // appended last there.
    if (batch.Touches(bounds)) break;
  }
  if (count == batches.size()) batches.emplace_back();
  Batch& batch = batches[count++];
  batch.texture = texture;
  batch.clip = clip;
  batch.bounds = bounds;
  batch.areas.assign(1, bounds);
  batch.vertices.clear();
  batch.indices.clear();
  return batch;
}

}  // namespace Vexo
