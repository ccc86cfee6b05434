#include "account/support_badge.h"

#include "ui/widgets/notification_display.h"

namespace Vexo::Pimlo {

// The order matters: registering hides the badge, and adding the listener shows the count.
void SupportBadge::Init(NotificationDisplay& badge) {
  display = &badge;
  notificationService->Register(lifetime, NotificationType::Support, &badge);
  customerSupportService->AddNotificationListener(*this);
  lifetime.OnEnd([this] { customerSupportService->RemoveNotificationListener(*this); });
}

void SupportBadge::OnCustomerSupportNotification(int count) {
  if (count > 0)
    display->Show(count);
  else
    display->Hide();
}

}  // namespace Vexo::Pimlo
