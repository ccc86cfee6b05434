#include "account/clear_account_command.h"

#include "account/logins/facebook_service.h"
#include "app/life/reload_application_command.h"
#include "platform/device/preferences.h"
#include "platform/services/accounts.h"
#include "state/cloud/cloud_game_state.h"
#include "state/saving/local_game_state.h"

namespace Vexo::Pimlo {

void ClearAccountCommand::ExecuteInternal() {
  container->Get<FacebookService>()->LogOut();
  // A save that still comes in this frame must neither bring the game back nor reach the cloud.
  container->Get<CloudGameState>()->StopOnlineSaving();
  container->Get<LocalGameState>()->Erase();
  container->Get<Preferences>()->EraseAll();
  container->Get<Accounts>()->SignOut();
  container->Create<ReloadApplicationCommand>()->Execute();
}

}  // namespace Vexo::Pimlo
