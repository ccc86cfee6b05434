#pragma once

#include <optional>

#include "platform/base/enumeration.h"
#include "platform/draw/draw_list.h"
#include "platform/draw/sprite.h"
#include "platform/draw/text_layout.h"

namespace Vexo::Platform {

// How something flat lies on the screen: where its origin is, and what one unit to the right and one unit up
// are in pixels.
struct Plane {
  Vec2 origin, right{1, 0}, up{0, 1};

  Vec2 operator()(Vec2 point) const { return origin + right * point.x + up * point.y; }
};

// What everything is painted with: the list it goes into, its plane, and a colour to multiply by.
struct Brush {
  DrawList& list;
  Plane plane;
  Colour colour;
  bool additive = false;  // like light, it can only make brighter
};

ENUMERATION(Side, ByName, Left, Right, Bottom, Top);

// All of them fill `place`, in units of the plane; a sprite of none is plain colour.
void PaintSprite(const Brush& brush, const Sprite* sprite, const Rect& place);
// The sprite's border keeps its size, what lies between is stretched. A direction without a border keeps its
// proportions instead, and a place too small for both borders shows them smaller.
void PaintSliced(const Brush& brush, const Sprite& sprite, const Rect& place);
// Repeats the sprite at its own size, from the upper left corner on.
void PaintTiled(const Brush& brush, const Sprite& sprite, const Rect& place);
// A share of the sprite, from one side on. One with a border keeps its ends.
void PaintFilled(const Brush& brush, const Sprite* sprite, const Rect& place, float share, Side from);

// The copy of a text that lies below it like a shadow.
struct TextShadow {
  Colour colour;
  float drop = 0;  // as a share of the letters' size
};

// `corner` is the upper left one of the layout. Letters are sharpest where a unit of the plane has as many
// pixels as `restingScale`, the scale at which nothing grows or turns.
void PaintText(const Brush& brush, const Font& font, const TextLayout& text, Vec2 corner, float restingScale,
               const std::optional<TextShadow>& shadow = {});

}  // namespace Vexo::Platform
