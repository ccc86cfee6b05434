#include "debug/commands/activate_debug_controller.h"

#include "app/config/app_info.h"
#include "app/life/reload_application_command.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "platform/async/run.h"
#include "platform/canvas/touches.h"
#include "platform/device/phone.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

bool ActivateDebugController::IsAllowed() const {
  const AppInfoObject& build = appInfo->Instance();
  return phone->facts.IsInEditor() ||
         (build.buildEnvironment == BuildEnvironment::Staging && !build.blockDebugInput);
}

void ActivateDebugController::Init() { lifeCycleService->Register(*this); }

void ActivateDebugController::OnUpdate(float) {
  if (isShowingPopup) return;
  const std::size_t fingers = touches->All().size();
  if (!isTouching && (fingers == 3 || phone->keys.WentDown(Key::D))) {
    isTouching = true;
    appInfo->SetDebugMode(!appInfo->IsDebugMode());
    AskForReload().Detach();
  }
  if (fingers == 0) isTouching = false;
}

Task<> ActivateDebugController::AskForReload() {
  isShowingPopup = true;
  const OnLeave answered([this] { isShowingPopup = false; });
  auto* popup = co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
  const PopupResult answer = co_await popup->ShowAndAwait(LocaKeys::PopupMessage_Title_Reload,
                                                          LocaKeys::PopupMessage_Body_DebugReload,
                                                          LocaKeys::General_Button_Yes, true);
  if (answer == PopupResult::Confirmed) container->Create<ReloadApplicationCommand>()->Execute();
}

}  // namespace Vexo::Pimlo
