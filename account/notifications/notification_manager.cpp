/*
 * Passes reminders to the phone's notifications, or only logs them in the dummy manager. The
 * Android manager turns the platform's numeric ids into strings and back. Its Init registers the
 * channel that every scheduled reminder names, so it must run before the first one is scheduled.
 */
#include "account/notifications/notification_manager.h"

#include <fmt/format.h>

#include "platform/async/run.h"
#include "platform/services/notifications.h"

namespace Vexo::Pimlo {

static constexpr const char* channelId = "main";

std::string LocalNotification::Text() const {
  return fmt::format("{} {} for time:{}", title, body, ToLocal(time).Text());
}

Task<> AndroidNotificationManager::Init() {
  notifications->RegisterChannel({channelId, "Default Channel", "Game notifications"});
  // This is no coroutine: the channel is registered during the call itself, and only the returned
  // task waits for a frame.
  return NextFrame();
}

std::string AndroidNotificationManager::ScheduleNotification(const LocalNotification& notification) {
  // The reminder's UTC time is handed over as local time, so 10:00 UTC becomes 12:00 for a player
  // two hours ahead.
  return std::to_string(notifications->Schedule({.channel = channelId,
                                                 .title = notification.title,
                                                 .text = notification.body,
                                                 .smallIcon = "icon_0",
                                                 .fireTime = ToLocal(notification.time)}));
}

void AndroidNotificationManager::CancelNotification(const std::string& id) {
  // Pass only ids that ScheduleNotification has returned, such as "17". `std::stoi` throws on text
  // that does not start with a number.
  notifications->Cancel(std::stoi(id));
}

void AndroidNotificationManager::CancelAllNotifications() { notifications->CancelAll(); }

Task<> DummyNotificationManager::Init() {
  LogInfo("Initialized dummy notification service");
  co_return;
}

std::string DummyNotificationManager::ScheduleNotification(const LocalNotification& notification) {
  LogInfo("Scheduled notification: " + notification.Text());
  // The current time serves as the id. It need not be a number, since cancelling here only logs
  // it.
  return clock->UtcNow().Text();
}

void DummyNotificationManager::CancelNotification(const std::string& id) {
  LogInfo("Canceled notification: " + id);
}

void DummyNotificationManager::CancelAllNotifications() { LogInfo("Cancel all notifications called"); }

}  // namespace Vexo::Pimlo
