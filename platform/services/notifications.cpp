/*
 * Keeps the scheduled notifications in memory and writes the list to the device when it changes,
 * so that the next start can load it and continue the numbering. Registered channels are not
 * stored, so they must be registered again after a start, before Schedule. Push messages are
 * events raised through the services' After, and Send does nothing until EnableTokenRegistration
 * has made a token.
 */
#include "platform/services/notifications.h"

#include "platform/base/random.h"

namespace Vexo {

static constexpr std::string_view scheduleFile = "notifications.json";
static constexpr std::size_t notificationsKept = 64;

void Notification::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Channel", channel);
  f("Title", title);
  f("Text", text);
  f("SmallIcon", smallIcon);
  f("FireTime", fireTime);
}

LocalNotifications::LocalNotifications(LocalServices& services) : services(services) {
  const auto known = TryReadRecord<std::vector<Notification>>(services.DeviceFile(scheduleFile));
  for (const Notification& kept : known) {
    scheduled.push_back(kept);
    // Kept ids 3 and 7 make the next one 8, so a new id does not repeat a kept one.
    lastId = std::max(lastId, kept.id);
  }
}

void LocalNotifications::RegisterChannel(const NotificationChannel& channel) {
  services.Note("Notifications.RegisterChannel " + channel.id);
  channels.insert(channel.id);
}

int LocalNotifications::Schedule(Notification notification) {
  notification.id = ++lastId;
  // An unregistered channel still uses up an id, but nothing is stored.
  if (channels.contains(notification.channel)) {
    AppendBounded(scheduled, std::move(notification), notificationsKept);
    Keep();
  }
  return lastId;
}

void LocalNotifications::Cancel(int id) {
  // An id that matches nothing leaves the file alone.
  if (std::erase_if(scheduled, [&](const Notification& notification) { return notification.id == id; }))
    Keep();
}

void LocalNotifications::CancelAll() {
  if (!std::exchange(scheduled, {}).empty()) Keep();
}

void LocalNotifications::Keep() const { TryWriteRecord(services.DeviceFile(scheduleFile), Scheduled()); }

void LocalPushMessages::EnableTokenRegistration() {
  services.Note("PushMessages.EnableTokenRegistration");
  // A repeated call announces the same token again.
  if (token.empty()) token = NewId().Text();
  services.After(0, [this] { tokenReceived.Raise(token); });
}

void LocalPushMessages::Send(std::string sender) {
  if (!token.empty()) services.After(0, [this, sender] { messageReceived.Raise(sender); });
}

}  // namespace Vexo
