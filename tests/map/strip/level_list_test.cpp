/*
 * Checks the strip of level buttons, first the bare rules that choose a button and then the strip
 * on the running map. The fixture's tests swipe, press and tap through a simulated player, wait
 * until the strip has settled, and compare the focused button's name, size and place. Whether a
 * level was opened is read from the log, by counting the command that loads its popup. Other tests
 * block the strip, travel to neighbouring locations and pass locked buttons in debug mode.
 */
#include "app/config/app_info.h"
#include "map/strip/strip_rules.h"
#include "platform/canvas/touches.h"
#include "tests/map/map_test.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {
namespace {

// Places count in buttons, here from 0 to 4. A half goes to the even index, so 1.5 and 2.5 are
// both closest to 2. A positive velocity leads to the lower index and a negative one to the
// higher: 2.1 at -200 goes on to 3 although 2 is closer. Places beyond the ends, such as -0.8 and
// 5.7, are held to 0 and 4.
TEST(StripRules, ChooseTheButtonToRestOn) {
  const struct {
    float place, velocity;
    int closest, inDirection;
  } cases[] = {
      {1.5f, 200, 2, 1}, {2.5f, -200, 2, 3}, {2.1f, -200, 2, 3}, {2.9f, 200, 3, 2},
      {0.001f, 0, 0, 0}, {-0.8f, 200, 0, 0}, {5.7f, -200, 4, 4},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(FindClosestLevelButtonIndex(each.place, 5), each.closest) << each.place;
    EXPECT_EQ(FindClosestLevelButtonInDirection(each.place, each.velocity, 5), each.inDirection)
        << each.place;
  }
}

class LevelListTest : public MapTest {
 protected:
  // Serves both as the point where the finger goes down and as the place where the focused button
  // must rest.
  static constexpr Vec2 middle{540, 340};

  // The focused button is in the middle, and it alone is large.
  void ExpectRestOn(const std::string& name) {
    // Leaves time for coasting and settling to end before anything is measured.
    game->Run(3);
    EXPECT_EQ(Focused(), name);
    for (const auto* button : Ui().sceneRoot->Owner().AllBelow<LevelListButtonView>()) {
      const bool isIt = button->Owner().Name() == name;
      EXPECT_NEAR(button->Growth(), isIt ? 0.6f : 0, 1e-4) << button->Owner().Name() << " beside " << name;
      if (!isIt) continue;
      EXPECT_NEAR(button->Owner().WorldPosition().x, middle.x, 0.2) << name;
      EXPECT_NEAR(button->Owner().WorldPosition().y, middle.y, 5) << name;
    }
  }
  // Counts over the whole log, so a second check in the same test includes what the first one
  // counted.
  int Commands(const std::string& name) {
    return static_cast<int>(
        std::ranges::count(game->app.log.Lines(LogKind::Log), "Executing command: " + name));
  }
};

TEST_F(LevelListTest, AlwaysComesToRestOnAButton) {
  StartInZandrel(1);
  Arrive();
  ExpectRestOn("Level2");
  // Each swipe starts where the one before came to rest, so the order of the rows matters. Moving
  // left brings on later buttons. The hold keeps the finger still before it lifts, so that the
  // distance decides and not the speed: -80 falls back to Level2, -130 reaches Level3. Without a
  // hold, 60 to the right is enough to go from Level3 back to Level2.
  const struct {
    float by, seconds, hold;
    const char* rest;
  } swipes[] = {
      {-80, 0.3f, 0.5f, "Level2"},         // not far enough
      {-130, 0.3f, 0.5f, "Level3"},        // put down nearer to the next one
      {60, 0.3f, 0, "Level2"},             // a slow swipe goes on in its direction
      {-500, 0.1f, 0, "NextLocation"},     // flung against the end
      {-400, 0.3f, 0.5f, "NextLocation"},  // let go while it is stretched
      {500, 0.1f, 0, "Level1"},
  };
  for (const auto& swipe : swipes) {
    game->player.DragBetween(middle, middle + Vec2{swipe.by, 0}, swipe.seconds, swipe.hold);
    ExpectRestOn(swipe.rest);
  }
  // The last swipe ended on Level1, so one notch of the wheel leads to Level2.
  Run::Current().Get<Touches>().Wheel(middle, -1);
  ExpectRestOn("Level2");
  // Above the strip the diorama takes the touches.
  game->player.DragBetween({540, 640}, {100, 640});
  ExpectRestOn("Level2");
  // None of the swipes may count as a tap on the button under the finger.
  EXPECT_EQ(Commands("LoadPlayDedoduvaPopupCommandAsync"), 0);
}

TEST_F(LevelListTest, AFingerStopsItInFlightAndLeavesItOnTheClosestButton) {
  StartInZandrel(1);
  Arrive();
  // The normalized position runs from 0 to 1 over five buttons, which lie four steps apart.
  const auto place = [&] { return Ui().LevelList().NormalizedPosition() * 4; };  // counts buttons
  for (const double flight : {0.05, 0.4}) {  // while it coasts, and while it settles
    // Starting from the last button leaves room for the swipe to the right in both rounds.
    Ui().LevelList().SetListFocus(4);
    game->player.DragBetween(middle, middle + Vec2{200, 0}, 0.1);
    game->Run(flight);
    game->app.Press(middle);
    // The strip has to take in the press before its place is read.
    game->app.Step();
    const float stopped = place();
    game->Run(1);
    EXPECT_NEAR(place(), stopped, 0.01) << flight;
    game->app.Lift(middle);
    // Places count from 0 and names from 1: a strip stopped at 2.3 rounds to 2 and must settle on
    // Level3.
    ExpectRestOn("Level" + std::to_string(1 + std::lround(stopped)));
    EXPECT_EQ(Commands("LoadPlayDedoduvaPopupCommandAsync"), 0);
  }
}

TEST_F(LevelListTest, ATapBringsALevelToTheMiddleAndOpensItOnceUnlessItIsLocked) {
  StartInZandrel(1);
  Arrive();
  // The second tap meets a button that is already on its way to the middle or there, and still
  // must not open a locked level.
  for (int tap = 0; tap < 2; tap++) game->player.Tap(ButtonOf("Level3"));
  ExpectRestOn("Level3");
  EXPECT_TRUE(LooksLocked("Level3"));
  EXPECT_FALSE(game->player.Sees("DebugButton"));
  EXPECT_EQ(Commands("LoadPlayDedoduvaPopupCommandAsync"), 0);

  game->player.Tap(ButtonOf("Level1"));
  game->Run(2);
  EXPECT_EQ(Commands("LoadPlayDedoduvaPopupCommandAsync"), 1);
  EXPECT_FALSE(Ui().IsAtRest());
  // Level1 is the level with index 0.
  EXPECT_EQ(GetCurrentDedoduvaSession(Get<Container>())->level, &Level(0));
}

TEST_F(LevelListTest, ATutorialStopsItInMidSwipeAndAPopupDoesNotSetItFree) {
  StartInZandrel(1);
  Arrive();
  // The finger is still down when the tutorial starts, so the swipe is cut off before the lift can
  // end it. By then the strip is nearer to Level3.
  game->app.Press(middle);
  game->app.Step();
  game->app.Move(middle - Vec2{150, 0});
  game->app.Step();
  tutorials.tutorialStarted.Raise();
  game->app.Lift(middle - Vec2{150, 0});
  ExpectRestOn("Level3");

  // A popup that opens and closes must not lift the tutorial's hold on swiping. The drag after it
  // changes nothing, while a tap still moves the strip.
  const Task<> notice = game->Load<PopupMessageSceneController>()->ShowAndAwait("General_Button_Yes", "");
  game->player.Tap(Words("General_Button_Ok"));
  game->Run(1);
  game->player.DragBetween(middle, middle + Vec2{400, 0}, 0.3, 0.5);
  ExpectRestOn("Level3");
  game->player.Tap(ButtonOf("Level4"));
  ExpectRestOn("Level4");

  tutorials.tutorialEnded.Raise();
  // The same drag that was ignored before now goes two buttons back, from Level4 to Level2.
  game->player.DragBetween(middle, middle + Vec2{400, 0}, 0.3, 0.5);
  ExpectRestOn("Level2");
}

TEST_F(LevelListTest, CanBePlacedLockedAndBlockedFromOutside) {
  StartInZandrel(3);
  Arrive();
  LevelListController& list = Ui().LevelList();
  game->player.DragBetween(middle, middle - Vec2{500, 0}, 0.1);
  // Placing the strip has to win over the swipe still in flight. The index counts from 0, so 1 is
  // Level2.
  list.SetListFocus(1);
  list.BlockInput(true);
  game->player.DragBetween(middle, middle - Vec2{400, 0});
  game->player.Tap(ButtonOf("Level1"));
  ExpectRestOn("Level2");

  list.BlockInput(false);
  // Locked buttons still come to the middle when tapped, but they open nothing.
  list.SetMapLevelButtonsLocked(true);
  game->player.Tap(ButtonOf("Level1"));
  ExpectRestOn("Level1");
  EXPECT_EQ(Commands("LoadPlayDedoduvaPopupCommandAsync"), 0);
}

TEST_F(LevelListTest, ItsEndsLeadOnAndBackButNotToTheIntroduction) {
  StartInZandrel(4);
  WinBothKeys();
  Arrive();
  // Level1 to Level4 and NextLocation make five, so no button leads back to the introduction.
  EXPECT_EQ(Ui().sceneRoot->Owner().AllBelow<LevelListButtonView>().size(), 5u);
  game->player.Tap(ButtonOf("NextLocation"));
  game->player.Tap("DownloadNarrative/ContinueButton");
  game->player.Tap(ButtonOf("EndOfContent"));
  EXPECT_EQ(StoredGame().maps.Last().mapId, velmora);
  game->player.WaitToSee(Words("ButtonInfo_ComingSoon"));
  game->player.Drag(ButtonOf("EndOfContent"), {400, 0});
  EXPECT_FALSE(game->player.Sees(Words("ButtonInfo_ComingSoon")));

  // In an earlier location the road stays open, even when the keys that it asks for are not there.
  Maps().FindController(zandrel)->ChallengeLevels()[0]->SetMedals(0, true);
  // Forgets the triggers of the first arrival; otherwise the wait below could end before the
  // journey back.
  tutorials.triggers.clear();
  game->player.Tap(ButtonOf("PreviousLocation"));
  game->player.Tap("DownloadNarrative/ContinueButton");
  game->RunUntil([&] { return std::ranges::count(tutorials.triggers, "arrived") > 0; });
  EXPECT_EQ(Maps().CurrentMapId(), zandrel);
  game->player.ScrollTo(ButtonOf("NextLocation"));
  EXPECT_FALSE(LooksLocked("NextLocation"));
}

TEST_F(LevelListTest, TheLastLevelSpeaksUntilACrownTakesTheBubblesPlace) {
  // With a single level left, Level1 is also the last one. The list is cut before the game starts.
  maps[1].levels.resize(1);
  StartInZandrel(0);
  Win(Level(0));
  Get<Container>().Unbind<DedoduvaSession>();
  Arrive();
  game->player.WaitToSee("Level1/SpeechBubble");
  Level(0).UnlockCrown();
  // Arriving again shows the map with the crown already unlocked.
  Arrive();
  game->Run(1);
  EXPECT_FALSE(game->player.Sees("Level1/SpeechBubble"));
}

TEST_F(LevelListTest, InDebugModeLockedButtonsOfferAWayPast) {
  StartInZandrel(0);
  Get<AppInfo>().SetDebugMode(true);
  Arrive();
  game->player.Tap(ButtonOf("Level3"));
  game->player.Tap("Level3/DebugButton");
  game->player.WaitToSee("Level3/Spotlight/Beams");
  EXPECT_EQ(Maps().CurrentGlobalLevelNumber(), 3);

  game->player.Tap(ButtonOf("NextLocation"));
  game->player.Tap("NextLocation/DebugButton");
  game->player.Tap("DownloadNarrative/ContinueButton");
  // Level numbers run on across locations, so Level5 is the first one after Level4 of the location
  // before.
  game->player.WaitToSee("Level5/Spotlight/Beams");
  EXPECT_TRUE(Maps().FindController(zandrel)->IsLastLevelWon());
}

}  // namespace
}  // namespace Vexo::Pimlo
