#pragma once

#include <optional>

#include "platform/base/enumeration.h"
#include "platform/draw/draw_list.h"
#include "platform/draw/sprite.h"
#include "platform/draw/text_layout.h"

namespace Vexo {

// The Paint functions turn sprites and texts into triangles, which a Brush adds to a DrawList.

// Maps a flat surface to the screen. It holds the surface's origin, and one unit to the right and one unit
// up, all in pixels.
struct Plane {
  Vec2 origin, right{1, 0}, up{0, 1};

  Vec2 operator()(Vec2 point) const { return origin + right * point.x + up * point.y; }
};

// Holds what painting needs: the list to add to, the plane, and a colour to multiply by.
struct Brush {
  DrawList& list;
  Plane plane;
  Colour colour;
  bool additive = false;  // the paint only brightens, like light
};

ENUMERATION(Side, ByName, Left, Right, Bottom, Top);

// The sprite functions fill `place`, which is in units of the plane. A null sprite paints plain colour.
void PaintSprite(const Brush& brush, const Sprite* sprite, const Rect& place);
// The sprite's border keeps its size, what lies between is stretched. A direction without a border keeps its
// proportions instead, and a place too small for both borders shows them smaller.
void PaintSliced(const Brush& brush, const Sprite& sprite, const Rect& place);
// Repeats the sprite at its own size, from the upper left corner on.
void PaintTiled(const Brush& brush, const Sprite& sprite, const Rect& place);
// Paints a fraction of the sprite, starting from one side. A sprite with a border keeps both ends.
void PaintFilled(const Brush& brush, const Sprite* sprite, const Rect& place, float share, Side from);

// The copy of a text that lies below it like a shadow.
struct TextShadow {
  Colour colour;
  float drop = 0;  // as a fraction of the font size
};

// `corner` is the upper left corner of the layout. Letters are rendered for `restingScale`, the pixels per
// unit while no animation scales the text, and are sharpest at that scale.
void PaintText(const Brush& brush, const Font& font, const TextLayout& text, Vec2 corner, float restingScale,
               const std::optional<TextShadow>& shadow = {});

}  // namespace Vexo
