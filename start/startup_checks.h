#pragma once

#include "app/core/command.h"

namespace Vexo::Platform {
class BundleCache;
class Phone;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class AppInfo;
class GameSettings;
class IAuthenticationService;
class IConfigService;
class SceneControllerService;
class TransitionScreenController;

// Signs the player in, but holds nobody up for long: after three seconds the start goes on, and the sign-in
// beside it. Never fails.
class TryAuthenticateUserCommandAsync final : public CommandAsync {
 public:
  void Inject(Platform::Injector& i) override { i(authenticationService, transitionScreenController); }

 protected:
  Platform::Task<> ExecuteInternal() override;

 private:
  Platform::Task<> Authenticate();

  IAuthenticationService* authenticationService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;
};

// Deletes all downloaded bundles when the configuration goes with a newer format of them.
class CheckAssetBundleCompabilityCommand final : public Command {
 public:
  void Inject(Platform::Injector& i) override { i(configService, gameSettings, bundleCache); }

 protected:
  void ExecuteInternal() override;

 private:
  IConfigService* configService = nullptr;
  GameSettings* gameSettings = nullptr;
  Platform::BundleCache* bundleCache = nullptr;
};

// Offers a newer version of the game to those who could do with one. Who can't do without stays here.
class CheckForForceUpdateCommandAsync final : public CommandAsync {
 public:
  void Inject(Platform::Injector& i) override { i(appInfo, configService, sceneControllerService, phone); }

 protected:
  Platform::Task<> ExecuteInternal() override;

 private:
  AppInfo* appInfo = nullptr;
  IConfigService* configService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  Platform::Phone* phone = nullptr;
};

}  // namespace Vexo::Pimlo
