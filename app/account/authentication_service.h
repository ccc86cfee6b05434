#pragma once

#include <string>

#include "platform/async/task.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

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
  virtual Task<> Authenticate() = 0;
  // Returns an empty text when nobody is signed in.
  virtual std::string GetUserId() const = 0;
};

class FirebaseAuthenticationService final : public IAuthenticationService {
 public:
  void Inject(Injector& i) {
    i(accounts, preferences, crashlyticsService, trackingService, customerSupportService);
  }

  Task<> Authenticate() override;
  std::string GetUserId() const override { return userId; }

 private:
  // Takes over the id of the signed-in user. It is called whenever that user may have changed.
  void AdoptCurrentUser();

  Accounts* accounts = nullptr;
  Preferences* preferences = nullptr;
  ICrashlyticsService* crashlyticsService = nullptr;
  TrackingService* trackingService = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  std::string userId;
};

}  // namespace Vexo::Pimlo
