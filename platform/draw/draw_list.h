#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "platform/base/vector.h"
#include "platform/draw/texture.h"

namespace Vexo {

// A DrawList collects the triangles of one frame. Canvases and the world fill it, and the window draws it.

// The colour of a vertex, premultiplied by its alpha, with one byte per channel. With an alpha of 0 it only
// adds light.
struct Tint {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;

  static Tint Of(Colour colour, bool additive = false);
  bool operator==(const Tint&) const = default;
};

struct Vertex {
  Vec2 position;  // on the screen: pixels from its lower left corner
  Vec2 place;     // on the texture: 0 to 1 from its upper left corner
  Tint tint;
};

// Holds textured triangles from back to front: what is added later lies in front.
//
// Triangles join an earlier batch with the same texture when that changes nothing in the picture. So a screen
// full of buttons with labels needs few draw calls.
class DrawList {
 public:
  struct Batch {
    std::shared_ptr<const Texture> texture;  // null for plain colour
    std::optional<Rect> clip;                // nothing shows outside of it
    std::vector<Vertex> vertices;
    std::vector<int> indices;  // three for each triangle

   private:
    friend class DrawList;
    bool Touches(const Rect& area) const;

    Rect bounds;
    std::vector<Rect> areas;  // the bounds of each piece that was added
  };

  void Clear();
  std::span<const Batch> Batches() const { return {batches.data(), count}; }
  std::size_t TriangleCount() const;

  // Sets the clip rectangle for everything that is added from now on.
  void SetClip(std::optional<Rect> area) { clip = area; }
  const std::optional<Rect>& Clip() const { return clip; }

  void Add(const std::shared_ptr<const Texture>& texture, std::span<const Vertex> vertices,
           std::span<const int> indices);
  // The corners are given in order around the edge.
  void AddQuad(const std::shared_ptr<const Texture>& texture, std::span<const Vertex, 4> corners);

 private:
  Batch& BatchFor(const std::shared_ptr<const Texture>& texture, const Rect& bounds);

  std::vector<Batch> batches;  // those beyond `count` are kept for their memory
  std::size_t count = 0;
  std::optional<Rect> clip;
};

}  // namespace Vexo
