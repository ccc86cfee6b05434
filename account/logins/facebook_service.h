#pragma once

#include <optional>

#include "account/logins/third_party_authentication_service.h"
#include "platform/async/task.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

class SceneControllerService;

// FacebookService runs the social login. The player counts as logged in while that login's SDK has an access
// token and the backend's account is linked to it. Only the first is true when the process has ended between
// the login and the link.
class FacebookService final : public ThirdPartyAuthenticationService {
 public:
  void Inject(Injector& i) { i(accounts, socialLogin, phone, sceneControllerService); }

  // An SDK that fails, or stays silent for ten seconds, leaves the service uninitialized. It may be tried
  // again.
  Task<> Init();
  void ParallelInit() { Init().Detach(); }

  // `IsLoggedIn` tells afterwards whether it has worked.
  Task<> Login();
  void LogOut() override;

  std::string ProviderId() const override;
  std::optional<std::string> AccessToken() const;

 private:
  SocialLogin* socialLogin = nullptr;
  Phone* phone = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
};

}  // namespace Vexo::Pimlo
