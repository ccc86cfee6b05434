#pragma once

#include <string>

#include "platform/services/forward.h"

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
  // Call this after a login with another provider. It may have led to another account, and the player is not
  // logged in with this provider if that account is not linked to it.
  void FollowAccount() { isLoggedIn = isLoggedIn && IsAccountLinked(); }

 protected:
  // How many seconds a login may still take when the player is back from its own page.
  static constexpr float loginPatience = 20;

  bool IsAccountLinked() const;

  Accounts* accounts = nullptr;  // Derived classes inject it.
  bool isInitialized = false;
  bool isLoggedIn = false;
};

}  // namespace Vexo::Pimlo
