/*
 * Checks which local reminders are planned when the game loses the focus, and from which level on
 * push messages arrive. Focus(false) makes the game plan its reminders and Focus(true) makes it
 * withdraw them, so the tests compare the lists that this helper returns. Titles and times come
 * from the game's own reminders and from senders registered with the notification service. The
 * push messages are tested on the map's fixture instead, through the log.
 */
#include "account/notifications/local_notification_service.h"
#include "shop/sales/login_bonus_state_service.h"
#include "tests/account/settings_test.h"
#include "tests/map/map_test.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The game starts on 2 March at 12:00 local time, two hours ahead of UTC.
class Reminders : public SettingsTest {
 protected:
  // In this notation the sign is turned round: "-2" means that local time is two hours ahead of
  // UTC.
  Reminders() { setup.zone = "EET-2"; }

  // Gives "DAY HOUR:MINUTE TITLE" for each reminder that is scheduled afterwards.
  std::vector<std::string> Focus(bool hasFocus) {
    // The short run afterwards gives the game time to react before the list is read.
    game->app.device.phone.Focus(hasFocus);
    game->Run(0.1);
    std::vector<std::string> reminders;
    for (const Notification& each : Services().notifications.Scheduled()) {
      const CalendarTime time = each.fireTime.Calendar();
      reminders.push_back(fmt::format("{} {}:{:02} {}", time.day, time.hour, time.minute, each.title));
    }
    return reminders;
  }
};

TEST_F(Reminders, AskANewPlayerBackAtLocalNoon) {
  Start("phone");
  EXPECT_THAT(Focus(false),
              ElementsAre("3 12:00 Curtain up", "6 12:00 Your seat is free", "9 12:00 All quiet here"));
  EXPECT_THAT(Focus(true), IsEmpty());

  // Reminders left over from a process that has ended must be gone once the next one is up.
  Focus(false);
  Start("phone");
  EXPECT_THAT(Services().notifications.Scheduled(), IsEmpty());
}

TEST_F(Reminders, TellOfTheDailyGiftOnceTheShopIsOpen) {
  Start("phone", Traveller(0));
  auto* gifts = game->Get<LoginBonusStateService>();
  // The hour is taken from the service, because the gift's reminders follow the next offer and not
  // local noon.
  const std::string nextGift = std::to_string(ToLocal(gifts->GetNextLoginOfferTime()).Calendar().hour);
  std::vector<std::string> expected{"2 12:10 You left something", "3 " + nextGift + ":00 Your daily gift",
                                    "4 " + nextGift + ":00 Your daily gift", "6 12:00 Your seat is free",
                                    "9 12:00 All quiet here"};
  EXPECT_EQ(Focus(false), expected);

  Focus(true);
  gifts->ClaimLoginBonus(gifts->GetLoginBonus().value());
  // The reminder ten minutes after leaving goes away once today's gift is claimed. Those for the
  // following days stay.
  expected.erase(expected.begin());
  EXPECT_EQ(Focus(false), expected);
}

struct Sender final : INotificationSender {
  explicit Sender(std::string title) : title(std::move(title)) {}
  void AddNotifications(std::vector<LocalNotification>& notifications) override {
    // 6:30 UTC is 8:30 in the zone of these tests, which is the time expected below.
    notifications.push_back({title, "", DateTime::Of({2026, 3, 20, 6, 30, 0}, TimeKind::Utc)});
  }
  std::string title;
};

TEST_F(Reminders, ComeFromTheSendersThatAreStillThereAndCanBeCancelledSingly) {
  Start("phone");
  auto* service = game->Get<LocalNotificationService>();
  const auto gone = std::make_shared<Sender>("gone"), kept = std::make_shared<Sender>("kept");
  // The temporary pointer is the sender's sole owner, so the sender is gone when the next
  // reminders are collected. The service must report that and go on with the others.
  service->Register(std::make_shared<Sender>("destroyed"));
  service->Register(gone);
  service->Register(kept);
  service->Deregister(*gone);
  const std::vector<std::string> reminders = Focus(false);
  // Three reminders for a new player and the one from "kept". The deregistered sender adds none,
  // although it is still alive.
  ASSERT_EQ(reminders.size(), 4u);
  EXPECT_EQ(reminders.back(), "20 8:30 kept");
  EXPECT_THAT(Reports(), ElementsAre(testing::HasSubstr("Notification sender is null!")));

  // The service takes the id as text. The first reminder is cancelled, so the second one moves to
  // the front.
  service->CancelNotification(std::to_string(Services().notifications.Scheduled().front().id));
  EXPECT_EQ(Services().notifications.Scheduled().size(), 3u);
  EXPECT_EQ(Services().notifications.Scheduled().front().title, "Your seat is free");
}

TEST_F(Reminders, OfTheDummyManagerReachOnlyTheLog) {
  Start("phone");
  const auto manager = game->Get<Container>()->Create<DummyNotificationManager>();
  game->Await(manager->Init());
  // The id that scheduling returns is passed straight on to cancelling, which must accept it.
  manager->CancelNotification(manager->ScheduleNotification({"Title", "Body", setup.start}));
  EXPECT_THAT(Services().notifications.Scheduled(), IsEmpty());
  EXPECT_THAT(game->app.log.Lines(LogKind::Log),
              testing::Contains(testing::StartsWith("Scheduled notification: Title Body for time:")));
}

using PushMessagesTest = MapTest;

TEST_F(PushMessagesTest, AreReceivedFromTheConfiguredLevelOn) {
  config.globalConstants.pushNotificationsMinLevel = 3;
  // With a minimum of 3, one level won is too few and the message is not logged. After two wins,
  // level 3 is next and it is logged once.
  for (const int levelsWon : {1, 2}) {
    StartInZandrel(levelsWon);
    game->Await(BeginArrival());
    game->app.services.pushMessages.Send("theatre");
    game->Run(0.1);
    const std::vector<std::string> lines = game->app.log.Lines(LogKind::Log);
    EXPECT_EQ(std::ranges::count(lines, "Received a new message from: theatre"), levelsWon == 2 ? 1 : 0);
  }
}

}  // namespace
}  // namespace Vexo::Pimlo
