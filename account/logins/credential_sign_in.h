#pragma once

#include "app/core/command.h"
#include "platform/services/accounts.h"

namespace Vexo::Pimlo {

class IAuthenticationService;
class TrackingService;

ENUMERATION(AuthProviderType, Plain, None, Apple, Facebook);

// AuthenticateWithCredentialCommand links a login to the player's account. If the login belongs to another
// account, or this account already has a login of that provider, it signs in to the login's own account
// instead. The saved game is then synchronised, which may ask the player and may end in a restart.
//
// The result is false when it was cancelled, or when it failed and the player has been told.
class AuthenticateWithCredentialCommand final : public ResultCommandAsync<bool> {
 public:
  void Inject(Injector& i) override { i(container, accounts, authenticationService, trackingService); }
  AuthenticateWithCredentialCommand& Init(Credential newCredential, AuthProviderType newProvider);

 private:
  Task<bool> ExecuteInternal() override;
  // This may replace `credential` with one that the backend has sent back.
  bool DoesNeedSignInInstead(const std::vector<AccountFailure>& failures);
  Task<bool> SignInInstead();
  Task<> SignInSuccess(bool isNewLink);
  Task<> ShowErrorPopup(std::string errorText);
  void OpenSupport(const std::string& errorText);

  Container* container = nullptr;
  Accounts* accounts = nullptr;
  IAuthenticationService* authenticationService = nullptr;
  TrackingService* trackingService = nullptr;

  Credential credential;
  AuthProviderType provider = AuthProviderType::None;
};

}  // namespace Vexo::Pimlo
