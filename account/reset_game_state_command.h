#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

class GameSettings;
class IGameStateService;

// Lets the player begin anew: deletes the saved game on the device and in the cloud, and the device's
// settings, and then restarts.
class ResetGameStateCommandAsync final : public CommandAsync {
 public:
  void Inject(Platform::Injector& i) override { i(container, gameStateService, gameSettings); }

 private:
  Platform::Task<> ExecuteInternal() override;

  Platform::Container* container = nullptr;
  IGameStateService* gameStateService = nullptr;
  GameSettings* gameSettings = nullptr;
};

}  // namespace Vexo::Pimlo
