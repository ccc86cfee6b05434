#pragma once

#include "platform/canvas/graphic.h"

namespace Vexo {

// An Image shows a sprite on a canvas.

// Plain stretches the sprite over the rectangle but keeps the size of its border, so panels and buttons can
// have any size. Tiled repeats it. Filled shows a fraction of it, starting from one side.
ENUMERATION(ImageKind, ByName, Plain, Tiled, Filled);

// Without a sprite, an image is a rectangle of plain colour. If its document gives no size, it takes the
// sprite's.
class Image final : public Element {
 public:
  void Fields(FieldVisitor& f) override;

  const Asset<Sprite>& GetSprite() const { return sprite; }
  void SetSprite(Asset<Sprite> newSprite) { sprite = std::move(newSprite); }
  void SetKind(ImageKind newKind) { kind = newKind; }
  float Filled() const { return filled; }
  void SetFilled(float share) { filled = share; }
  // Gives the image's object the size of the sprite.
  void SetOwnSize();

 private:
  void Created() override;
  void Paint(const PaintSpot& spot) const override;

  Asset<Sprite> sprite;
  ImageKind kind = ImageKind::Plain;
  float filled = 1;
  Side from = Side::Left;
  bool keepsShape = false;  // fits into the rectangle instead of filling it
};

}  // namespace Vexo
