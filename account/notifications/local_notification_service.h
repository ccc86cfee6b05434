#pragma once

#include <memory>
#include <vector>

#include "account/notifications/notification_manager.h"
#include "app/life/life_cycle_service.h"

namespace Vexo::Pimlo {

// LocalNotificationService lets the phone show reminders while the player is away.

// Implement this, and register it with the service, to add reminders.
class INotificationSender {
 public:
  virtual ~INotificationSender() = default;
  virtual void AddNotifications(std::vector<LocalNotification>& notifications) = 0;
};

// The reminders are scheduled whenever the game loses the focus, and cancelled when it has it again.
class LocalNotificationService final : public IApplicationFocusHandler {
 public:
  void Inject(Injector& i) { i(container, lifeCycleService); }
  // This takes a frame, and nobody needs to wait for it.
  Task<> Init();

  // The service does not keep the sender alive. Deregister it before it is destroyed.
  void Register(const std::shared_ptr<INotificationSender>& sender) { registeredSenders.push_back(sender); }
  void Deregister(const INotificationSender& sender);

  void ScheduleNotification(const LocalNotification& notification);
  void CancelNotification(const std::string& id);
  void CancelAll();

 private:
  void OnFocusChanged(bool hasFocus) override { hasFocus ? CancelAll() : ScheduleAll(); }
  void ScheduleAll();

  Container* container = nullptr;
  LifeCycleService* lifeCycleService = nullptr;

  std::shared_ptr<INotificationManager> notificationManager;
  std::shared_ptr<INotificationSender> retentionSender;
  std::vector<std::weak_ptr<INotificationSender>> registeredSenders;
};

}  // namespace Vexo::Pimlo
