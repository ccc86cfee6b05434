#pragma once

#include "app/support/customer_support_service.h"
#include "platform/async/lifetime.h"
#include "platform/scene/handle.h"

namespace Vexo::Pimlo {

class NotificationDisplay;
class NotificationService;

// SupportBadge lets a badge show how many messages of the help desk are unread, for as long as it lives.
class SupportBadge final : public ICustomerSupportNotificationListener {
 public:
  void Inject(Injector& i) { i(customerSupportService, notificationService); }
  void Init(NotificationDisplay& badge);

 private:
  void OnCustomerSupportNotification(int count) override;

  ICustomerSupportService* customerSupportService = nullptr;
  NotificationService* notificationService = nullptr;

  Handle<NotificationDisplay> display;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
