#pragma once

#include "app/core/command.h"
#include "platform/content/forward.h"
#include "platform/device/forward.h"

namespace Vexo::Pimlo {

// Three steps of the start-up: signing in, checking the format of the bundles, and asking for an update.

class AppInfo;
class GameSettings;
class IAuthenticationService;
class IConfigService;
class SceneControllerService;
class TransitionScreenController;

// Signs the player in. After three seconds the start-up continues, and the sign-in goes on in the background.
// This command never fails.
class TryAuthenticateUserCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(authenticationService, transitionScreenController); }

 protected:
  Task<> ExecuteInternal() override;

 private:
  Task<> Authenticate();

  IAuthenticationService* authenticationService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;
};

// Deletes all downloaded bundles when the configuration needs a newer bundle format.
class CheckAssetBundleCompabilityCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(configService, gameSettings, bundleCache); }

 protected:
  void ExecuteInternal() override;

 private:
  IConfigService* configService = nullptr;
  GameSettings* gameSettings = nullptr;
  BundleCache* bundleCache = nullptr;
};

// Offers an update when a newer version of the game is recommended. If the update is required, the player
// cannot go on.
class CheckForForceUpdateCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(appInfo, configService, sceneControllerService, phone); }

 protected:
  Task<> ExecuteInternal() override;

 private:
  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  Phone* phone = nullptr;
};

}  // namespace Vexo::Pimlo
