#pragma once

#include "platform/scene/handle.h"
#include "start/startup_step.h"

namespace Vexo::Pimlo {

class InitialResources;
struct GameState;

class InitLifeCycleServiceCommand final : public StartupStep<Command> {
  void ExecuteInternal() override;
};

class InitGlobalErrorHandlerCommand final : public StartupStep<Command> {
  void ExecuteInternal() override;
};

// What all others ask: are we online, who is the player to us, which configuration holds.
class InitBaseServicesCommand final : public StartupStep<CommandAsync> {
  Platform::Task<> ExecuteInternal() override;
};

// Starts the services that every screen relies on.
class InitServicesCommandAsync final : public StartupStep<CommandAsync> {
 public:
  InitServicesCommandAsync& Init(Platform::Handle<InitialResources> resources) {
    initialResources = std::move(resources);
    return *this;
  }

 private:
  Platform::Task<> ExecuteInternal() override;

  Platform::Handle<InitialResources> initialResources;
};

// Where phones ask whether the player may be tracked, the question belongs here. Ours don't.
class AppTrackingTransparencyCommand final : public Command {
  void ExecuteInternal() override {}
};

// Loads the saved game and hands its records to their services. True when another game has taken its place,
// and the application must restart.
class InitStateServicesCommandAsync final : public StartupStep<ResultCommandAsync<bool>> {
  Platform::Task<bool> ExecuteInternal() override;
  void HandOut(GameState& gameState);
};

// Starts the services that ask how far the player has come.
class InitStateDependentServicesCommandAsync final : public StartupStep<CommandAsync> {
  Platform::Task<> ExecuteInternal() override;
};

class StartSessionCommand final : public StartupStep<Command> {
  void ExecuteInternal() override;
};

// Whoever works on a screen can open it here and answer true: it then takes the place of the game's first.
class DebugTryLoadCommandAsync {
 public:
  Platform::Task<bool> Execute() { co_return false; }
};

}  // namespace Vexo::Pimlo
