#pragma once

#include <string>

namespace Vexo::Pimlo {

// ThirdPartyAuthenticationService is the base class of logins with another company. Through such a login the
// player finds the same account on every device.
class ThirdPartyAuthenticationService {
 public:
  virtual ~ThirdPartyAuthenticationService() = default;

  bool IsInitialized() const { return isInitialized; }
  bool IsLoggedIn() const { return isLoggedIn; }

  // Returns the name by which the backend knows this provider.
  virtual std::string ProviderId() const = 0;
  // Logging out does not unlink the account.
  virtual void LogOut() = 0;

 protected:
  bool isInitialized = false;
  bool isLoggedIn = false;
};

}  // namespace Vexo::Pimlo
