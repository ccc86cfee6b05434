#pragma once

#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class AppleConnectService;
class FacebookService;
class IConnectivityService;
class SceneControllerService;
class SocialPanelView;

// The toggles that link the player's account. A toggle only shows whether its provider is logged in; a tap
// asks for the opposite.
class SocialPanelController {
 public:
  void Inject(Platform::Injector& i) {
    i(container, facebookService, appleConnectService, connectivityService, sceneControllerService);
  }
  void Init(SocialPanelView& panel);
  void AddListeners(Platform::Lifetime& listeners);

  // It comes after every attempt to log in.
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
  Platform::Handle<Platform::Object> appleAccount;  // that toggle together with its icon
};

}  // namespace Vexo::Pimlo
