#include "platform/world/world_canvas.h"

#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "platform/canvas/paint_tree.h"
#include "platform/world/camera.h"

namespace Vexo {

void WorldCanvas::Paint(const PaintSpot& spot) const {
  const Camera& camera = *Run::Current().Get<World>().Present();
  const float pixels = Run::Current().Get<Canvases>().ScreenSize().y / (2 * camera.Size());
  Brush brush = spot.brush;
  brush.plane = {camera.WorldToScreen({}).XY(), {pixels, 0}, {0, pixels}};
  const float restingScale = pixels * Owner().World().y.Length();
  for (int i = 0; i < Owner().ChildCount(); ++i) PaintTree(Owner().Child(i), brush, restingScale);
}

}  // namespace Vexo
