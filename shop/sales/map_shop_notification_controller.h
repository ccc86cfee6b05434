#pragma once

#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class LoginBonusStateService;
class NotificationService;
class ShopStateService;

// MapShopNotificationController shows the badge on the map's shop button while a gift or an offer waits. The
// badge counts the offers.
class MapShopNotificationController {
 public:
  void Inject(Injector& i) { i(shopStateService, loginBonusStateService, notificationService); }
  void Update();

 private:
  ShopStateService* shopStateService = nullptr;
  LoginBonusStateService* loginBonusStateService = nullptr;
  NotificationService* notificationService = nullptr;
};

}  // namespace Vexo::Pimlo
