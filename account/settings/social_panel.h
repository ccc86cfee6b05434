#pragma once

#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class AppleConnectService;
class FacebookService;
class IConnectivityService;
class SceneControllerService;
class SocialPanelView;

// SocialPanelController runs the toggles that link the player's account. A toggle shows whether its provider
// is logged in, and a tap logs in or out.
class SocialPanelController {
 public:
  void Inject(Platform::Injector& i) {
    i(container, facebookService, appleConnectService, connectivityService, sceneControllerService);
  }
  void Init(SocialPanelView& panel);
  void AddListeners(Platform::Lifetime& listeners);

  // Is raised after every attempt to log in.
  Platform::Event<> userIdChanged;

 private:
  using Action = Platform::Task<> (SocialPanelController::*)();

  Platform::Task<> OnToggled(Action action);
  Platform::Task<> ToggleFacebook();
  Platform::Task<> ToggleApple();
  Platform::Task<> ShowOfflineNotice();
  void UpdateToggles();

  Platform::Container* container = nullptr;
  FacebookService* facebookService = nullptr;
  AppleConnectService* appleConnectService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;

  Platform::Handle<SocialPanelView> view;
  bool isBusy = false;
  Platform::Lifetime lifetime;
};

class SocialPanelView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<ClickToggle> facebook, apple;
  Platform::Handle<Platform::Object> appleAccount;  // the toggle `apple` together with its icon
};

}  // namespace Vexo::Pimlo
