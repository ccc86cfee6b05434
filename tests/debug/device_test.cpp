/*
 * Starts the game with a scenario number, as a test farm would, and checks the results, pictures
 * and notices that the farm receives. The fixture stands in for the device: when the app asks for
 * a picture, it writes the id of the current level into the file, so a test can tell which level
 * was shown. Runs go on until the farm is told that the test is complete, and some tests then look
 * for a second notice or another start.
 */
#include <set>

#include "debug/device/screenshot_all_levels_command.h"
#include "tests/map/map_test.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::UnorderedElementsAre;
namespace fs = std::filesystem;

// Zandrel has the levels 1 and 2 and a challenge here, and Velmora has no levels.
class DeviceTest : public MapTest {
 protected:
  DeviceTest() {
    maps[1].levels.resize(3);
    maps[1].keySights.resize(1);
    maps[2].levels.clear();
  }

  // The prepare function runs after the configuration is in place and before the launch goes on,
  // so it can still put files on the device.
  void StartScenario(int number, const Game::Prepare& prepare = {}) {
    game.reset();
    game.emplace(HeadlessSetup{.phone = {.arguments = {"--scenario", std::to_string(number)}}},
                 Game::Until::Launch, [&](Headless& app) {
                   UseConfiguration(app, config, maps);
                   if (prepare) prepare(app);
                 });
  }

  // Plays the device, which writes into each picture the id of the level that it shows.
  void RunUntil(const std::function<bool()>& isOver, std::string_view lostPicture = {}) {
    game->RunUntil(
        [&] {
          // Taking the list empties it, so a request is answered once. The file named as lost is
          // never written, which imitates a picture that failed. Writing comes before the question
          // whether the run is over, so the last picture isn't missed.
          for (const fs::path& file : std::exchange(game->app.capturedFiles, {}))
            if (file.filename() != lostPicture)
              WriteFile(file, GetCurrentDedoduvaSession(Get<Container>())->levelId);
          return isOver();
        },
        200);
  }
  void RunToTheEnd(std::string_view lostPicture = {}) {
    RunUntil([&] { return Farm().IsComplete(); }, lostPicture);
  }

  LocalTestFarm& Farm() { return game->app.services.testFarm; }
  std::set<std::string> Pictures() {
    std::set<std::string> names;
    for (const auto& file : fs::directory_iterator(Farm().ScreenshotFolder()))
      names.insert(file.path().filename());
    return names;
  }
  long Notices() {
    return std::ranges::count(game->app.services.common.Calls(), "TestFarm.NotifyHarnessTestIsComplete");
  }
};

TEST_F(DeviceTest, ReportsScenariosThatDoNotExist) {
  // Scenarios count from 1 and the message names the index below: 0 gives -1, and 12 gives 11.
  for (const auto& [scenario, result] :
       {std::pair{0, "Test [-1] not found!"}, {12, "Test [11] not found!"}}) {
    StartScenario(scenario);
    game->app.errorsAreExpected = true;
    RunToTheEnd();
    // One more second gives a second notice the chance to show itself.
    game->Run(1);
    EXPECT_EQ(Farm().Results(), result);
    EXPECT_FALSE(Farm().HasPassed());
    EXPECT_EQ(Notices(), 1);
  }
}

TEST_F(DeviceTest, MeasuresTheStartAndGoesOnToTheMap) {
  StartScenario(1);
  game->AwaitStart();
  EXPECT_THAT(Farm().Results(), MatchesRegex("Time to boot: [0-9.]+\n"));
  EXPECT_TRUE(Farm().HasPassed());
  EXPECT_TRUE(Ui().IsSceneRootActive());
}

TEST_F(DeviceTest, TakesAPictureOfEveryBoardOfALocationOnce) {
  StartScenario(4);
  RunToTheEnd();
  EXPECT_THAT(Pictures(), UnorderedElementsAre("level_0001.png", "001_vnq_zandrel_level_0001.png",
                                               "level_0002.png", "level_0001_0.png", "level_0001_1.png",
                                               "level_0001_2.png", "level_0001_3.png", "level_0001_4.png"));
  EXPECT_EQ(ReadFile(Farm().ScreenshotFolder() / "level_0002.png"), "l_0008");
  EXPECT_NE(ReadFile(Farm().ScreenshotFolder() / "level_0001_0.png"),
            ReadFile(Farm().ScreenshotFolder() / "level_0001_4.png"));
  EXPECT_TRUE(Farm().HasPassed());

  // After the pictures the game starts again by itself. It must not repeat the scenario, so no
  // picture is requested and the one notice stays the only one.
  game->AwaitStart();
  EXPECT_EQ(game->Events("session_start").size(), 2u);
  EXPECT_THAT(game->app.capturedFiles, ElementsAre());
  EXPECT_EQ(Farm().Results(), "Test completed.");
  EXPECT_EQ(Notices(), 1);
}

TEST_F(DeviceTest, GoesThroughAllLocationsAndNamesWhatFailed) {
  // Two different failures are set up: the second level can't be found, and the third picture is
  // never written although an old file bears its name. The old file must not pass for a new
  // picture.
  maps[0].levels[1].levelId = "missing";
  StartScenario(2, [](Headless& app) { app.device.files.Write("level_0003.png", "from an earlier run"); });
  RunToTheEnd("level_0003.png");
  EXPECT_FALSE(Farm().HasPassed());
  EXPECT_THAT(Farm().Results(), MatchesRegex("000_vnq_tutorial, level_0002.png: [^\n]*missing[^\n]*\n"
                                             "000_vnq_tutorial, level_0003.png: Couldn't find Screenshot at "
                                             "'[^\n]*level_0003.png'\nTest completed."));
  // Two of the first map's seven pictures fail and Zandrel adds eight, which makes 13. Velmora has
  // no levels to show.
  EXPECT_EQ(Pictures().size(), 7u - 2 + 8);
  EXPECT_TRUE(Pictures().contains("001_vnq_zandrel_challenge_level_0001_2.png"));
}

TEST_F(DeviceTest, EndsWithAnErrorThatEndsPlay) {
  StartScenario(3);
  game->app.errorsAreExpected = true;
  // Waits for the first request, so that the error falls into the middle of the run. The pictures
  // are left unwritten here.
  game->RunUntil([&] { return !game->app.capturedFiles.empty(); }, 30);
  LogError("A view is missing");
  game->Run(0.1);
  EXPECT_EQ(Farm().Results(), "A view is missing");
  EXPECT_EQ(Notices(), 1);
  EXPECT_FALSE(Farm().HasPassed());
}

TEST_F(DeviceTest, OpensTheGateWhenTheRunBreaksOff) {
  // The map is known to the configuration but belongs to no album, so the command throws. The gate
  // must be open afterwards all the same.
  maps.push_back({.id = "in_no_album", .levels = maps[0].levels});
  StartInZandrel(0);
  EXPECT_THROW(game->Await(Create<ScreenshotAllLevelsCommand>()->Init("in_no_album", false).Execute()),
               NotFound);
  EXPECT_TRUE(IsGateOpen());
}

}  // namespace
}  // namespace Vexo::Pimlo
