#include "start/startup_checks.h"

#include <fmt/format.h>

#include "app/account/authentication_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/core/game_settings.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/content/bundles.h"
#include "platform/device/phone.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

Task<> TryAuthenticateUserCommandAsync::ExecuteInternal() {
  const Task<> signIn = Authenticate();
  Start(shared_from_this(), signIn);
  co_await WhenAny(signIn, RealSeconds(3));
}

Task<> TryAuthenticateUserCommandAsync::Authenticate() {
  try {
    co_await authenticationService->Authenticate();
    transitionScreenController->UpdateAppInfo();
  } catch (...) {
    const std::exception_ptr cause = CauseOf(std::current_exception());
    LogWarning("Couldn't authenticate: " + DescribeError(cause, false).message);
  }
}

void CheckAssetBundleCompabilityCommand::ExecuteInternal() {
  const int wanted = configService->GetConfig().content.assetBundleFormatVersion;
  int& present = gameSettings->Instance().assetBundleFormatVersion;
  if (present >= wanted) return;
  LogInfo(fmt::format("AssetBundleFormatVersion previous: {}, new: {}. Clear cache.", present, wanted));
  if (!bundleCache->Clear()) return;  // the next start tries again
  present = wanted;
  gameSettings->Save();
}

Task<> CheckForForceUpdateCommandAsync::ExecuteInternal() {
  const PlatformVersionConfig versions = configService->PlatformVersionConfig();
  const bool isForced = !appInfo->IsCompatible(versions);
  if (!isForced && versions.recommendedVersion <= appInfo->GetVersion()) co_return;

  auto* popup = co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
  std::vector<PopupMessageSceneController::Choice> choices;
  if (!isForced)
    choices.push_back({std::string(LocaKeys::General_Button_Continue), [popup] { popup->Close(); }});
  choices.push_back({std::string(LocaKeys::PopupMessage_Button_Update),
                     [phone = phone, page = versions.storeUrl] { phone->OpenUrl(page); }});
  co_await popup->ShowAndAwait(LocaKeys::PopupMessage_Title_Update, LocaKeys::PopupMessage_Body_ForceUpdate,
                               choices);
}

}  // namespace Vexo::Pimlo
