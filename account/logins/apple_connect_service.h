#pragma once

#include <string_view>

#include "account/logins/third_party_authentication_service.h"
#include "platform/async/lifetime.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Accounts;
class PlatformSignIn;
struct PlatformIdentity;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class AppInfo;

// AppleConnectService runs the sign-in with Apple. The player counts as logged in while the backend's account
// is linked to it.
class AppleConnectService final : public ThirdPartyAuthenticationService {
 public:
  void Inject(Platform::Injector& i) { i(container, platformSignIn, accounts, appInfo); }

  // The service stays uninitialized, except in a release build on a phone that has this sign-in.
  void Init();
  // `IsLoggedIn` tells afterwards whether it has worked.
  Platform::Task<> PerformLoginWithAppleIdAndFirebase();
  void LogOut() override { isLoggedIn = false; }
  std::string ProviderId() const override;

  // The phone gets the hash of a nonce and the backend the nonce itself, so a stolen token is of no use.
  static std::string GenerateRandomString(int length);
  static std::string GenerateSHA256NonceFromRawNonce(std::string_view rawNonce);

 private:
  Platform::Task<> PerformFirebaseAuthentication(Platform::PlatformIdentity identity, std::string rawNonce);

  Platform::Container* container = nullptr;
  Platform::PlatformSignIn* platformSignIn = nullptr;
  Platform::Accounts* accounts = nullptr;
  AppInfo* appInfo = nullptr;
  Platform::Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
