#pragma once

#include <string>

#include "platform/async/task.h"
#include "platform/base/time.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Clock;
class Notifications;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// An INotificationManager hands reminders to one kind of phone.

// A reminder, in the player's language.
struct LocalNotification {
  std::string title, body;
  Platform::DateTime time;  // in UTC

  // Describes the reminder for the log.
  std::string Text() const;
};

class INotificationManager {
 public:
  virtual ~INotificationManager() = default;
  virtual Platform::Task<> Init() = 0;
  // Returns the id with which the reminder can be cancelled.
  virtual std::string ScheduleNotification(const LocalNotification& notification) = 0;
  virtual void CancelNotification(const std::string& id) = 0;
  virtual void CancelAllNotifications() = 0;
};

class AndroidNotificationManager final : public INotificationManager {
 public:
  void Inject(Platform::Injector& i) { i(notifications); }
  Platform::Task<> Init() override;
  std::string ScheduleNotification(const LocalNotification& notification) override;
  void CancelNotification(const std::string& id) override;
  void CancelAllNotifications() override;

 private:
  Platform::Notifications* notifications = nullptr;
};

// This manager only writes to the log. It is for a platform without notifications.
class DummyNotificationManager final : public INotificationManager {
 public:
  void Inject(Platform::Injector& i) { i(clock); }
  Platform::Task<> Init() override;
  std::string ScheduleNotification(const LocalNotification& notification) override;
  void CancelNotification(const std::string& id) override;
  void CancelAllNotifications() override;

 private:
  Platform::Clock* clock = nullptr;
};

}  // namespace Vexo::Pimlo
