#include "shop/sales/map_shop_notification_controller.h"

#include "app/notifications/notification_service.h"
#include "shop/sales/login_bonus_state_service.h"
#include "shop/sales/shop_state_service.h"

namespace Vexo::Pimlo {

void MapShopNotificationController::Update() {
  const std::size_t offers = shopStateService->GetAvailableOffers().size();
  if (offers == 0 && !loginBonusStateService->IsLoginBonusWaiting())
    return notificationService->HideNotification(NotificationType::Shop);
  const std::size_t unitOffers = shopStateService->GetAvailableProducts(ShopCategory::UnitOffer, true).size();
  notificationService->TriggerNotification(NotificationType::Shop, static_cast<int>(offers + unitOffers));
}

}  // namespace Vexo::Pimlo
