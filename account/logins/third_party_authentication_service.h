#pragma once

#include <string>

namespace Vexo::Pimlo {

// A login with another company, through which the player finds the same account on every device.
class ThirdPartyAuthenticationService {
 public:
  virtual ~ThirdPartyAuthenticationService() = default;

  bool IsInitialized() const { return isInitialized; }
  bool IsLoggedIn() const { return isLoggedIn; }

  // The name by which the backend knows this provider.
  virtual std::string ProviderId() const = 0;
  // The account stays linked.
  virtual void LogOut() = 0;

 protected:
  bool isInitialized = false;
  bool isLoggedIn = false;
};

}  // namespace Vexo::Pimlo
