/*
 * Plays with the key sights of one map: unlocking them with stars, paging through them in the
 * zoomed-in view, winning medals in their challenges and loading the map again at awkward moments.
 * Each test first adjusts the configuration, then calls StartWith to begin from a saved state, and
 * Arrive to load the map. The controllers and scene objects exist only after that, and a new load
 * may replace them, so the helpers look them up on each call. What is saved, what a controller
 * reports and how the diorama looks are checked apart, because an unlock changes them at different
 * times.
 */
#include "app/config/app_info.h"
#include "app/scene/event_system_service.h"
#include "map/diorama/key_sight_game_view.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/flow/load_map_command.h"
#include "map/key_sights/floating_ui_controller.h"
#include "map/key_sights/key_sight_controller.h"
#include "map/key_sights/zoom_in_ui_controller.h"
#include "map/screen/map_ui_scene_controller.h"
#include "platform/canvas/image.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {
namespace {

using Look = KeySightGameView::Look;

const std::string zandrel = "001_vnq_zandrel";

// The real map of Zandrel. Its fountain and its clock tower need no stars, and its bridge needs two more than
// the three that the player brings from the introduction.
class KeySightsTest : public SmallTourTest {
 protected:
  KeySightsTest() {
    // The tour refers to the map by its id, so both places must get the same one.
    config.albums[1].maps[0].id = Town().id = zandrel;
    // Gives the third key sight a challenge of its own, under a separate id.
    Town().levels.push_back(Town().levels[1]);
    Town().levels.back().levelId = "l_1004";
    Town().keySights = {{zandrel + "_fountain", {Coins(50)}},
                        {.id = zandrel + "_bridge", .requiredStars = 5},
                        {zandrel + "_clock_tower", {Coins(50)}}};
    // Paid once for the whole location, in addition to the coins of the single key sights.
    Town().rewards = {{RewardType::PowerUp, "Hammer", 1}};
  }
  MapConfig& Town() { return maps[1]; }

  // The names are given without the map's prefix. The state must be complete before the start,
  // because the game reads it from there.
  void StartWith(const std::vector<std::string>& unlocked) {
    MapState town{.mapId = zandrel, .lastPlayedLevelNumber = 0};
    for (const std::string& name : unlocked) town.unlockedKeySightIds.push_back(zandrel + "_" + name);
    Start(R"({"Maps": [{"MapId": "000_vnq_tutorial"}, )" + WriteJson(town) + "]}");
  }
  void Arrive() { game->Await(Create<LoadMapCommandAsync>()->Init({.skipPopups = true}).Execute(), 30); }

  KeySightController& Sight(const std::string& name) {
    return *Get<KeySightControllerProvider>().GetController(zandrel + "_" + name);
  }
  Look LookOf(const std::string& name) {
    return Sight(name).CameraFocus().Owner().Get<KeySightGameView>()->GetLook();
  }
  // Looks at the stored text and not at the running state, so it tells whether an unlock would
  // survive a restart at this moment.
  bool IsSavedAsUnlocked(const std::string& name) {
    return Stored().Get("GameState").find(zandrel + "_" + name) != std::string::npos;
  }
  int TimesHeard(const std::string& sound) {
    return static_cast<int>(std::ranges::count(game->app.sounds, "interface/recordings/" + sound));
  }
  // Waits until the zoom-in view can be used, and gives its title.
  std::string ZoomedInOn() {
    // The close button can be tapped only when no movement blocks the view, so this also waits for
    // the end of a step from one sight to the next.
    game->RunUntil([&] { return game->player.CanTap("ZoomInUIView/Root/SafeZone/Close"); }, 30);
    return Get<Scenes>().Find<ZoomInUIView>()->label->GetText();
  }
};

TEST_F(KeySightsTest, TheLastOneIsSavedAtOnceThenPaintedAndPaysForTheLocation) {
  // Two of the three are unlocked, so the clock tower completes the location.
  StartWith({"fountain", "bridge"});
  Arrive();
  const int coins = OwnedCoins(), hammers = Owned(Dedoduva::PowerUpType::Hammer);
  std::string commands;
  for (char name : {'a', 'b'})
    Sight("clock_tower").AddCommandToUnlockAnimation([&commands, name] {
      // Each command notes its name and is over at once. The result "ba" further down shows that
      // the one added last runs first.
      return commands += name, Task<>();
    });
  // Asked for before the unlock begins, so that the test can see the task stay open until the
  // rewards are through.
  const Task<> done = Sight("clock_tower").WaitForRewardAnimationDone();

  game->player.Tap(Sight("clock_tower").Button());
  game->player.PressBack();  // With enough stars there is no way round it.
  game->player.Tap(Words("PopupKeySight_Button_Unlock"));
  EXPECT_TRUE(IsSavedAsUnlocked("clock_tower"));
  game->Run(2);
  // Saved already, but not painted yet: a game that is closed during the animation keeps the
  // unlock. Touches are off in the meantime.
  EXPECT_EQ(LookOf("clock_tower"), Look::Ready);
  EXPECT_FALSE(Get<IEventSystemService>().IsEnabled());

  game->player.WaitToSee(Words("PopupLocationComplete_Title"));
  // Back does not dismiss this popup, whose button is still there to be tapped three seconds
  // later.
  game->player.PressBack();
  game->Run(3);
  game->player.Tap(Words("PopupLocationComplete_Button_Yes"));
  // The button works once, so that a second tap cannot collect the rewards again.
  EXPECT_FALSE(game->player.CanTap(Words("PopupLocationComplete_Button_Yes")));
  game->player.WaitToSee(Words("x50"));
  EXPECT_EQ(commands, "ba");
  EXPECT_FALSE(game->player.Sees("ChallengeButton"));
  EXPECT_FALSE(done.IsOver());
  EXPECT_EQ(ZoomedInOn(), "Clock Tower");
  EXPECT_TRUE(done.IsOver());
  EXPECT_EQ(LookOf("clock_tower"), Look::Highlighted);
  // The coins come from the key sight and the hammer from the completed location.
  EXPECT_EQ(OwnedCoins(), coins + 50);
  EXPECT_EQ(Owned(Dedoduva::PowerUpType::Hammer), hammers + 1);
  EXPECT_EQ(game->app.services.analytics.Events("scene_unlock").size(), 1u);
  EXPECT_EQ(TimesHeard("KeySightUnlock"), 1);
}

TEST_F(KeySightsTest, WithTooFewStarsOnlyTheDebugButtonUnlocks) {
  StartWith({});
  Arrive();
  // Both ways of closing the popup are tried, each on a newly opened one, and neither may unlock
  // anything.
  for (const char* wayOut : {"Panel/Buttons/Button", "PopupKeySight/Panel/Close"}) {
    game->player.Tap(Sight("bridge").Button());
    game->player.WaitToSee(Words("3 / 5"));
    EXPECT_FALSE(game->player.Sees("Panel/DebugButton"));
    game->player.Tap(wayOut);
  }
  game->Run(1);
  EXPECT_FALSE(IsSavedAsUnlocked("bridge"));
  EXPECT_EQ(Sight("bridge").CurrentState(), KeySightState::Locked);

  // The popup has to be opened again after this, as the debug button was absent from the ones
  // before.
  Get<AppInfo>().SetDebugMode(true);
  game->player.Tap(Sight("bridge").Button());
  game->player.Tap("Panel/DebugButton");
  EXPECT_EQ(ZoomedInOn(), "Bridge") << "also when there is no reward to show";
}

TEST_F(KeySightsTest, AWinThatBringsTheStarsTurnsTagsGoldWithOneSoundAndOffersTheFirst) {
  // The thresholds are now 0, 5 and 6, so a single win can reach two of them.
  Town().keySights[2].requiredStars = 6;
  StartWith({});
  // Lifts the three stars to six, which is enough for the bridge and the clock tower together.
  Win(Level(0), 10, 4);
  const Task<> arrival = Create<LoadMapCommandAsync>()->Init({.skipPopups = true}).Execute();
  game->RunUntil([&] { return Get<TransitionScreenController>().IsClear(); });
  // When the map comes into view, only the fountain, which needs no stars, is gold. The tags that
  // the win has earned turn later.
  EXPECT_EQ(LookOf("fountain"), Look::Ready);
  EXPECT_EQ(LookOf("bridge"), Look::Plain);

  // Of the two that became ready, the bridge comes first in the configuration. Its threshold of 5
  // tells it apart from the clock tower with 6.
  game->player.WaitToSee(Words("6 / 5"));
  EXPECT_EQ(LookOf("clock_tower"), Look::Ready);
  EXPECT_EQ(TimesHeard("KeySightReadyToUnlock"), 1);
}

TEST_F(KeySightsTest, ArrowsAndSwipesLeadPastLockedOnesAndTheRosetteStartsTheOneShown) {
  // The bridge lies between these two and stays locked, so each step has to jump over it.
  StartWith({"fountain", "clock_tower"});
  Arrive();
  game->player.Tap(Sight("fountain").Button());
  ASSERT_EQ(ZoomedInOn(), "Fountain");
  // The fountain is the first one, and there is no wrapping round to the last.
  game->player.Tap("ArrowLeft");
  EXPECT_EQ(ZoomedInOn(), "Fountain");
  game->player.Tap("ArrowRight");
  EXPECT_EQ(ZoomedInOn(), "Clock Tower");
  // A drag of 50 is too short to turn the page. The drags of 500 below do turn it: to the right
  // for the previous sight, to the left for the next.
  game->player.DragBetween({500, 1000}, {550, 1000});
  EXPECT_EQ(ZoomedInOn(), "Clock Tower");
  game->player.DragBetween({300, 1000}, {800, 1000}, 0.5);
  EXPECT_EQ(ZoomedInOn(), "Fountain");
  game->player.DragBetween({800, 1000}, {300, 1000});
  EXPECT_EQ(ZoomedInOn(), "Clock Tower");

  game->player.Tap("ChallengeButton/Button");
  const auto session = GetCurrentDedoduvaSession(Get<Container>());
  ASSERT_TRUE(session);
  // The challenge goes by the place in the configuration, where the locked bridge counts too. The
  // clock tower is third and has index 2.
  EXPECT_EQ(session->level, &Challenge(2));
  EXPECT_EQ(session->level->title, "Clock Tower");
  EXPECT_EQ(session->level->trackingId, "clock_tower_0");
}

TEST_F(KeySightsTest, AFlagFliesOnlyWhereThereAreMedalsToWin) {
  StartWith({"fountain", "bridge"});
  // With every medal won, the bridge has nothing left to offer, though it is unlocked like the
  // fountain.
  Challenge(1).SetMedals(Challenge(1).MaxMedals(), true);
  Arrive();
  const auto hasFlag = [this](const std::string& name) {
    return Sight(name).CameraFocus().Owner().Find("MedalFlag")->IsActive();
  };
  EXPECT_TRUE(hasFlag("fountain"));
  EXPECT_FALSE(hasFlag("bridge"));
  EXPECT_FALSE(hasFlag("clock_tower")) << "which is locked";
}

TEST_F(KeySightsTest, ANewMedalIsPinnedOnOnceTheViewIsOpen) {
  StartWith({"fountain"});
  Win(Challenge(0));
  Win(Challenge(0));
  const Task<> arrival = Create<LoadMapCommandAsync>()->Init({.skipPopups = true}).Execute();
  game->RunUntil([&] { return Get<TransitionScreenController>().IsClear(); });
  const Image& ribbon = *Get<Scenes>().Find<ChallengeLevelButtonView>()->challengeRibbon;
  // The state has both wins, but the ribbon still shows the medal before the last one, so that the
  // new one can be pinned on before the player's eyes.
  EXPECT_EQ(ribbon.GetSprite().Name(), "gala_ribbon_1");
  EXPECT_EQ(ZoomedInOn(), "Fountain");
  game->Run(1);
  EXPECT_EQ(ribbon.GetSprite().Name(), "gala_ribbon_2");
  // No other key sight is unlocked, so there is nowhere to go from here.
  EXPECT_FALSE(game->player.Sees("ArrowRight"));
}

TEST_F(KeySightsTest, AMapThatIsLoadedAgainInTheMiddleOfAnUnlockIsWhole) {
  StartWith({});
  Arrive();
  // Counted before the unlock, to be compared with the number after the second load. A tag or
  // brush left over from the first would raise it.
  const std::size_t elements = Get<Scenes>().Find<FloatingUiRootView>()->Owner().Children().size();
  game->player.Tap(Sight("fountain").Button());
  game->player.Tap(Words("PopupKeySight_Button_Unlock"));
  // Stops in the middle of the painting, when the unlock is saved but its animation is not over.
  game->Run(1.2);
  Arrive();
  EXPECT_EQ(LookOf("fountain"), Look::Highlighted);
  EXPECT_FALSE(game->player.Sees("Unlocking/Brush/Hand/Picture"));
  EXPECT_EQ(Get<Scenes>().Find<FloatingUiRootView>()->Owner().Children().size(), elements);
  game->player.Tap(Sight("fountain").Button());
  EXPECT_EQ(ZoomedInOn(), "Fountain");
}

TEST_F(KeySightsTest, AConfigurationThatDoesNotFitTheDioramaCostsOnlyThatKeySight) {
  Town().keySights[0].id = zandrel + "_harbour";
  // Takes away the challenge that the fixture added, so the clock tower is left without one of its
  // own.
  Town().levels.pop_back();
  StartWith({});
  Arrive();
  EXPECT_EQ(Get<KeySightControllerProvider>().KeySightControllers().size(), 2u);
  // The unknown harbour is dropped, yet the bridge keeps index 1. The clock tower falls back on
  // the same challenge, and both mistakes are reported.
  EXPECT_EQ(&Sight("bridge").Challenge(), &Challenge(1));
  EXPECT_EQ(&Sight("clock_tower").Challenge(), &Challenge(1));
  EXPECT_THAT(Reports(), testing::IsSupersetOf({testing::HasSubstr("_harbour"),
                                                testing::HasSubstr("Challenge not configured")}));
}

TEST_F(KeySightsTest, UnlockedObjectsLastUntilTheLastMedalAndFiguresShineUnlessAPopupIsOpen) {
  Town().keySights.resize(1);
  StartWith({"fountain"});
  // A minimal diorama in place of the real one. It has a single key sight, one unlocked object and
  // one figure, so that each can be watched by its name.
  game->app.PutScene(zandrel, R"({"name": "Town", "id": "town", "components": [
    {"is": "MapSceneRoot", "cameraSettings": "town", "keySights": ["sight"]}, {"is": "CameraSettings"}], "children": [
    {"id": "sight", "components": [{"is": "KeySightCameraFocus"},
      {"is": "KeySightGameView", "id": "001_vnq_zandrel_fountain", "glow": "all", "plain": "all", "painted": "all",
       "sheen": "all", "animation": "all", "unlockedObjects": ["flag"], "characterViews": ["figure"]}]},
    {"id": "all", "components": [{"is": "SpriteRenderer", "sprite": "icons/star"}, {"is": "ClipPlayer"}]},
    {"id": "flag", "name": "Flag"},
    {"id": "figure", "name": "Figure", "components": [{"is": "SpriteRenderer", "sprite": "icons/star"},
      {"is": "KeySightCharacterView", "sheen": "figure"}]}]})");
  const auto isShownInARound = [&](const std::string& name) {
    bool isShown = false;
    // Looks every half second for seven seconds. What appears only now and then counts as shown
    // after a single sighting, and "not shown" means absent from all fourteen looks.
    for (int i = 0; i < 14; i++) {
      game->Run(0.5);
      isShown |= game->app.Find("Town/" + name)->IsActive();
    }
    return isShown;
  };
  Arrive();
  EXPECT_TRUE(isShownInARound("Flag"));
  // All medals are won, and from the next arrival on the flag no longer appears.
  Challenge(0).SetMedals(5);
  Arrive();
  EXPECT_FALSE(isShownInARound("Flag"));
  EXPECT_TRUE(isShownInARound("Figure"));
  // Opens a popup over the map, under which the figure must not shine.
  game->player.PressBack();
  EXPECT_FALSE(isShownInARound("Figure"));
}

TEST_F(KeySightsTest, AMessageKeepsOnTheScreenAndFades) {
  StartWith({});
  Arrive();
  const auto floating = Create<FloatingUiController>();
  floating->Init(*Get<Scenes>().Find<FloatingUiRootView>(), Get<MapCameraSceneController>());
  auto& message = floating->Create<MessageController>(*game->app.content.Get<Template>("map/message"));
  // The place lies far to the left. The message must be visible all the same, kept within the safe
  // zone that is passed along.
  message.ShowMessage("Baa", {-30, 0, 0},
                      *Get<Scenes>().Find<MapUiSceneRoot>()->Owner().FindBelow<SafeZone>());
  game->Run(1);
  EXPECT_TRUE(game->player.Sees(Words("Baa")));
  // Together with the second before, 2.1 seconds have passed, and the message is gone by then.
  game->Run(1.1);
  EXPECT_FALSE(game->player.Sees(Words("Baa")));
}

}  // namespace
}  // namespace Vexo::Pimlo
