/*
 * Derives the canvas width from CanvasHeight and the screen's proportions: a screen half as wide
 * as high gives half of CanvasHeight.
 */
#include "ui/helpers/screen_constants.h"

#include "platform/async/run.h"
#include "platform/canvas/canvas.h"

namespace Vexo::Pimlo {

float ScreenConstants::CanvasWidth() {
  const Vec2 screen = Run::Current().Get<Canvases>().ScreenSize();
  return CanvasHeight / screen.y * screen.x;
}

}  // namespace Vexo::Pimlo
