#pragma once

#include "platform/canvas/graphic.h"

namespace Vexo {

// Darkens the screen except for one hole, so that a tutorial can let the player see and touch only that.
//
// Another element, anywhere in the tree, gives the hole its place, and a sprite gives it its shape.
// Everything is dark while that element is inactive or missing.
class Shade final : public Element {
 public:
  void Fields(FieldVisitor& f) override;

  Object* Hole() const { return hole.Get(); }
  void SetShape(Asset<Sprite> sprite);

  // Touches within the hole's rectangle pass through.
  bool Accepts(Vec2 point) const override;

 private:
  bool IsOpen() const { return hole && hole->IsActive() && shape; }
  void Paint(const PaintSpot& spot) const override;

  Handle<Object> hole;
  Asset<Sprite> shape;
  mutable std::shared_ptr<const Sprite> surroundings;  // the inverse of the shape: dark where that is clear
};

}  // namespace Vexo
