#pragma once

#include "app/life/life_cycle_service.h"

namespace Vexo::Pimlo {

class CraftingStateService;
class LoginBonusStateService;

// MapScheduleBridge updates what depends on the time while the player looks at the map: the daily gift, the
// recipes and their badges.
class MapScheduleBridge final : public IScheduleReceiver {
 public:
  void Inject(Injector& i) { i(container, lifeCycleService, craftingStateService, loginBonusStateService); }

  // Updates at once, and then every ten seconds.
  void Start();
  void Stop() { running.End(); }

 private:
  void Update() override;

  Container* container = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  CraftingStateService* craftingStateService = nullptr;
  LoginBonusStateService* loginBonusStateService = nullptr;
  Lifetime running;
};

}  // namespace Vexo::Pimlo
