#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

class GameSettings;
class IGameStateService;

// ResetGameStateCommandAsync lets the player start from the beginning. It deletes the device's settings and
// the saved game, also in the cloud, and then restarts.
class ResetGameStateCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(container, gameStateService, gameSettings); }

 private:
  Task<> ExecuteInternal() override;

  Container* container = nullptr;
  IGameStateService* gameStateService = nullptr;
  GameSettings* gameSettings = nullptr;
};

}  // namespace Vexo::Pimlo
