/*
 * Gathers reminders from the registered senders when the game loses the focus, and hands them to
 * the notification manager. When the focus returns, all are cancelled, so each absence starts with
 * a newly computed set. Init prepares the manager, clears what is still scheduled, and only then
 * listens for focus changes and adds the built-in retention sender.
 */
#include "account/notifications/local_notification_service.h"

#include "app/core/time_service.h"
#include "app/error/crash_reporting.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/base/log.h"
#include "shop/sales/login_bonus_state_service.h"
#include "state/maps/unlocking_service.h"

namespace Vexo::Pimlo {

// Asks the player back: for the daily gift once the shop is open, and after some days of absence.
class RetentionNotificationSender final : public INotificationSender {
 public:
  void Inject(Injector& i) { i(unlockingService, localizationService, timeService, loginBonusStateService); }

  void AddNotifications(std::vector<LocalNotification>& notifications) override {
    using namespace LocaKeys;
    // The texts are looked up here, at scheduling time, so they are in the language set when the
    // player leaves.
    const auto add = [&](std::string_view titleKey, std::string_view bodyKey, DateTime time) {
      notifications.push_back(
          {localizationService->GetText(titleKey), localizationService->GetText(bodyKey), time});
    };
    if (unlockingService->IsFeatureUnlocked(FeatureConst::Shop)) {
      // Senders are asked when the focus is lost, so the ten minutes count from the moment the
      // player leaves.
      if (loginBonusStateService->IsLoginBonusWaiting())
        add(Notif_LoginBonusForgotten_Header, Notif_LoginBonusForgotten_Body,
            timeService->UtcNow() + Span::Minutes(10));
      const DateTime nextGift = loginBonusStateService->GetNextLoginOfferTime();
      add(Notif_LoginBonus_Header, Notif_LoginBonus_Body, nextGift);
      // The second reminder repeats the first a day later: a gift due on Monday at 09:00 is
      // announced then and on Tuesday at 09:00.
      add(Notif_LoginBonus_Header, Notif_LoginBonus_Body, nextGift + Span::Days(1));
    } else {
      // While the shop is locked, a plain reminder for the next day takes the place of the gift's.
      add(Notif_Retention_Day1_Header, Notif_Retention_Day1_Body, LocalNoonIn(1));
    }
    add(Notif_Retention_Day4_Header, Notif_Retention_Day4_Body, LocalNoonIn(4));
    add(Notif_Retention_Day7_Header, Notif_Retention_Day7_Body, LocalNoonIn(7));
  }

 private:
  static constexpr int dayOffsetHours = 12;

  DateTime LocalNoonIn(int days) const {
    // The sum is made in local time and converted last, because a LocalNotification holds UTC. On
    // 3 March, four days give noon on 7 March, which is 10:00 UTC for a player two hours ahead.
    return ToUtc(timeService->GetLocalToday() + Span::Days(days) + Span::Hours(dayOffsetHours));
  }

  UnlockingService* unlockingService = nullptr;
  LocalizationService* localizationService = nullptr;
  TimeService* timeService = nullptr;
  LoginBonusStateService* loginBonusStateService = nullptr;
};

Task<> LocalNotificationService::Init() {
  // The manager must be ready before CancelAll and before the registration for focus changes,
  // since both lead to calls on it without a null check.
  notificationManager = container->Create<AndroidNotificationManager>();
  co_await notificationManager->Init();
  CancelAll();
  lifeCycleService->Register(*this);
  // The member keeps this sender alive. The list holds only weak pointers, so a local variable
  // would let it expire when Init ends.
  retentionSender = container->Create<RetentionNotificationSender>();
  Register(retentionSender);
}

// Compares the addresses of senders that are still alive. Once the last shared pointer is gone,
// `lock()` gives null and matches nothing, so calling this from the sender's destructor would
// remove no entry.
void LocalNotificationService::Deregister(const INotificationSender& sender) {
  std::erase_if(registeredSenders,
                [&](const auto& registered) { return registered.lock().get() == &sender; });
}

void LocalNotificationService::ScheduleAll() {
  LogInfo("Scheduling local notifications");
  std::vector<LocalNotification> notifications;
  for (const std::weak_ptr<INotificationSender>& registered : registeredSenders) {
    // Locking keeps the sender alive during the call. An expired one is reported and skipped, and
    // the others still get their turn.
    if (const auto sender = registered.lock())
      sender->AddNotifications(notifications);
    else
      CrashlyticsHelper::LogToCrashlytics("Notification sender is null! Deregister it on destroy.");
  }
  for (const LocalNotification& notification : notifications) ScheduleNotification(notification);
}

void LocalNotificationService::ScheduleNotification(const LocalNotification& notification) {
  LogInfo("Scheduled notification: " + notification.Text());
  notificationManager->ScheduleNotification(notification);
}

void LocalNotificationService::CancelNotification(const std::string& id) {
  LogInfo("Canceled notification: " + id);
  notificationManager->CancelNotification(id);
}

void LocalNotificationService::CancelAll() {
  LogInfo("Canceled all notifications");
  notificationManager->CancelAllNotifications();
}

}  // namespace Vexo::Pimlo
