#pragma once

#include "platform/scene/handle.h"
#include "start/startup_step.h"

namespace Vexo::Pimlo {

// These commands are the steps of the start-up. Bootstrap runs them in the order in which they stand here.

class InitialResources;
struct GameState;

class InitLifeCycleServiceCommand final : public StartupStep<Command> {
  void ExecuteInternal() override;
};

class InitGlobalErrorHandlerCommand final : public StartupStep<Command> {
  void ExecuteInternal() override;
};

// Starts the services that all others need: connectivity, segmentation, configuration and remote content.
class InitBaseServicesCommand final : public StartupStep<CommandAsync> {
  Task<> ExecuteInternal() override;
};

// Starts the services that every screen relies on.
class InitServicesCommandAsync final : public StartupStep<CommandAsync> {
 public:
  InitServicesCommandAsync& Init(Handle<InitialResources> resources) {
    initialResources = std::move(resources);
    return *this;
  }

 private:
  Task<> ExecuteInternal() override;

  Handle<InitialResources> initialResources;
};

// This step is the place to ask for permission to track the player. Our platforms do not require that, so it
// is empty.
class AppTrackingTransparencyCommand final : public Command {
  void ExecuteInternal() override {}
};

// Loads the saved game and hands its records to their services. The result is true when another saved game
// has replaced it, so that the application must restart.
class InitStateServicesCommandAsync final : public StartupStep<ResultCommandAsync<bool>> {
  Task<bool> ExecuteInternal() override;
  void HandOut(GameState& gameState);
};

// Starts the services that depend on the player's progress.
class InitStateDependentServicesCommandAsync final : public StartupStep<CommandAsync> {
  Task<> ExecuteInternal() override;
};

class StartSessionCommand final : public StartupStep<Command> {
  void ExecuteInternal() override;
};

// A hook for developers: open a screen here and return true, and it is shown instead of the game's first
// screen.
class DebugTryLoadCommandAsync {
 public:
  Task<bool> Execute() { co_return false; }
};

}  // namespace Vexo::Pimlo
