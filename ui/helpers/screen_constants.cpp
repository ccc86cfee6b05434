#include "ui/helpers/screen_constants.h"

#include "platform/async/run.h"
#include "platform/canvas/canvas.h"

namespace Vexo::Pimlo {

float ScreenConstants::CanvasWidth() {
  const Platform::Vec2 screen = Platform::Run::Current().Get<Platform::Canvases>().ScreenSize();
  return CanvasHeight / screen.y * screen.x;
}

}  // namespace Vexo::Pimlo
