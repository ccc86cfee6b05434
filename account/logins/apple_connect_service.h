#pragma once

#include <string_view>

#include "account/logins/third_party_authentication_service.h"
#include "platform/async/lifetime.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

class AppInfo;

// AppleConnectService runs the sign-in with Apple. The player counts as logged in while the backend's account
// is linked to it.
class AppleConnectService final : public ThirdPartyAuthenticationService {
 public:
  void Inject(Injector& i) { i(container, platformSignIn, accounts, phone, appInfo); }

  // The service stays uninitialized, except in a release build on a phone that has this sign-in.
  void Init();
  // `IsLoggedIn` tells afterwards whether it has worked.
  Task<> PerformLoginWithAppleIdAndFirebase();
  void LogOut() override { isLoggedIn = false; }
  std::string ProviderId() const override;

  // The phone gets the hash of a nonce and the backend the nonce itself, so a stolen token is of no use.
  static std::string GenerateRandomString(int length);
  static std::string GenerateSHA256NonceFromRawNonce(std::string_view rawNonce);

 private:
  Task<> PerformFirebaseAuthentication(PlatformIdentity identity, std::string rawNonce);

  Container* container = nullptr;
  PlatformSignIn* platformSignIn = nullptr;
  Phone* phone = nullptr;
  AppInfo* appInfo = nullptr;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
