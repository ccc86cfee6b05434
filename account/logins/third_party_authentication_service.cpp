/*
 * Asks the backend's current account whether it is linked to the derived class's provider; without
 * a user the answer is no.
 */
#include "account/logins/third_party_authentication_service.h"

#include "platform/services/accounts.h"

namespace Vexo::Pimlo {

bool ThirdPartyAuthenticationService::IsAccountLinked() const {
  const std::optional<Account> user = accounts->User();
  return user && user->IsLinkedTo(ProviderId());
}

}  // namespace Vexo::Pimlo
