#include "hud/hud_setup.h"

#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void RegisterHudComponents() {}

}  // namespace Vexo::Pimlo
