#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/vector.h"
#include "platform/draw/texture.h"

namespace Vexo::Platform {

struct AssetFile;

// A letter as its font draws it; ligatures and accents are already resolved. Lengths are shares of the size.
struct Glyph {
  std::uint32_t number = 0;
  std::size_t at = 0;  // the byte of the text it stands for
  float advance = 0;
  Vec2 offset;
};

// A glyph's picture, in pixels. None for a blank.
struct GlyphPicture {
  std::shared_ptr<const Texture> texture;
  Rect rect;    // on the texture, from its upper left corner
  Vec2 corner;  // from the pen to the picture's lower left corner
};

// A typeface: measures texts, and draws letters when they are first shown.
class Font {
 public:
  // Shares of the size, counted from the baseline up.
  struct Measures {
    float ascent = 0, descent = 0, lineHeight = 0, capHeight = 0;
    float underline = 0, underlineWidth = 0;
  };

  // Throws an error when the bytes are no font.
  explicit Font(std::shared_ptr<const std::string> bytes);
  ~Font();
  Font(const Font&) = delete;
  Font& operator=(const Font&) = delete;

  const Measures& Size() const { return measures; }
  std::vector<Glyph> Shape(std::string_view text) const;
  // Letters share large textures. The answer holds until the next call.
  const GlyphPicture& Picture(std::uint32_t glyph, float pixelSize) const;

 private:
  struct Faces;
  class Sheets;

  std::shared_ptr<const std::string> bytes;
  std::unique_ptr<Faces> faces;
  std::unique_ptr<Sheets> sheets;
  Measures measures;
};

std::shared_ptr<const Font> ReadAsset(const AssetFile& file, const Font*);

}  // namespace Vexo::Platform
