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

// Who plays, as the backend knows him. Everybody has an account; it needs no login until the player wants
// one.
class IAuthenticationService {
 public:
  virtual ~IAuthenticationService() = default;
  // Fails when there is no account on this device and none can be had, as without a network.
  virtual Platform::Task<> Authenticate() = 0;
  // Empty when nobody is signed in.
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
  // For whenever it may be somebody else.
  void AdoptCurrentUser();

  Platform::Accounts* accounts = nullptr;
  Platform::Preferences* preferences = nullptr;
  ICrashlyticsService* crashlyticsService = nullptr;
  TrackingService* trackingService = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  std::string userId;
};

}  // namespace Vexo::Pimlo
