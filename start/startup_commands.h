#pragma once

#include "app/core/command.h"
#include "platform/scene/handle.h"

namespace Vexo::Pimlo {

class InitialResources;

class InitLifeCycleServiceCommand final : public Command {
 public:
  void Inject(Platform::Injector& i) override { i(container); }

 protected:
  void ExecuteInternal() override;

 private:
  Platform::Container* container = nullptr;
};

class InitGlobalErrorHandlerCommand final : public Command {
 public:
  void Inject(Platform::Injector& i) override { i(container); }

 protected:
  void ExecuteInternal() override;

 private:
  Platform::Container* container = nullptr;
};

// What all others ask: are we online, who is the player to us, which configuration holds.
class InitBaseServicesCommand final : public CommandAsync {
 public:
  void Inject(Platform::Injector& i) override { i(container); }

 protected:
  Platform::Task<> ExecuteInternal() override;

 private:
  Platform::Container* container = nullptr;
};

// Starts the services that every screen relies on.
class InitServicesCommandAsync final : public CommandAsync {
 public:
  void Inject(Platform::Injector& i) override { i(container); }
  InitServicesCommandAsync& Init(Platform::Handle<InitialResources> resources) {
    initialResources = std::move(resources);
    return *this;
  }

 protected:
  Platform::Task<> ExecuteInternal() override;

 private:
  Platform::Container* container = nullptr;
  Platform::Handle<InitialResources> initialResources;
};

// Starts the services that know the player.
class InitStateServicesCommandAsync final : public CommandAsync {
 public:
  void Inject(Platform::Injector& i) override { i(container); }

 protected:
  Platform::Task<> ExecuteInternal() override;

 private:
  Platform::Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
