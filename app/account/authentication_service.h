#pragma once

#include <string>

#include "platform/async/task.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Accounts;
class Preferences;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class ICrashlyticsService;
class ICustomerSupportService;
class TrackingService;

// Signs the player in with the backend and knows the player's user id. Every player has an account, which
// needs no login until the player wants one.
class IAuthenticationService {
 public:
  virtual ~IAuthenticationService() = default;
  // Fails when this device has no account and none can be created, for example without a network.
  virtual Platform::Task<> Authenticate() = 0;
  // Returns an empty text when nobody is signed in.
  virtual std::string GetUserId() const = 0;
};

class FirebaseAuthenticationService final : public IAuthenticationService {
 public:
  void Inject(Platform::Injector& i) {
    i(accounts, preferences, crashlyticsService, trackingService, customerSupportService);
  }

  Platform::Task<> Authenticate() override;
  std::string GetUserId() const override { return userId; }

 private:
  // Takes over the id of the signed-in user. It is called whenever that user may have changed.
  void AdoptCurrentUser();

  Platform::Accounts* accounts = nullptr;
  Platform::Preferences* preferences = nullptr;
  ICrashlyticsService* crashlyticsService = nullptr;
  TrackingService* trackingService = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  std::string userId;
};

}  // namespace Vexo::Pimlo
