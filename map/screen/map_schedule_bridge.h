#pragma once

#include "app/life/life_cycle_service.h"

namespace Vexo::Pimlo {

class CraftingStateService;

// Keeps what depends on the time up to date while the player looks at the map: the daily bonus, the recipes
// and their badges.
class MapScheduleBridge final : public IScheduleReceiver {
 public:
  void Inject(Platform::Injector& i) { i(lifeCycleService, craftingStateService); }

  // Updates at once, and then every ten seconds.
  void Start();
  void Stop() { running.End(); }

 private:
  void Update() override;

  LifeCycleService* lifeCycleService = nullptr;
  CraftingStateService* craftingStateService = nullptr;
  Platform::Lifetime running;
};

}  // namespace Vexo::Pimlo
