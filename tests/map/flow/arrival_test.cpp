/*
 * Wins or leaves levels, loads the map afterwards and checks what the arrival shows, in which
 * order, and what it holds back until then. The state has the result as soon as Play returns,
 * whereas the counter, the stars and the locks on the map catch up during the load. Most checks
 * therefore compare the picture at BeginArrival with the one after the load is over. The tests
 * with a cloud use several devices and a database, and there a load can end in a restart of the
 * game instead of a map.
 */
#include "hud/bar/hud_displays.h"
#include "hud/bar/hud_scene_controller.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_podium_scene_controller.h"
#include "map/screen/navigation_button_view.h"
#include "map/strip/map_level_button.h"
#include "platform/content/package.h"
#include "platform/device/files.h"
#include "start/bootstrap.h"
#include "tests/map/map_test.h"
#include "tests/state/cloud/household.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;

class ArrivalTest : public MapTest {
 protected:
  // The session stays bound, as it does after a level.
  void Play(BaseLevel& level, int badges) {
    Create<CheatWinDedoduvaCommand>()->Init(level, badges).Execute();
  }

  // Gives what the player reads, which lags behind GlobalStarAmount while an arrival is still
  // counting.
  std::string StarsOnTheCounter() {
    return Get<HudSceneController>().sceneRoot->Owner().FindBelow<BadgeHudView>()->label->GetText();
  }
  // Counts the views by their picture, so a star that the state has but the map does not show yet
  // is left out.
  int StarsOn(const std::string& button) {
    const Object& strip = *Ui().sceneRoot->levelListView->scrollRect->Content();
    return static_cast<int>(
        std::ranges::count_if(strip.Find(button)->AllBelow<StarView>(), [](StarView* star) {
          return star->Owner().Find("Socket")->Get<Image>()->GetSprite().Address() == "icons/star";
        }));
  }
  bool IsTicketLocked(NavigationBarButtonType type) {
    return Ui().NavigationBar().GetNavigationButtonView(type).button->IsLocked();
  }
};

TEST_F(ArrivalTest, AWinIsHeldBackAndShownStepByStepWhileTouchesWait) {
  // Winning the first level makes the second one the latest. That is enough for Crafting at 2, but
  // not for Pursuits at 3, which stays locked to the end.
  config.unlocking.feature = ReadJson<OrderedMap<std::string, int>>(R"({"Crafting": 2, "Pursuits": 3})");
  StartInZandrel(0);
  // Must be read before the win, which adds its stars to the state at once.
  const int before = Maps().GlobalStarAmount();
  Play(Level(0), 3);
  const Task<> load = BeginArrival();
  // The win is saved already, but the button still looks as it did before the level.
  EXPECT_EQ(StarsOn("Level1"), 0);
  EXPECT_FALSE(game->player.Sees("Level1/Body/Button/Unlocked/Crown"));

  std::vector<std::string> seen;
  // Keeps the first sighting of each thing, so the list gives the order of the steps however many
  // frames each one lasts.
  const auto note = [&](const std::string& what) {
    if (std::ranges::find(seen, what) == seen.end()) seen.push_back(what);
  };
  game->RunUntil([&] {
    // Relative to the stars from before the win, so that the list runs from 0 to 3 whatever the
    // player started with.
    note(std::to_string(std::stoi(StarsOnTheCounter()) - before) + " counted");
    note(Focused());
    if (!LooksLocked("Level2")) note("level open");
    if (!IsTicketLocked(NavigationBarButtonType::Crafting)) note("workshop open");
    if (IsGateOpen()) note("gate open");
    return load.IsOver();
  });
  EXPECT_THAT(seen, ElementsAre("0 counted", "Level1", "1 counted", "2 counted", "3 counted", "Level2",
                                "level open", "workshop open", "gate open"));
  EXPECT_EQ(StarsOn("Level1"), 3);
  EXPECT_TRUE(game->player.Sees("Level1/Body/Button/Unlocked/Crown"));
  EXPECT_TRUE(game->player.Sees("Level1/Body/Button/Unlocked/Laurels/Left"));
  EXPECT_TRUE(IsTicketLocked(NavigationBarButtonType::Pursuits));
  EXPECT_THAT(tutorials.triggers, ElementsAre("Level2 2", "arrived"));
  // The arrival has used up the session. If it stayed bound, the next load could show the same win
  // again.
  EXPECT_EQ(GetCurrentDedoduvaSession(Get<Container>()), nullptr);
}

TEST_F(ArrivalTest, ALevelThatWasLeftOrPlayedAgainKeepsTheFocusAndItsStars) {
  StartInZandrel(0);
  Play(Level(0), 1);
  Play(Level(1), 1);
  // Without an outcome, after a loss, and after a win that brings one more star.
  for (int attempt = 0; attempt < 3; attempt++) {
    const auto session = Create<CreateAndBindDedoduvaSessionCommand>()->Init(Level(0)).Execute();
    if (attempt == 1) session->outcome = DedoduvaOutcome{Dedoduva::OutcomeType::AnyFail};
    // The third round raises the level from one star to two. The button must still begin with one
    // and show the second only after the arrival.
    if (attempt == 2) Play(Level(0), 2);
    const Task<> load = BeginArrival();
    EXPECT_EQ(StarsOn("Level1"), 1) << attempt;
    game->Await(load);
    game->Run(1);
    // The second level has been won too, yet the focus stays on the level of the session instead
    // of moving to the newest one.
    EXPECT_EQ(Focused(), "Level1") << attempt;
    EXPECT_EQ(StarsOn("Level1"), Level(0).CurrentStarCount()) << attempt;
    EXPECT_EQ(StarsOnTheCounter(), std::to_string(Maps().GlobalStarAmount())) << attempt;
  }
}

TEST_F(ArrivalTest, TheBarComesWithTheLevelThatUnlocksIt) {
  config.unlocking.feature = ReadJson<OrderedMap<std::string, int>>(R"({"NavigationButtons": 2})");
  StartInZandrel(0);
  // The first level is still the latest, below the 2 that the bar needs.
  Arrive();
  EXPECT_FALSE(game->player.Sees("Tickets/ShopButton"));
  Play(Level(0), 1);
  const Task<> load = BeginArrival();
  // The level is won, but shortly after the start of the arrival the bar must still be held back.
  game->Run(0.5);
  EXPECT_FALSE(game->player.Sees("Tickets/ShopButton"));
  game->Await(load);
  EXPECT_TRUE(game->player.CanTap("Tickets/ShopButton"));
}

TEST_F(ArrivalTest, AKeySightThatIsReadyComesBeforeTheTutorials) {
  // The win of two stars below completes these five, so the arrival finds the key sight ready.
  maps[1].keySights[1].requiredStars = 5;
  StartInZandrel(0);
  Play(Level(0), 2);
  Arrive();
  game->player.WaitToSee(Words("PopupKeySight_Button_Unlock"));
  game->player.Tap(Words("PopupKeySight_Button_Unlock"));
  game->player.Tap(Words("PopupLocationComplete_Button_Yes"));
  game->player.WaitToSee(*Ui().sceneRoot->Owner().Find("ZoomInUIView/Root/SafeZone/Close"));
  // The tutorials wait for as long as the zoomed-in view is open, and the displays at the top stay
  // hidden. Closing the view releases both.
  EXPECT_THAT(tutorials.triggers, ElementsAre());
  EXPECT_EQ(Get<HudSceneController>().GetActiveHudGroupType(), HudGroupType::Hidden);
  game->player.PressBack();
  game->Run(2);
  EXPECT_THAT(tutorials.triggers, ElementsAre("arrived"));
  EXPECT_EQ(Get<HudSceneController>().GetActiveHudGroupType(), HudGroupType::Map);
}

TEST_F(ArrivalTest, WithoutTheKeysTheLastLevelShowsWhereTheyAre) {
  StartInZandrel(3);
  // Levels count from zero here, so this is the fourth and last one of the map.
  Play(Level(3), 1);
  Arrive();
  game->player.WaitToSee(Words("PopupMapRequirements_Body"));
  EXPECT_TRUE(LooksLocked("NextLocation"));
  // The arrival stops at the requirements, so "arrived" is missing from the list.
  EXPECT_THAT(tutorials.triggers, ElementsAre("NextLocation"));
  game->player.Tap(Words("PopupMapRequirements_Body"));
  // The popup has been dismissed, and the locked button brings the same requirements up again, now
  // with the count of keys.
  game->player.Tap(ButtonOf("NextLocation"));
  EXPECT_TRUE(game->player.Sees(Words("0/2")));
  game->player.Tap("MapRequirements/Mask");
  // Closing the requirements leads the player to the key sights, where the missing keys are, and
  // not to another map.
  game->RunUntil([&] { return Ui().CurrentState() == MapUiState::ZoomIn; });
  EXPECT_EQ(Maps().CurrentMapId(), zandrel);
}

TEST_F(ArrivalTest, WithTheKeysTheLastLevelOpensTheRoad) {
  StartInZandrel(3);
  // The keys must be there before the last level is won, because the arrival after that win
  // decides between the open road and the requirements.
  WinBothKeys();
  Play(Level(3), 1);
  const Task<> load = BeginArrival();
  // All conditions are met in the state, but the lock stays in the picture until the arrival opens
  // it.
  EXPECT_TRUE(LooksLocked("NextLocation"));
  game->Await(load);
  EXPECT_FALSE(LooksLocked("NextLocation"));
  EXPECT_THAT(tutorials.triggers, ElementsAre("NextLocation", "NextLocation 5", "arrived"));
}

TEST_F(ArrivalTest, TheLastLevelOfAllTellsThatMoreIsComing) {
  // Without the last album no location follows Zandrel, and the strip ends in "EndOfContent"
  // instead of "NextLocation".
  config.albums.pop_back();
  StartInZandrel(3);
  Play(Level(3), 1);
  const Task<> load = BeginArrival();
  // The load does not end before the popup is answered, so the tap has to come before the wait.
  game->player.Tap("PopupOutOfContent/Panel/Buttons/First");
  game->Await(load);
  game->player.Tap(ButtonOf("EndOfContent"));
  EXPECT_THAT(tutorials.triggers, ElementsAre("arrived"));
  // The button at the end of the strip opens the same popup again. The tap also proves that it is
  // there.
  game->player.Tap("PopupOutOfContent/Panel/Buttons/First");
}

TEST_F(ArrivalTest, AChallengeReturnsToItsKeySightUntilItIsMastered) {
  StartInZandrel(2);
  Play(Challenge(0), 1);
  // Left to run by itself, since the test looks at the camera before the arrival is over.
  BeginArrival().Detach();
  EXPECT_TRUE(Get<MapCameraSceneController>().ZoomIn());
  game->Run(3);
  EXPECT_FALSE(game->player.Sees(ButtonOf("Level3")));
  EXPECT_EQ(Get<HudSceneController>().GetActiveHudGroupType(), HudGroupType::Hidden);

  // A better result in the same challenge lets the next arrival return to the strip of levels,
  // with the bar in place.
  Play(Challenge(0), 4);
  Arrive();
  game->Run(2);
  EXPECT_FALSE(Get<MapCameraSceneController>().ZoomIn());
  EXPECT_TRUE(game->player.CanTap(ButtonOf("Level3")));
  EXPECT_TRUE(game->player.CanTap("Tickets/ShopButton"));
}

TEST_F(ArrivalTest, AMapThatIsLoadedInTheMiddleOfAnArrivalIsWholeAndNothingPilesUp) {
  StartInZandrel(0);
  const auto barPosition = [&] {
    return Ui().sceneRoot->Owner().Find("SafeZone/Bar/Tickets/ShopButton")->WorldPosition();
  };
  Arrive();
  // Measured after an undisturbed arrival. An interrupted slide of the bar would show as a shift
  // from this place.
  const Vec3 position = barPosition();
  for (int level = 0; level < 3; level++) {
    Play(Level(level), 3);
    BeginArrival().Detach();
    // Breaks off the arrival after 0, 1.2 and 2.4 seconds, and so in a different step each time.
    game->Run(level * 1.2);
    Arrive();
    // Winning the level with index 0 must leave "Level2" ready to play, and so on up to "Level4".
    EXPECT_TRUE(game->player.CanTap(ButtonOf("Level" + std::to_string(level + 2))));
    EXPECT_EQ(barPosition(), position);
    EXPECT_TRUE(Get<MapPodiumSceneController>().IsSceneRootActive());
    EXPECT_EQ(StarsOnTheCounter(), std::to_string(Maps().GlobalStarAmount()));
  }
  // Taken when the map is loaded and at rest, so that three more visits must end with exactly the
  // same holdings.
  const Holdings before = game->app.Count();
  for (int visit = 0; visit < 3; visit++) Arrive();
  EXPECT_EQ(game->app.Count().Text(), before.Text());
}

class ArrivalWithCloudTest : public Household {
 protected:
  void LoadMap(LoadMapOptions options = {}) {
    const Task<> load = game->Get<Container>()->Create<LoadMapCommandAsync>()->Init(options).Execute();
    const int restarts = Restarts();
    // A restart replaces the game in which the load was begun, so waiting for the load alone might
    // not end. Whichever comes first is enough, and FinishStart then brings up a new game if there
    // is one.
    PlayAlongUntil([&] { return Restarts() > restarts || load.IsOver(); });
    game->Run(0.1);
    FinishStart();
  }
};

TEST_F(ArrivalWithCloudTest, AnOperatorsCommandIsAskedForAndRestartsTheGame) {
  Start("phone");
  SendCommand(R"("Type": "MetaProgress", "MapId": "001_vnq_zandrel", "LocalLevelNumber": 3)");
  LoadMap();
  EXPECT_EQ(Restarts(), 1);
  EXPECT_GT(game->Get<MapStateService>()->LatestGlobalLevelNumber(), 1);
}

TEST_F(ArrivalWithCloudTest, AnotherDevicesGameIsAdoptedUnlessThatIsSkipped) {
  Start("tablet");
  Earn(100);
  Launch("phone");
  // The phone starts without the database and earns coins of its own, so that the two games differ
  // once it is connected again.
  Database().Connect(false);
  FinishStart();
  Earn(5);
  Database().Connect(true);
  game->Run(1);
  LoadMap({.skipSync = true});
  EXPECT_EQ(MergeQuestions(), 0);
  mergeChoice = takeCloud;
  LoadMap();
  EXPECT_EQ(Restarts(), 1);
  // The cloud's game replaces the phone's: the result is 100, not 105.
  EXPECT_EQ(Coins(), 100);
}

TEST_F(ArrivalWithCloudTest, ARestoredPurchaseOutlastsTheAdoptionOfAnotherGame) {
  Start("tablet");
  Earn(100);
  Launch("phone");
  Database().Connect(false);
  FinishStart();
  Earn(5);
  Database().Connect(true);
  game->app.services.store.Pay("coins_few");
  game->Run(1);
  mergeChoice = takeCloud;
  LoadMap();
  // The adoption comes first. Coins credited before it would have been lost with the phone's own
  // game.
  EXPECT_EQ(CountLines("Executing command: ProcessRestoredPurchasesCommandAsync"), 0);
  EXPECT_EQ(Restarts(), 1);
  LoadMap();
  // The adopted 100 and the 300 of the purchase, which is credited by the load after the restart.
  EXPECT_EQ(Coins(), 400);
}

// The same goes for advertisements and logins, which take the focus too.
TEST_F(ArrivalWithCloudTest, AfterALongAbsenceTheCloudsGameIsTakenOnceNothingCoversTheMap) {
  Start("phone");
  LoadMap();
  game->player.Tap("SettingsButton");
  game->player.WaitToSee("PopupSettings");
  game->app.device.phone.Focus(false);
  game->Run(1);
  GameState other = InCloud();
  other.resources.currencies[CurrencyType::Coins] = 70;
  other.info.syncTimeStamp = "12/26/2026 08:00:00";
  // Written straight to the server, as if another device had saved it while this one was in the
  // background.
  Database().SetOnServer(cloudGame, WriteJson(other));
  game->app.clock.Step(3600);
  game->app.device.phone.Focus(true);
  game->Run(10);
  // The open settings hold the adoption back, even long after the focus has returned. Closing them
  // lets it happen.
  EXPECT_EQ(Restarts(), 0);
  game->player.PressBack();
  game->RunUntil([&] { return Restarts() == 1; });
  FinishStart();
  EXPECT_EQ(Coins(), 70);
}

TEST_F(ArrivalWithCloudTest, OnlyASlowDatabaseBringsTheSignThatAsksToWait) {
  Start("phone");
  for (const bool isSlow : {false, true}) {
    const Task<> load = game->Get<Container>()->Create<LoadMapCommandAsync>()->Init({}).Execute();
    // The flag counts as 0 or 1. The log keeps the line of the first round, so the second round
    // has to wait for a second one.
    game->RunUntil([&] { return CountLines("Executing command: EnterMapFlowCommandAsync") > isSlow; });
    // The database falls silent only now, so that the steps before this command still get their
    // answers.
    Database().read.Script({.isSilent = isSlow});
    bool sawSign = false;
    game->RunUntil(
        [&] {
          // Collected over all frames, because the sign is gone again when the load is over.
          sawSign |= game->player.Sees("BlockingOverlay/Wait/Sign/Card");
          return load.IsOver();
        },
        20);
    EXPECT_EQ(sawSign, isSlow);
    EXPECT_TRUE(game->player.CanTap("SettingsButton"));
  }
}

TEST_F(ArrivalWithCloudTest, ANewConfigurationRestartsBeforeAnythingIsLoaded) {
  Start("phone");
  const std::filesystem::path offered = disks / "server/hosts/configuration.theatre.example/release";
  Json set = Json::Parse(*ReadFile(ContentBesideProgram().parent_path() /
                                   "web/configuration.theatre.example/release/config_set.json"));
  // Higher than the version that the game starts with, so that the offer counts as new. The file
  // beside it must name the same number.
  set["Version"] = 100000;
  WriteFile(offered / "config_set.json", set.Text());
  WriteFile(offered / "config_set.json.version", "100000");
  LoadMap();
  EXPECT_EQ(Restarts(), 1);
  // The restart came before the map was set up, so no work was done with the outdated
  // configuration.
  EXPECT_EQ(CountLines("Executing command: InitializeMapCommand"), 0);
}

}  // namespace
}  // namespace Vexo::Pimlo
