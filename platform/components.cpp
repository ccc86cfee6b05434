/*
 * Registers the canvas, world, motion and sound components in that order, each through the
 * function of its own area.
 */
#include "platform/components.h"

#include "platform/canvas/canvas_components.h"
#include "platform/motion/motion_components.h"
#include "platform/sound/sound_components.h"
#include "platform/world/world_components.h"

namespace Vexo {

void RegisterPlatformComponents() {
  RegisterCanvasComponents();
  RegisterWorldComponents();
  RegisterMotionComponents();
  RegisterSoundComponents();
}

}  // namespace Vexo
