#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/vector.h"
#include "platform/draw/texture.h"

namespace Vexo {

// A Font measures and shapes text, and draws each letter when it is first shown.

struct AssetFile;

// A letter as its font draws it, with ligatures and accents resolved. Lengths are fractions of the font size.
struct Glyph {
  std::uint32_t number = 0;
  std::size_t at = 0;  // the byte of the text it stands for
  float advance = 0;
  Vec2 offset;
};

// The picture of a glyph, in pixels. A space has no texture.
struct GlyphPicture {
  std::shared_ptr<const Texture> texture;
  Rect rect;    // on the texture, from its upper left corner
  Vec2 corner;  // from the pen to the picture's lower left corner
};

class Font {
 public:
  // These are fractions of the font size, measured upwards from the baseline.
  struct Measures {
    float ascent = 0, descent = 0, lineHeight = 0, capHeight = 0;
    float underline = 0, underlineWidth = 0;
  };

  // Throws when the bytes are not a font.
  explicit Font(std::shared_ptr<const std::string> bytes);
  ~Font();
  Font(const Font&) = delete;
  Font& operator=(const Font&) = delete;

  const Measures& Size() const { return measures; }
  std::vector<Glyph> Shape(std::string_view text) const;
  // The picture is a part of a large shared texture. The reference is valid until the next call.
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

}  // namespace Vexo
