#include "start/game_components.h"

#include "account/account_setup.h"
#include "app/config/currency.h"
#include "debug/debug_setup.h"
#include "engine/entities/vocabulary.h"
#include "hud/hud_setup.h"
#include "map/map_setup.h"
#include "puzzle/puzzle_setup.h"
#include "puzzle/stage/stage_config.h"
#include "shop/shop_setup.h"
#include "start/bootstrap.h"
#include "start/error_screens.h"
#include "state/state_setup.h"
#include "tutorial/tutorial_setup.h"
#include "ui/ui_setup.h"

namespace Vexo::Pimlo {

void RegisterGameComponents() {
  RegisterUiComponents();
  RegisterStateComponents();
  RegisterHudComponents();
  RegisterShopComponents();
  RegisterAccountComponents();
  RegisterPuzzleComponents();
  RegisterMapComponents();
  RegisterTutorialComponents();
  RegisterDebugComponents();
  Platform::RegisterComponent<Bootstrap>();
  Platform::RegisterComponent<FramerateView>();
  Platform::RegisterComponent<InitialResources>();
  Platform::RegisterComponent<PopupErrorDebugSceneRoot>();
  Platform::RegisterKeyedEnumerations(
      {&Platform::TableOf<Dedoduva::BoosterType>(), &Platform::TableOf<Dedoduva::PowerUpType>(),
       &Platform::TableOf<Dedoduva::GeneralStageEvent>(), &Platform::TableOf<CurrencyType>(),
       &Platform::TableOf<TriggerOperator>(), &Platform::TableOf<StageAnimatorCall>()});
}

}  // namespace Vexo::Pimlo
