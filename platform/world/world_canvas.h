#pragma once

#include "platform/world/renderer.h"

namespace Vexo {

// A flat picture in the world that is made of what a canvas is made of: images, texts, layouts and groups.
// Its children are drawn in the order of the tree, all at this renderer's layer and order. It takes no
// touches, and it needs an upright camera without perspective.
class WorldCanvas final : public Renderer {
 private:
  void Paint(const PaintSpot& spot) const override;
};

}  // namespace Vexo
