/*
 * Turns text into placed glyphs and glyphs into pictures on shared textures. Shape runs HarfBuzz
 * and returns lengths as fractions of the font size, so its result serves every size. Picture
 * looks a glyph up by number and size, and on a miss FreeType renders it into the newest sheet.
 * Both libraries read the font's bytes in place, so Font must hold these for as long as its faces
 * live.
 */
#include "platform/draw/font.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H

#include <cmath>
#include <unordered_map>

#include "platform/base/error.h"
#include "platform/content/asset.h"

namespace Vexo {

// The two libraries' views of one file: HarfBuzz places letters, FreeType draws them.
struct Font::Faces {
  FT_Library library = nullptr;
  FT_Face drawing = nullptr;
  hb_font_t* shaping = nullptr;
  hb_buffer_t* buffer = hb_buffer_create();
  float unitsPerSize = 1000;

  // Returns early with `drawing` still null instead of throwing, so that the destructor runs and
  // frees the library. Font's constructor checks for the null.
  explicit Faces(const std::string& bytes) {
    FT_Init_FreeType(&library);
    if (FT_New_Memory_Face(library, reinterpret_cast<const FT_Byte*>(bytes.data()),
                           static_cast<FT_Long>(bytes.size()), 0, &drawing) != 0)
      return;
    unitsPerSize = static_cast<float>(drawing->units_per_EM);
    hb_blob_t* blob = hb_blob_create(bytes.data(), static_cast<unsigned>(bytes.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    shaping = hb_font_create(face);  // in the font's own units
    // The font holds its own reference to the face, and the face to the blob, so only the local
    // references end here.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
  }
  ~Faces() {
    hb_buffer_destroy(buffer);
    hb_font_destroy(shaping);
    // This also frees the faces opened from the library, so `drawing` needs no call of its own.
    FT_Done_FreeType(library);
  }
  Faces(const Faces&) = delete;
  Faces& operator=(const Faces&) = delete;
};

// Textures that fill up with letters, row below row. Emptied when they have become many, as after the window
// was drawn larger: what is still shown comes back with the next frame.
class Font::Sheets {
 public:
  const GlyphPicture& Find(Faces& faces, std::uint32_t glyph, float pixelSize) {
    // Sixteenths of a pixel tell sizes apart.
    const auto size = static_cast<std::uint32_t>(std::lround(pixelSize * 16));
    const std::uint64_t key = std::uint64_t{glyph} << 32 | size;
    const auto known = pictures.find(key);
    if (known != pictures.end()) return known->second;
    // Draw may clear `pictures`, so it must finish before the new entry is made. The assignment
    // guarantees that, as its right side is evaluated first. Empty pictures are remembered too.
    return pictures[key] = Draw(faces, glyph, size);
  }

 private:
  static constexpr int side = 1024;
  static constexpr int gap = 1;  // so that no neighbour shines in
  static constexpr std::size_t most = 6;

  struct Sheet {
    std::shared_ptr<Bitmap> pixels = std::make_shared<Bitmap>(side, side);
    // The function shares ownership of the bitmap, so a texture still in use can read it after its
    // sheet is gone.
    std::shared_ptr<Texture> texture =
        std::make_shared<Texture>(side, side, [pixels = pixels] { return *pixels; });
  };

  GlyphPicture Draw(Faces& faces, std::uint32_t glyph, std::uint32_t size) {
    // At 72 dots per inch a point is a pixel, and FreeType counts in sixty-fourths of a point.
    FT_Set_Char_Size(faces.drawing, 0, static_cast<FT_F26Dot6>(size * 4), 72, 72);
    const FT_Int32 flags = FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP | FT_LOAD_RENDER;
    if (FT_Load_Glyph(faces.drawing, glyph, flags) != 0) return {};
    const FT_GlyphSlot slot = faces.drawing->glyph;
    const FT_Bitmap& drawn = slot->bitmap;
    const int width = static_cast<int>(drawn.width), height = static_cast<int>(drawn.rows);
    // Spaces have no pixels, and a letter wider or higher than 1022 pixels fits on no sheet. Both
    // get a picture without a texture.
    if (width == 0 || height == 0 || width + 2 * gap > side || height + 2 * gap > side) return {};

    Sheet& sheet = RoomFor(width, height);
    for (int row = 0; row < height; ++row) {
      const unsigned char* from = drawn.buffer + row * drawn.pitch;
      std::uint8_t* to = sheet.pixels->At(x, y + row);
      // The coverage goes into all four channels alike, which is white premultiplied by its alpha,
      // ready to be coloured by a premultiplied Tint.
      for (int i = 0; i < width; ++i, to += 4) std::fill_n(to, 4, from[i]);
    }
    sheet.texture->Change();
    const Rect rect{static_cast<float>(x), static_cast<float>(y), static_cast<float>(width),
                    static_cast<float>(height)};
    x += width + gap;
    // FreeType gives the upper edge above the baseline. With an edge at 15 and a height of 20, the
    // lower left corner lies at -5.
    return {sheet.texture,
            rect,
            {static_cast<float>(slot->bitmap_left), static_cast<float>(slot->bitmap_top - height)}};
  }

  // Leaves `x` and `y` at the free place.
  Sheet& RoomFor(int width, int height) {
    // A letter 30 pixels wide still fits at 993, since 993 + 30 + 1 is 1024; from 994 on it starts
    // a new row.
    if (x + width + gap > side) {
      x = gap;
      y += rowHeight + gap;
      rowHeight = 0;
    }
    if (sheets.empty() || y + height + gap > side) {
      if (sheets.size() == most) {
        sheets.clear();
        // The pictures must go with the sheets, or they would keep the old textures alive and in
        // use.
        pictures.clear();
      }
      sheets.emplace_back();
      x = y = gap;
      rowHeight = 0;
    }
    rowHeight = std::max(rowHeight, height);
    return sheets.back();
  }

  std::vector<Sheet> sheets;
  std::unordered_map<std::uint64_t, GlyphPicture> pictures;
  int x = gap, y = gap, rowHeight = 0;
};

Font::Font(std::shared_ptr<const std::string> source)
    : bytes(std::move(source)), faces(std::make_unique<Faces>(*bytes)), sheets(std::make_unique<Sheets>()) {
  if (!faces->drawing) throw Error("Not a font");
  const FT_Face face = faces->drawing;
  const float unit = 1 / faces->unitsPerSize;
  measures.ascent = face->ascender * unit;
  // FreeType's descender is normally negative, so the descent becomes positive: -200 of 1000 units
  // gives 0.2.
  measures.descent = -face->descender * unit;
  measures.lineHeight = face->height * unit;
  measures.underline = face->underline_position * unit;
  measures.underlineWidth = face->underline_thickness * unit;
  const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(face, FT_SFNT_OS2));
  // Fonts without this table or without a capital height in it get an estimate: an ascent of 0.8
  // gives 0.56.
  measures.capHeight = table && table->sCapHeight > 0 ? table->sCapHeight * unit : measures.ascent * 0.7f;
}

Font::~Font() = default;

// Though const, this writes to the one buffer of the font, so two threads must not shape with the
// same font at once.
std::vector<Glyph> Font::Shape(std::string_view text) const {
  hb_buffer_t* buffer = faces->buffer;
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), 0, static_cast<int>(text.size()));
  hb_buffer_guess_segment_properties(buffer);
  // Set after the guess, which would otherwise choose the direction by the script.
  hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
  hb_shape(faces->shaping, buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  const float unit = 1 / faces->unitsPerSize;
  std::vector<Glyph> glyphs(count);
  // After shaping, `codepoint` holds the glyph's number in the font, no longer a character.
  // `cluster` is a byte offset because the text was added as UTF-8.
  for (unsigned i = 0; i < count; ++i)
    glyphs[i] = {infos[i].codepoint,
                 infos[i].cluster,
                 places[i].x_advance * unit,
                 {places[i].x_offset * unit, places[i].y_offset * unit}};
  return glyphs;
}

const GlyphPicture& Font::Picture(std::uint32_t glyph, float pixelSize) const {
  return sheets->Find(*faces, glyph, pixelSize);
}

// The unnamed pointer is not read; its type alone tells this overload from others.
std::shared_ptr<const Font> ReadAsset(const AssetFile& file, const Font*) {
  try {
    return std::make_shared<Font>(file.Bytes());
  } catch (const Error& error) {
    throw Error(file.place + ": " + error.what());
  }
}

}  // namespace Vexo
