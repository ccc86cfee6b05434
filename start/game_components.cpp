#include "start/game_components.h"

#include "engine/entities/vocabulary.h"
#include "puzzle/puzzle_components.h"
#include "start/bootstrap.h"
#include "start/error_screens.h"
#include "ui/ui_components.h"

namespace Vexo::Pimlo {

void RegisterGameComponents() {
  RegisterUiComponents();
  RegisterPuzzleComponents();
  Platform::RegisterComponent<Bootstrap>();
  Platform::RegisterComponent<FramerateView>();
  Platform::RegisterComponent<InitialResources>();
  Platform::RegisterComponent<PopupErrorDebugSceneRoot>();
  Platform::RegisterKeyedEnumerations({&Platform::TableOf<Dedoduva::BoosterType>(),
                                       &Platform::TableOf<Dedoduva::PowerUpType>(),
                                       &Platform::TableOf<Dedoduva::GeneralStageEvent>()});
}

}  // namespace Vexo::Pimlo
