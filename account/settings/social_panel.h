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
  void Inject(Injector& i) {
    i(container, facebookService, appleConnectService, connectivityService, sceneControllerService);
  }
  void Init(SocialPanelView& panel);
  void AddListeners(Lifetime& listeners);

  // Is raised after every attempt to log in.
  Event<> userIdChanged;

 private:
  using Action = Task<> (SocialPanelController::*)();

  Task<> OnToggled(Action action);
  Task<> ToggleFacebook();
  Task<> ToggleApple();
  Task<> ShowOfflineNotice();
  void UpdateToggles();

  Container* container = nullptr;
  FacebookService* facebookService = nullptr;
  AppleConnectService* appleConnectService = nullptr;
  IConnectivityService* connectivityService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;

  Handle<SocialPanelView> view;
  bool isBusy = false;
  Lifetime lifetime;
};

class SocialPanelView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ClickToggle> facebook, apple;
  Handle<Object> appleAccount;  // the toggle `apple` together with its icon
};

}  // namespace Vexo::Pimlo
