#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "platform/base/vector.h"
#include "platform/draw/texture.h"

namespace Vexo {

// A Sprite is a picture within a texture, and an Atlas is a set of sprites that are loaded together.

struct AssetFile;

// Widths of the four edges of a sprite, in pixels.
struct Border {
  using OnlyNumbers = void;
  float left = 0, bottom = 0, right = 0, top = 0;

  bool IsNone() const { return left == 0 && bottom == 0 && right == 0 && top == 0; }
};

// A part of a texture, with the measures by which it is placed.
struct Sprite {
  std::string name;  // its address, such as "tokens/mental"
  std::shared_ptr<const Texture> texture;
  Rect rect;  // in pixels; `x` and `y` are its upper left corner, counted from that of the texture
  float pixelsPerUnit = 128;
  Vec2 pivot{0.5f, 0.5f};  // as shares of the size, from the lower left corner
  Border border;           // the edges that keep their size when the sprite is stretched
  Border margin;  // transparent pixels around `rect`, which count for the size but are not in the texture

  Vec2 Size() const {
    return {margin.left + rect.width + margin.right, margin.bottom + rect.height + margin.top};
  }
  // Returns the size in units of the world.
  Vec2 WorldSize() const { return Size() / pixelsPerUnit; }
  // Returns the part inside the margin, in fractions of the size from the lower left corner.
  Rect Inner() const;
  // Converts a point given in such fractions to a place on the texture (see Vertex).
  Vec2 OnTexture(Vec2 share) const;
};

// Sprites that share a few textures.
struct Atlas {
  std::map<std::string, Sprite, std::less<>> sprites;
};

// Reads the index that the build writes beside an atlas's pages. `page` gives the texture of a file named
// there. A broken index is an error that names `source`.
Atlas ReadAtlas(std::string_view index, std::string_view source,
                const std::function<std::shared_ptr<const Texture>(const std::string& file)>& page);

std::shared_ptr<const Atlas> ReadAsset(const AssetFile& file, const Atlas*);
// The returned sprite keeps its atlas alive.
std::shared_ptr<const Sprite> ReadAsset(const AssetFile& file, const Sprite*);

}  // namespace Vexo
