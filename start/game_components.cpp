#include "start/game_components.h"

#include "start/bootstrap.h"
#include "ui/ui_components.h"

namespace Vexo::Pimlo {

void RegisterGameComponents() {
  RegisterUiComponents();
  Platform::RegisterComponent<Bootstrap>();
  Platform::RegisterComponent<InitialResources>();
}

}  // namespace Vexo::Pimlo
