#pragma once

#include "app/core/command.h"

namespace Vexo::Pimlo {

class IGameStateService;

// While the application was in the background, the player may have played on another device. So the saved
// game is synchronised again when the player comes back to the open map.

// Synchronises behind the blocking overlay, and restarts if the cloud's game was taken. The command runs to
// its end even when the map is left meanwhile, since the restart must not be missed.
class SynchronizeOnMapCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(container, gameStateService); }

 private:
  Task<> ExecuteInternal() override;

  Container* container = nullptr;
  IGameStateService* gameStateService = nullptr;
};

// Waits for such returns, for as long as the visit to the map lasts. Payments, advertisements and logins take
// the focus too, and a restart would cut them off. So it also waits until the map is at rest.
Task<> SynchronizeAfterAbsences(Container* container);

}  // namespace Vexo::Pimlo
