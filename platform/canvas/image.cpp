/*
 * Paints a sprite into the element's rectangle in the way its kind asks for, or a plain rectangle
 * if there is no sprite.
 */
#include "platform/canvas/image.h"

#include <algorithm>

namespace Vexo {

void Image::Fields(FieldVisitor& f) {
  Element::Fields(f);
  f.Each(NAMED(sprite, kind, filled, from, keepsShape));
}

void Image::SetOwnSize() {
  if (sprite) Owner().SetSize(sprite->Size());
}

void Image::Created() {
  if (Owner().Size() == Vec2()) SetOwnSize();
}

void Image::Paint(const PaintSpot& spot) const {
  Rect place = spot.place;
  // Only the Filled kind heeds `filled` here; the others paint the whole rectangle.
  if (!sprite) return PaintFilled(spot.brush, nullptr, place, kind == ImageKind::Filled ? filled : 1, from);
  // The smaller ratio wins: a sprite of 100 by 50 in a square of 300 becomes 300 by 150, centred.
  if (keepsShape) {
    const Vec2 size =
        sprite->Size() * std::min(place.width / sprite->Size().x, place.height / sprite->Size().y);
    place = {place.Centre().x - size.x / 2, place.Centre().y - size.y / 2, size.x, size.y};
  }
  switch (kind) {
    case ImageKind::Plain:
      return PaintSliced(spot.brush, *sprite, place);
    case ImageKind::Tiled:
      return PaintTiled(spot.brush, *sprite, place);
    case ImageKind::Filled:
      return PaintFilled(spot.brush, &*sprite, place, filled, from);
  }
}

}  // namespace Vexo
