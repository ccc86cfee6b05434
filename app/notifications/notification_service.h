#pragma once

#include <map>
#include <vector>

#include "platform/base/enumeration.h"
#include "platform/scene/handle.h"

namespace Vexo::Pimlo {

ENUMERATION(NotificationType, Plain, None, Crafting, Shop, Support, SequenceAd, Pursuits, MapOverview);

// A badge on a button. It is implemented by a component.
class INotificationDisplay {
 public:
  virtual ~INotificationDisplay() = default;
  // A count of 0 means that something waits which can't be counted.
  virtual void Show(int count) = 0;
  virtual void Hide() = 0;
};

// Connects the services that know that something waits for the player with the badges that show it. It
// remembers the last count of each type, so a badge that registers later is right at once.
class NotificationService {
 public:
  using Display = Platform::Handle<INotificationDisplay>;

  // The registration ends by itself when the display is destroyed.
  void Register(NotificationType type, Display display);
  // The display stays as it is.
  void Deregister(NotificationType type, const Display& display);

  void TriggerNotification(NotificationType type, int count);
  // Does nothing before the first display of this type has registered.
  void HideNotification(NotificationType type);

 private:
  std::map<NotificationType, std::vector<Display>> displays;
  std::map<NotificationType, int> counts;
};

}  // namespace Vexo::Pimlo
