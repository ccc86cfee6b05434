#include "platform/draw/paint.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Vexo {
namespace {

// Shares of the texture for a part of it, given in pixels from the upper left corner.
struct TexturePart {
  Vec2 upperLeft, lowerRight;
};

TexturePart PartOf(const Texture& texture, const Rect& pixels) {
  const Vec2 size{static_cast<float>(texture.Width()), static_cast<float>(texture.Height())};
  return {{pixels.x / size.x, pixels.y / size.y}, {pixels.Right() / size.x, pixels.Top() / size.y}};
}

void AddRect(const Brush& brush, const std::shared_ptr<const Texture>& texture, const TexturePart& part,
             const Rect& place, Tint tint) {
  const Plane& plane = brush.plane;
  const std::array<Vertex, 4> corners{
      Vertex{plane({place.x, place.y}), {part.upperLeft.x, part.lowerRight.y}, tint},
      Vertex{plane({place.x, place.Top()}), part.upperLeft, tint},
      Vertex{plane({place.Right(), place.Top()}), {part.lowerRight.x, part.upperLeft.y}, tint},
      Vertex{plane({place.Right(), place.y}), part.lowerRight, tint}};
  brush.list.AddQuad(texture, corners);
}

// The part of `whole` between two shares of its width and height, counted from its corner.
Rect Part(const Rect& whole, Vec2 low, Vec2 high) {
  return {whole.x + whole.width * low.x, whole.y + whole.height * low.y, whole.width * (high.x - low.x),
          whole.height * (high.y - low.y)};
}

void PaintPart(const Brush& brush, const Sprite* sprite, const Rect& place, Vec2 low, Vec2 high) {
  const Tint tint = Tint::Of(brush.colour, brush.additive);
  if (!sprite) return AddRect(brush, nullptr, {}, Part(place, low, high), tint);
  const Rect inner = sprite->Inner();
  low = {std::max(low.x, inner.x), std::max(low.y, inner.y)};
  high = {std::min(high.x, inner.Right()), std::min(high.y, inner.Top())};
  if (low.x >= high.x || low.y >= high.y) return;
  AddRect(brush, sprite->texture, {sprite->OnTexture({low.x, high.y}), sprite->OnTexture({high.x, low.y})},
          Part(place, low, high), tint);
}

// By how much a sliced sprite is drawn smaller or larger than its pixels.
float SliceScale(const Sprite& sprite, const Rect& place) {
  const Border& border = sprite.border;
  const float across = border.left + border.right, upright = border.bottom + border.top;
  float scale = 1;
  if (across > 0 && upright == 0) scale = place.height / sprite.rect.height;
  if (across == 0 && upright > 0) scale = place.width / sprite.rect.width;
  if (across > 0) scale = std::min(scale, place.width / across);
  if (upright > 0) scale = std::min(scale, place.height / upright);
  return scale;
}

// The three parts of a sliced sprite along one side. Each lies between two lines on the place, and shows what
// lies between two shares of the sprite.
struct Slices {
  std::array<float, 6> lines, shares;
};

// `before` and `behind` are the borders, in pixels of the sprite.
Slices Slice(float start, float end, float size, float before, float behind, float scale) {
  const float low = start + before * scale, high = end - behind * scale;
  const float middle = size - before - behind, room = (high - low) / scale;
  // If the middle were squeezed much, the graphics card would draw it from a smaller copy of the texture, and
  // its outlines would be softer than its neighbours'. So it shows only as much as there is room for.
  const float surplus = middle > 1.5f * room ? (middle - room) / 2 : 0;
  return {{start, low, low, high, high, end},
          {0, before / size, (before + surplus) / size, 1 - (behind + surplus) / size, 1 - behind / size, 1}};
}

// Whether the plane lies as it does when nothing grows or turns.
bool IsResting(const Plane& plane, float restingScale) {
  const auto near = [](float a, float b) { return std::abs(a - b) < 1e-3f; };
  return near(plane.right.x, restingScale) && near(plane.up.y, restingScale) && near(plane.right.y, 0) &&
         near(plane.up.x, 0);
}

// Letters are drawn for the size at which they are shown. While something grows, a few sizes must do for all,
// or every frame would draw its letters anew.
float SizeStep(float shown) {
  return std::min(std::exp2(std::ceil(std::log2(std::max(shown, 8.f)) * 2) / 2), 256.f);
}

// A tag's colour stands instead of the text's, and fades with it.
Colour ColourOf(const std::optional<Colour>& own, const Brush& brush) {
  return own ? own->WithAlpha(brush.colour.a) : brush.colour;
}

Vec2 Rounded(Vec2 v) { return {std::round(v.x), std::round(v.y)}; }

void PaintLetters(const Brush& brush, const Font& font, const TextLayout& text, Vec2 corner,
                  float restingScale, const std::optional<TextShadow>& shadow) {
  const float scale = brush.plane.up.Length();
  const bool resting = IsResting(brush.plane, restingScale);
  const Vec2 start = brush.plane(corner);
  for (const TextLayout::Letter& letter : text.letters) {
    Vec2 pen = letter.pen;
    Colour colour = ColourOf(letter.colour, brush);
    if (shadow) {
      pen.y -= shadow->drop * letter.size;
      colour = shadow->colour.WithAlpha(shadow->colour.a * colour.a);
    }
    const float shown = letter.size * scale;
    const float drawn = resting ? shown : SizeStep(shown);
    const GlyphPicture& picture = font.Picture(letter.glyph, drawn);
    if (!picture.texture) continue;

    // The letter's own plane, in pixels of its picture. At rest it lies on whole pixels of the screen.
    const float pixel = letter.size / drawn;
    Plane plane{brush.plane(corner + pen), brush.plane.right * pixel, brush.plane.up * pixel};
    if (resting) plane = {Rounded(start) + Rounded(plane.origin - start)};
    AddRect({brush.list, plane}, picture.texture, PartOf(*picture.texture, picture.rect),
            {picture.corner.x, picture.corner.y, picture.rect.width, picture.rect.height},
            Tint::Of(colour, brush.additive));
  }
}

}  // namespace

void PaintSprite(const Brush& brush, const Sprite* sprite, const Rect& place) {
  PaintPart(brush, sprite, place, {0, 0}, {1, 1});
}

void PaintSliced(const Brush& brush, const Sprite& sprite, const Rect& place) {
  if (sprite.border.IsNone()) return PaintSprite(brush, &sprite, place);
  const Border& border = sprite.border;
  const float scale = SliceScale(sprite, place);
  const Vec2 size = sprite.Size();
  const Slices x = Slice(place.x, place.Right(), size.x, border.left, border.right, scale);
  const Slices y = Slice(place.y, place.Top(), size.y, border.bottom, border.top, scale);
  const Tint tint = Tint::Of(brush.colour, brush.additive);

  std::array<Vertex, 36> vertices;
  for (std::size_t row = 0; row < 6; ++row) {
    for (std::size_t column = 0; column < 6; ++column) {
      vertices[row * 6 + column] = {brush.plane({x.lines[column], y.lines[row]}),
                                    sprite.OnTexture({x.shares[column], y.shares[row]}), tint};
    }
  }
  std::vector<int> triangles;
  for (int row : {0, 2, 4}) {
    for (int column : {0, 2, 4}) {
      const int corner = row * 6 + column;
      for (int next : {0, 6, 7, 0, 7, 1}) triangles.push_back(corner + next);
    }
  }
  brush.list.Add(sprite.texture, vertices, triangles);
}

void PaintTiled(const Brush& brush, const Sprite& sprite, const Rect& place) {
  const Vec2 size = sprite.Size();
  if (size.x < 1 || size.y < 1) return;
  for (float top = place.Top(); top > place.y; top -= size.y) {
    for (float left = place.x; left < place.Right(); left += size.x) {
      const float width = std::min(size.x, place.Right() - left), height = std::min(size.y, top - place.y);
      // The last tile of a row or column is cut to the room that is left.
      PaintPart(brush, &sprite, {left, top - size.y, size.x, size.y}, {0, 1 - height / size.y},
                {width / size.x, 1});
    }
  }
}

void PaintFilled(const Brush& brush, const Sprite* sprite, const Rect& place, float share, Side from) {
  share = Clamp01(share);
  if (share == 0) return;
  const bool isUpright = from == Side::Bottom || from == Side::Top;
  if (sprite && !sprite->border.IsNone()) {
    // A bar is at least as long as its two ends.
    const Border& border = sprite->border;
    const float ends = (isUpright ? border.bottom + border.top : border.left + border.right) *
                       SliceScale(*sprite, place) / (isUpright ? place.height : place.width);
    share = ends + (1 - ends) * share;
  }
  Vec2 low{0, 0}, high{1, 1};
  if (from == Side::Left) high.x = share;
  if (from == Side::Right) low.x = 1 - share;
  if (from == Side::Bottom) high.y = share;
  if (from == Side::Top) low.y = 1 - share;
  if (sprite && !sprite->border.IsNone()) return PaintSliced(brush, *sprite, Part(place, low, high));
  PaintPart(brush, sprite, place, low, high);
}

void PaintText(const Brush& brush, const Font& font, const TextLayout& text, Vec2 corner, float restingScale,
               const std::optional<TextShadow>& shadow) {
  if (shadow) PaintLetters(brush, font, text, corner, restingScale, shadow);
  for (const TextLayout::Picture& picture : text.pictures) {
    // A sprite keeps its own colours, unless the tag gives it one.
    const Colour colour = ColourOf(picture.colour.value_or(Colour()), brush);
    const Rect& place = picture.place;
    PaintSprite({brush.list, brush.plane, colour, brush.additive}, picture.sprite.get(),
                {corner.x + place.x, corner.y + place.y, place.width, place.height});
  }
  for (const TextLayout::Stroke& stroke : text.underlines) {
    const Colour colour = ColourOf(stroke.colour, brush);
    const Rect& place = stroke.place;
    PaintSprite({brush.list, brush.plane, colour, brush.additive}, nullptr,
                {corner.x + place.x, corner.y + place.y, place.width, place.height});
  }
  PaintLetters(brush, font, text, corner, restingScale, {});
}

}  // namespace Vexo
