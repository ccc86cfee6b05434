/*
 * Plays the map screen as a simulated player and checks its overlay: what a popup hides, which
 * badges appear, when a countdown disappears and when the crafting state moves on. The tests start
 * in a location and let the map arrive before they act, then let time pass between an action and
 * its check. The last test reads the saved game rather than the screen.
 */
#include "app/notifications/notification_service.h"
#include "map/diorama/key_sight_game_view.h"
#include "map/screen/map_scene_controller.h"
#include "map/screen/navigation_button_view.h"
#include "tests/map/map_test.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {
namespace {

class MapUiTest : public MapTest {
 protected:
  const Element zoomInView = "ZoomInUIView/Root/SafeZone/Close";

  void TapLandmark(const std::string& name) {
    // Ids carry the location as a prefix. A name that matches no landmark taps nothing, and the
    // time passes all the same.
    for (const auto& landmark : Get<MapSceneController>().sceneRoot->keySights)
      if (landmark->Id() == zandrel + "_" + name) game->player.Tap(*landmark);
    game->Run(2);
  }
};

TEST_F(MapUiTest, ZoomsInOnUnlockedLandmarksAndEachStateMakesWayForAPopup) {
  StartInZandrel(1);
  Arrive();
  // A failed ASSERT_TRUE leaves only this lambda, so the rest of the calling test still runs.
  const auto expectToMakeWay = [&](const Element& part) {
    ASSERT_TRUE(game->player.CanTap(part));
    const Task<> notice = game->Load<PopupMessageSceneController>()->ShowAndAwait("General_Button_Yes", "");
    game->Run(1);
    EXPECT_FALSE(game->player.Sees(part));
    game->player.Tap(Words("General_Button_Ok"));
    game->Run(2);
    EXPECT_TRUE(game->player.CanTap(part));
  };
  TapLandmark("bridge");
  expectToMakeWay(ButtonOf("Level2"));
  expectToMakeWay("Tickets/ShopButton");

  TapLandmark("fountain");
  expectToMakeWay(zoomInView);
  EXPECT_FALSE(game->player.Sees(ButtonOf("Level2")));
  game->player.PressBack();
  game->Run(2);
  EXPECT_FALSE(game->player.Sees(zoomInView));
  EXPECT_TRUE(game->player.CanTap(ButtonOf("Level2")));
}

TEST_F(MapUiTest, OnlyOpenFeaturesShowTheirBadgesAndSupportShowsUnreadMessages) {
  // MapOverview asks for 9, which this start doesn't reach, so its count must stay hidden. The
  // numbers 41, 42 and 43 differ so that each one seen points to a single source.
  config.unlocking.feature = ReadJson<OrderedMap<std::string, int>>(R"({"MapOverview": 9})");
  StartInZandrel(1);
  game->app.services.supportDesk.SetUnreadCount(41);
  Get<NotificationService>().TriggerNotification(NotificationType::MapOverview, 42);
  Arrive();
  Get<NotificationService>().TriggerNotification(NotificationType::Pursuits, 43);
  game->Run(1);
  EXPECT_TRUE(game->player.Sees(Words("41")));
  EXPECT_FALSE(game->player.Sees(Words("42")));
  EXPECT_TRUE(game->player.Sees(Words("43")));
}

TEST_F(MapUiTest, ACountdownHidesItselfWhenTheTimeIsUp) {
  StartInZandrel(1);
  Arrive();
  MapTimerView& timer = *Ui().sceneRoot->mapUiView->offerTimer;
  // 125.5 minutes are 2 hours, 5 minutes and 30 seconds; the text drops the seconds. Moving on by
  // 126 minutes passes the end by half a minute.
  timer.Init(game->app.clock.UtcNow() + Span::Minutes(125.5), "no such product");
  EXPECT_TRUE(game->player.Sees(Words("2h 5min")));
  EXPECT_FALSE(game->player.Sees("Timer/Seal"));
  game->app.MoveClock(Span::Minutes(126));
  game->Run(0.1);
  EXPECT_FALSE(game->player.Sees(timer));
}

TEST_F(MapUiTest, TheWorkshopsDayEndsOnlyWhileNoPopupIsOpen) {
  StartInZandrel(1);
  Arrive();
  const auto periodAfterADay = [&] {
    // Two days pass at least one end of a day, whatever the hour was at the start.
    game->app.MoveClock(Span::Days(2));
    game->Run(11);
    return WriteJson(StoredGame().crafting);
  };
  const std::string first = periodAfterADay(), second = periodAfterADay();
  EXPECT_NE(second, first);
  const Task<> notice = game->Load<PopupMessageSceneController>()->ShowAndAwait("General_Button_Yes", "");
  // The popup holds the change back. Once it is closed, a second is enough for the change to come,
  // without moving the clock again.
  EXPECT_EQ(periodAfterADay(), second);
  game->player.Tap(Words("General_Button_Ok"));
  game->Run(1);
  EXPECT_NE(WriteJson(StoredGame().crafting), second);
}

}  // namespace
}  // namespace Vexo::Pimlo
