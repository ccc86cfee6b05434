#include "account/settings/social_panel.h"

#include "account/logins/apple_connect_service.h"
#include "account/logins/facebook_service.h"
#include "account/logins/login_commands.h"
#include "app/life/connectivity_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "platform/async/run.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

void SocialPanelController::Init(SocialPanelView& panel) {
  view = &panel;
  UpdateToggles();
}

void SocialPanelController::AddListeners(Lifetime& listeners) {
  view->facebook->changed.Add(
      listeners, [this](bool) { lifetime.Run(OnToggled(&SocialPanelController::ToggleFacebook)); });
  view->apple->changed.Add(listeners,
                           [this](bool) { lifetime.Run(OnToggled(&SocialPanelController::ToggleApple)); });
}

void SocialPanelController::UpdateToggles() {
  view->appleAccount->SetActive(appleConnectService->IsInitialized());
  view->facebook->SetOnSilently(facebookService->IsLoggedIn());
  view->apple->SetOnSilently(appleConnectService->IsLoggedIn());
}

Task<> SocialPanelController::OnToggled(Action action) {
  if (std::exchange(isBusy, true)) co_return;
  const OnLeave done([this] { isBusy = false; });
  const Task<> work = connectivityService->IsOnline() ? (this->*action)() : ShowOfflineNotice();
  co_await work;
  UpdateToggles();
}

Task<> SocialPanelController::ToggleFacebook() {
  if (facebookService->IsLoggedIn()) co_return facebookService->LogOut();
  co_await container->Create<FacebookLoginCommand>()->Execute();
  userIdChanged.Raise();
}

Task<> SocialPanelController::ToggleApple() {
  if (appleConnectService->IsLoggedIn())
    co_return co_await container->Create<AppleUnlinkCommandAsync>()->Execute();
  co_await container->Create<AppleLoginCommand>()->Execute();
  userIdChanged.Raise();
}

Task<> SocialPanelController::ShowOfflineNotice() {
  return ShowMessage(sceneControllerService, LocaKeys::PopupMessage_Title_Notice,
                     LocaKeys::PopupMessage_Body_Offline);
}

void SocialPanelView::Fields(FieldVisitor& f) { f.Each(NAMED(facebook, apple, appleAccount)); }

}  // namespace Vexo::Pimlo
