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
  RegisterComponent<Bootstrap>();
  RegisterComponent<FramerateView>();
  RegisterComponent<InitialResources>();
  RegisterComponent<PopupErrorDebugSceneRoot>();
  RegisterKeyedEnumerations({&TableOf<Dedoduva::BoosterType>(), &TableOf<Dedoduva::PowerUpType>(),
                             &TableOf<Dedoduva::GeneralStageEvent>(), &TableOf<CurrencyType>(),
                             &TableOf<TriggerOperator>(), &TableOf<StageAnimatorCall>()});
}

}  // namespace Vexo::Pimlo
