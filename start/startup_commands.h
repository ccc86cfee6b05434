#pragma once

#include "platform/scene/handle.h"
#include "start/startup_step.h"

namespace Vexo::Pimlo {

class InitialResources;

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

// Starts the services that know the player.
class InitStateServicesCommandAsync final : public StartupStep<CommandAsync> {
  Platform::Task<> ExecuteInternal() override;
};

}  // namespace Vexo::Pimlo
