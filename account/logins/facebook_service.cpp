/*
 * Drives the social login's SDK and keeps the base class's flags in step with it. Init starts the
 * SDK and restores a login from an earlier run. Login only obtains an access token, and linking
 * the account with it is left to the caller, as FacebookLoginCommand does.
 */
#include "account/logins/facebook_service.h"

#include "app/error/crash_reporting.h"
#include "app/text/loca_keys.h"
#include "platform/services/in_time.h"
#include "platform/services/logins.h"
#include "ui/popups/popup_toast_scene_controller.h"

namespace Vexo::Pimlo {

static constexpr float initSeconds = 10;

// Turns an exception of the SDK into a warning, so Init learns of a failure only by asking
// IsInitialized.
static Task<> InitSdk(SocialLogin* socialLogin) {
  try {
    co_await socialLogin->Init();
  } catch (const std::exception& error) {
    LogWarning(error.what());
  }
}

Task<> FacebookService::Init() {
  // The wait ends with whichever finishes first. The SDK itself is asked afterwards, so a failure
  // and a timeout are handled alike.
  if (!socialLogin->IsInitialized()) co_await WhenAny(InitSdk(socialLogin), RealSeconds(initSeconds));
  isInitialized = socialLogin->IsInitialized();
  if (!AccessToken()) co_return;
  socialLogin->RefreshAccessToken();
  isLoggedIn = IsAccountLinked();
}

Task<> FacebookService::Login() {
  LogInfo("3rd party login: Facebook - started");
  const std::vector<std::string> permissions{"public_profile"};
  SocialLoginResult result;
  try {
    result = co_await InTimeAfterReturn(phone, socialLogin->LogIn(permissions), loginPatience);
  } catch (const NetworkError& error) {
    // The exception becomes an error result, so that the branch below reports both kinds of
    // failure.
    result.error = error.what();
  }
  if (!result.error.empty()) {
    CrashlyticsHelper::LogToCrashlytics("Login failed:" + result.error);
  } else if (result.isCancelled) {
    LogInfo("3rd party login: Facebook - cancelled");
    co_await ShowToast(sceneControllerService, LocaKeys::PopupToast_Cancelled);
  } else {
    LogInfo("3rd party login: Facebook - success");
    isLoggedIn = true;
  }
}

void FacebookService::LogOut() {
  socialLogin->LogOut();
  isLoggedIn = false;
}

std::string FacebookService::ProviderId() const { return socialLogin->ProviderId(); }

std::optional<std::string> FacebookService::AccessToken() const { return socialLogin->AccessToken(); }

}  // namespace Vexo::Pimlo
