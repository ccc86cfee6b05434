#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "platform/base/vector.h"
#include "platform/draw/texture.h"

namespace Vexo::Platform {

// A vertex's colour as it is drawn: multiplied by its alpha, a byte each. With an alpha of 0 it only adds
// light.
struct Tint {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;

  static Tint Of(Colour colour, bool additive = false);
  bool operator==(const Tint&) const = default;
};

struct Vertex {
  Vec2 position;  // on the screen: pixels from its lower left corner
  Vec2 place;     // on the texture: shares from its upper left corner
  Tint tint;
};

// All that one frame shows, as textured triangles from back to front. Canvas and world write it; whoever has
// a window draws it.
//
// What comes later lies above what came before. Triangles still join an earlier batch of their texture when
// nothing between would be covered wrongly, so that a screen full of buttons with labels takes few calls.
class DrawList {
 public:
  struct Batch {
    std::shared_ptr<const Texture> texture;  // none: plain colour
    std::optional<Rect> clip;                // nothing shows outside of it
    std::vector<Vertex> vertices;
    std::vector<int> indices;  // three for each triangle

   private:
    friend class DrawList;
    bool Touches(const Rect& area) const;

    Rect bounds;
    std::vector<Rect> areas;  // what was added, piece by piece
  };

  void Clear();
  std::span<const Batch> Batches() const { return {batches.data(), count}; }
  std::size_t TriangleCount() const;

  // The clip for all that is added from now on.
  void SetClip(std::optional<Rect> area) { clip = area; }
  const std::optional<Rect>& Clip() const { return clip; }

  void Add(const std::shared_ptr<const Texture>& texture, std::span<const Vertex> vertices,
           std::span<const int> indices);
  // Four corners, one after the other round the edge.
  void AddQuad(const std::shared_ptr<const Texture>& texture, std::span<const Vertex, 4> corners);

 private:
  Batch& BatchFor(const std::shared_ptr<const Texture>& texture, const Rect& bounds);

  std::vector<Batch> batches;  // those beyond `count` are kept for their memory
  std::size_t count = 0;
  std::optional<Rect> clip;
};

}  // namespace Vexo::Platform
