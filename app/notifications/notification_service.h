#pragma once

#include <map>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/base/enumeration.h"
#include "platform/scene/handle.h"

namespace Vexo::Pimlo {

// NotificationService connects the services that have something waiting for the player with the badges that
// show it.

ENUMERATION(NotificationType, Plain, None, Crafting, Shop, Support, SequenceAd, Pursuits, MapOverview);

// A badge on a button. A component implements this.
class INotificationDisplay {
 public:
  virtual ~INotificationDisplay() = default;
  // A count of 0 means that something waits which cannot be counted.
  virtual void Show(int count) = 0;
  virtual void Hide() = 0;
};

// The service remembers the last count of each type, so a badge that registers later shows it at once.
class NotificationService {
 public:
  using Display = Handle<INotificationDisplay>;

  // The registration ends by itself when the display is destroyed.
  void Register(NotificationType type, Display display);
  // The registration also ends with the lifetime.
  void Register(Lifetime& lifetime, NotificationType type, Display display);
  // This does not hide the display.
  void Deregister(NotificationType type, const Display& display);

  void TriggerNotification(NotificationType type, int count);
  // Does nothing before the first display of this type has registered.
  void HideNotification(NotificationType type);

 private:
  std::map<NotificationType, std::vector<Display>> displays;
  std::map<NotificationType, int> counts;
};

}  // namespace Vexo::Pimlo
