#pragma once

#include <string>

#include "platform/async/task.h"
#include "platform/base/time.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"

namespace Vexo::Pimlo {

// An INotificationManager hands reminders to one kind of phone.

// A reminder, in the player's language.
struct LocalNotification {
  std::string title, body;
  DateTime time;  // in UTC

  // Describes the reminder for the log.
  std::string Text() const;
};

class INotificationManager {
 public:
  virtual ~INotificationManager() = default;
  virtual Task<> Init() = 0;
  // Returns the id with which the reminder can be cancelled.
  virtual std::string ScheduleNotification(const LocalNotification& notification) = 0;
  virtual void CancelNotification(const std::string& id) = 0;
  virtual void CancelAllNotifications() = 0;
};

class AndroidNotificationManager final : public INotificationManager {
 public:
  void Inject(Injector& i) { i(notifications); }
  Task<> Init() override;
  std::string ScheduleNotification(const LocalNotification& notification) override;
  void CancelNotification(const std::string& id) override;
  void CancelAllNotifications() override;

 private:
  Notifications* notifications = nullptr;
};

// This manager only writes to the log. It is for a platform without notifications.
class DummyNotificationManager final : public INotificationManager {
 public:
  void Inject(Injector& i) { i(clock); }
  Task<> Init() override;
  std::string ScheduleNotification(const LocalNotification& notification) override;
  void CancelNotification(const std::string& id) override;
  void CancelAllNotifications() override;

 private:
  Clock* clock = nullptr;
};

}  // namespace Vexo::Pimlo
