#pragma once

#include <optional>

#include "account/logins/third_party_authentication_service.h"
#include "platform/async/task.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class SocialLogin;
}

namespace Vexo::Pimlo {

class SceneControllerService;

// FacebookService runs the social login. The player counts as logged in while that login's SDK has an access
// token.
class FacebookService final : public ThirdPartyAuthenticationService {
 public:
  void Inject(Platform::Injector& i) { i(socialLogin, sceneControllerService); }

  // An SDK that fails, or stays silent for ten seconds, leaves the service uninitialized. It may be tried
  // again.
  Platform::Task<> Init();
  void ParallelInit() { Init().Detach(); }

  // `IsLoggedIn` tells afterwards whether it has worked.
  Platform::Task<> Login();
  void LogOut() override;

  std::string ProviderId() const override;
  std::optional<std::string> AccessToken() const;

 private:
  Platform::SocialLogin* socialLogin = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
};

}  // namespace Vexo::Pimlo
