#pragma once

#include <deque>
#include <set>
#include <string>

#include "platform/base/event.h"
#include "platform/services/local.h"

namespace Vexo {

// Notifications is the port for reminders that the game schedules, and PushMessages is the port for messages
// from the backend. Their embedded implementations follow them.

// A kind of notifications, which the player can silence in the phone's settings.
struct NotificationChannel {
  std::string id, name, description;
  int importance = 3;
};

struct Notification {
  std::string channel, title, text, smallIcon;
  DateTime fireTime;  // in local time
  int id = 0;         // given by Schedule
  void Fields(FieldVisitor& f);
};

// Notifications that the phone shows at a given time, also when the game is not running.
class Notifications {
 public:
  virtual ~Notifications() = default;

  virtual void RegisterChannel(const NotificationChannel& channel) = 0;
  // Returns the notification's id. A notification whose channel is not registered is never shown.
  virtual int Schedule(Notification notification) = 0;
  virtual void Cancel(int id) = 0;
  // Also removes the notifications that are already shown.
  virtual void CancelAll() = 0;
};

// Messages that the backend sends to this device.
class PushMessages {
 public:
  virtual ~PushMessages() = default;

  // No message arrives until this is called. The answer comes through `tokenReceived`.
  virtual void EnableTokenRegistration() = 0;

  Event<const std::string&> tokenReceived;
  Event<const std::string&> messageReceived;  // passes the sender
  void ForgetListeners() {
    tokenReceived.Clear();
    messageReceived.Clear();
  }
};

// Shows nothing. The device keeps what is scheduled in notifications.json.
class LocalNotifications final : public Notifications {
 public:
  explicit LocalNotifications(LocalServices& services);

  void RegisterChannel(const NotificationChannel& channel) override;
  int Schedule(Notification notification) override;
  void Cancel(int id) override;
  void CancelAll() override;

  // Tests read the notifications here, in the order in which they were scheduled.
  std::vector<Notification> Scheduled() const { return {scheduled.begin(), scheduled.end()}; }

 private:
  void Keep() const;

  LocalServices& services;
  std::set<std::string> channels;
  std::deque<Notification> scheduled;
  int lastId = 0;
};

class LocalPushMessages final : public PushMessages {
 public:
  explicit LocalPushMessages(LocalServices& services) : services(services) {}

  void EnableTokenRegistration() override;

  // For tests: the backend sends a message.
  void Send(std::string sender);

 private:
  LocalServices& services;
  std::string token;
};

}  // namespace Vexo
