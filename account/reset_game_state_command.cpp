#include "account/reset_game_state_command.h"

#include "account/logins/facebook_service.h"
#include "app/core/game_settings.h"
#include "app/life/reload_application_command.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

Task<> ResetGameStateCommandAsync::ExecuteInternal() {
  container->Get<FacebookService>()->LogOut();
  co_await gameStateService->Reset();
  gameSettings->Reset();
  container->Create<ReloadApplicationCommand>()->Execute();
}

}  // namespace Vexo::Pimlo
