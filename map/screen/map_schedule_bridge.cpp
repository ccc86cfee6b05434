#include "map/screen/map_schedule_bridge.h"

#include "state/crafting/crafting_state_service.h"

namespace Vexo::Pimlo {

void MapScheduleBridge::Start() {
  Stop();
  Update();
  lifeCycleService->Schedule(running, interval10Seconds, *this);
}

void MapScheduleBridge::Update() {
  // PENDING(shop): LoginBonusStateService's Update.
  craftingStateService->Update();
  // PENDING(shop): MapShopNotificationController's Update.
}

}  // namespace Vexo::Pimlo
