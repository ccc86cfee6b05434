/*
 * Runs one shared update at the start and then on a schedule bound to the running lifetime.
 */
#include "map/screen/map_schedule_bridge.h"

#include "shop/sales/login_bonus_state_service.h"
#include "shop/sales/map_shop_notification_controller.h"
#include "state/crafting/crafting_state_service.h"

namespace Vexo::Pimlo {

void MapScheduleBridge::Start() {
  // Ends an earlier schedule, so that a repeated Start does not leave two running.
  Stop();
  Update();
  lifeCycleService->Schedule(running, interval10Seconds, *this);
}

void MapScheduleBridge::Update() {
  loginBonusStateService->Update();
  craftingStateService->Update();
  container->Create<MapShopNotificationController>()->Update();
}

}  // namespace Vexo::Pimlo
