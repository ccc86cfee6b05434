#pragma once

#include "platform/canvas/graphic.h"

namespace Vexo::Platform {

// Darkens everything but one place: whoever is led through the game sees and touches only that.
//
// The hole is another element, wherever it stands, in the shape of a sprite. While it is inactive, or there
// is none, all is dark.
class Shade final : public Element {
 public:
  void Fields(FieldVisitor& f) override;

  Object* Hole() const { return hole.Get(); }
  void SetShape(Asset<Sprite> sprite);

  // Not within the hole's rectangle.
  bool Accepts(Vec2 point) const override;

 private:
  bool IsOpen() const { return hole && hole->IsActive() && shape; }
  void Paint(const PaintSpot& spot) const override;

  Handle<Object> hole;
  Asset<Sprite> shape;
  mutable std::shared_ptr<const Sprite> surroundings;  // of the shape: dark where that is clear
};

}  // namespace Vexo::Platform
