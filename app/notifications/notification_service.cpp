#include "app/notifications/notification_service.h"

namespace Vexo::Pimlo {

void NotificationService::Register(NotificationType type, Display display) {
  std::erase_if(displays[type], [](const Display& other) { return other.IsGone(); });
  displays[type].push_back(display);
  if (const auto count = counts.find(type); count != counts.end())
    display->Show(count->second);
  else
    display->Hide();
}

void NotificationService::Register(Lifetime& lifetime, NotificationType type, Display display) {
  Register(type, display);
  lifetime.OnEnd([this, type, display] { Deregister(type, display); });
}

void NotificationService::Deregister(NotificationType type, const Display& display) {
  if (displays.contains(type)) std::erase(displays[type], display);
}

void NotificationService::TriggerNotification(NotificationType type, int count) {
  counts[type] = count;
  if (!displays.contains(type)) return;
  for (const Display& display : displays[type])
    if (display) display->Show(count);
}

void NotificationService::HideNotification(NotificationType type) {
  if (!displays.contains(type)) return;
  counts.erase(type);
  for (const Display& display : displays[type])
    if (display) display->Hide();
}

}  // namespace Vexo::Pimlo
