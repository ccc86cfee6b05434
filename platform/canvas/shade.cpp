/*
 * Paints a dark sheet with a hole in it and takes the touches outside that hole. The hole's shape
 * comes from an inverted copy of a sprite, which Paint creates when first needed and keeps until
 * SetShape drops it. Paint and Accepts share IsOpen, so without a hole the whole element is dark
 * and no touch passes.
 */
#include "platform/canvas/shade.h"

#include <algorithm>

#include "platform/draw/texture_loader.h"

namespace Vexo {
namespace {

// Makes a copy of the sprite, with its margin, whose alpha is inverted.
std::shared_ptr<const Sprite> SurroundingsOf(const std::shared_ptr<const Sprite>& shape) {
  const Vec2 size = shape->Size();
  const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  // The lambda holds the sprite by shared pointer, so its texture is still there when the pixels
  // are read later.
  const auto read = [shape, width, height] {
    const Bitmap page = shape->texture->Pixels();
    const int left = static_cast<int>(shape->rect.x), top = static_cast<int>(shape->rect.y);
    const int marginLeft = static_cast<int>(shape->margin.left),
              marginTop = static_cast<int>(shape->margin.top);
    Bitmap turned(width, height);
    // Starts fully opaque, because the margin around the sprite's pixels is clear and must turn
    // dark.
    std::ranges::fill(turned.bytes, 255);
    for (int y = 0; y < static_cast<int>(shape->rect.height); ++y) {
      for (int x = 0; x < static_cast<int>(shape->rect.width); ++x) {
        const auto dark = static_cast<std::uint8_t>(255 - page.At(left + x, top + y)[3]);
        std::fill_n(turned.At(marginLeft + x, marginTop + y), 4, dark);
      }
    }
    return turned;
  };
  const auto texture = std::make_shared<Texture>(width, height, read);
  LoadInBackground(texture);
  return std::make_shared<Sprite>(Sprite{.texture = texture, .rect = {0, 0, size.x, size.y}});
}

}  // namespace

void Shade::Fields(FieldVisitor& f) {
  Element::Fields(f);
  f.Each(NAMED(hole, shape));
}

void Shade::SetShape(Asset<Sprite> sprite) {
  shape = std::move(sprite);
  surroundings = nullptr;
}

bool Shade::Accepts(Vec2 point) const {
  if (!IsRunning()) return false;
  // The test uses the rectangle, not the shape, so dark corners within it let touches through too.
  return !IsOpen() || !hole->LocalRect().Contains(hole->ToLocal(point).XY());
}

void Shade::Paint(const PaintSpot& spot) const {
  if (!IsOpen()) return PaintSprite(spot.brush, nullptr, spot.place);
  if (!surroundings) surroundings = SurroundingsOf(shape.Pointer());

  // Four sheets around the hole, larger than any screen, and its surroundings within.
  const Matrix& world = hole->World();
  // Takes the hole's axes as its plane, so the rectangles below are in the hole's own units and
  // turn and scale with it.
  const Brush brush{spot.brush.list, {world.origin.XY(), world.x.XY(), world.y.XY()}, spot.brush.colour};
  const Rect inner = hole->LocalRect();
  constexpr float far = 1e4f;
  // The sheets above and below span the corners, and those at the sides are only as high as the
  // hole. Nothing overlaps, so a translucent colour isn't laid on twice.
  PaintSprite(brush, nullptr, {inner.x - far, inner.Top(), inner.width + 2 * far, far});
  PaintSprite(brush, nullptr, {inner.x - far, inner.y - far, inner.width + 2 * far, far});
  PaintSprite(brush, nullptr, {inner.x - far, inner.y, far, inner.height});
  PaintSprite(brush, nullptr, {inner.Right(), inner.y, far, inner.height});
  PaintSprite(brush, surroundings.get(), inner);
}

}  // namespace Vexo
