#pragma once

#include "platform/canvas/graphic.h"

namespace Vexo::Platform {

// Plain fills the rectangle; what a sprite's border holds keeps its size then, so that panels and buttons can
// have any. Filled shows a share from one side.
ENUMERATION(ImageKind, ByName, Plain, Tiled, Filled);

// A sprite, or a rectangle of plain colour. One that was authored without a size takes the sprite's own.
class Image final : public Element {
 public:
  void Fields(FieldVisitor& f) override;

  const Asset<Sprite>& GetSprite() const { return sprite; }
  void SetSprite(Asset<Sprite> newSprite) { sprite = std::move(newSprite); }
  void SetKind(ImageKind newKind) { kind = newKind; }
  float Filled() const { return filled; }
  void SetFilled(float share) { filled = share; }
  // Gives its object the size at which the sprite was drawn.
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

}  // namespace Vexo::Platform
