/*
 * Checks the ways into and out of debug mode, and the tools that come with it. Most tests start a
 * game with a prepared build or the editor argument, give it fingers or keys, and let time pass
 * before they look at the result. Holding and lifting are separate steps, because the gesture
 * depends on fingers that stay down.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/config/app_info.h"
#include "app/config/config_records.h"
#include "debug/commands/debug_commands.h"
#include "engine/frame/input/recording.h"
#include "platform/device/preferences.h"
#include "state/levels/dedoduva_level_config_service.h"
#include "state/maps/map_state_service.h"
#include "tests/support/levels.h"

namespace Vexo::Pimlo {
namespace {

HeadlessSetup Editor() { return {.phone = {.arguments = {"--editor"}}}; }

Game::Prepare BuiltAs(BuildEnvironment environment, bool blockDebugInput = false) {
  // Captures by value, as the function is called by the game's start after BuiltAs has returned.
  // The build is changed there, before the app reads it on its way to the loading screen.
  return [=](Headless&) {
    auto& build = Writable(Run::Current().Get<Container>().Create<AppInfo>()->Instance());
    build.buildEnvironment = environment;
    build.blockDebugInput = blockDebugInput;
  };
}

void Hold(Game& game, int fingers) {
  // The fingers share one point and differ by their index, and they stay down after the two
  // seconds until Lift is called.
  for (int finger = 0; finger < fingers; finger++) game.app.Press({5, 5}, finger);
  game.Run(2);
}

void Lift(Game& game, int fingers) {
  for (int finger = 0; finger < fingers; finger++) game.app.Lift({5, 5}, finger);
  game.Run(0.1);
}

bool IsDebugMode(Game& game) { return game.Get<AppInfo>()->IsDebugMode(); }
bool IsAsked(Game& game) { return game.player.Sees(Words("PopupMessage_Body_DebugReload")); }

TEST(DebugGesture, TakesThreeFingersInAStagingBuild) {
  struct Case {
    BuildEnvironment environment;
    bool isBlocked;
    int fingers;
    bool switches;
  };
  using enum BuildEnvironment;
  // Exactly three fingers count: two and four do nothing, nor do three in a release build or where
  // debug input is blocked.
  for (const Case& test :
       {Case{Staging, false, 3, true}, Case{Staging, false, 2, false}, Case{Staging, false, 4, false},
        Case{Staging, true, 3, false}, Case{Release, false, 3, false}}) {
    SCOPED_TRACE(NameOf(test.environment) + " " + std::to_string(test.fingers));
    Game game({}, Game::Until::LoadingScreen, BuiltAs(test.environment, test.isBlocked));
    Hold(game, test.fingers);
    EXPECT_EQ(IsDebugMode(game), test.switches);
    EXPECT_EQ(IsAsked(game), test.switches);
  }
}

TEST(DebugGesture, CountsOnceUntilAllFingersAreLifted) {
  Game game({}, Game::Until::LoadingScreen, BuiltAs(BuildEnvironment::Staging));
  Hold(game, 3);
  // Closes the question while the three fingers are still down. Two seconds more would switch the
  // mode back or ask again if a held gesture counted twice.
  game.player.PressBack();
  game.Run(2);
  EXPECT_TRUE(IsDebugMode(game));
  EXPECT_FALSE(IsAsked(game));

  Lift(game, 3);
  Hold(game, 3);
  EXPECT_FALSE(IsDebugMode(game));
}

TEST(DebugGesture, SwitchesTheEditorsDebugModeOffBeyondTheRestart) {
  Game game(Editor());
  EXPECT_TRUE(IsDebugMode(game));
  game.app.device.phone.keys.Press(Key::D);
  game.player.Tap(Words("General_Button_Yes"));
  // The first session is the start of the game and the second is the restart, which must not turn
  // the editor's debug mode on again.
  game.RunUntil([&] { return game.Events("session_start").size() == 2; });
  EXPECT_FALSE(IsDebugMode(game));
}

TEST(LevelOverride, IsPlayedOnlyInTheEditor) {
  for (const bool isEditor : {true, false}) {
    Game game(isEditor ? Editor() : HeadlessSetup());
    const auto turns = [&] {
      const MapLevel& level = *game.Get<MapStateService>()->CurrentMapLevels().front();
      return game.Await(game.Get<IDedoduvaLevelConfigService>()->GetLevelConfig(level))->turns;
    };
    // Read before the override is stored, so that it holds the level's own number of turns. The
    // second call asks the service again without a restart.
    const int authored = turns();
    Dedoduva::LevelConfig other = StripedLevel();
    other.turns = 777;
    game.app.device.preferences.Set("override_level", WriteJson(other));
    EXPECT_EQ(turns(), isEditor ? 777 : authored);
  }
}

TEST(DebugRestedBooster, ComesFirstButNotInAReplay) {
  Game game;
  Container& container = *game.Get<Container>();
  MapLevel& level = *game.Get<MapStateService>()->CurrentMapLevels().front();
  const auto session = container.Create<CreateAndBindDedoduvaSessionCommand>()->Init(level).Execute();
  session->activeBoosters = {std::make_shared<Dedoduva::SmartBoosterConfig>()};
  container.Create<DebugAddRestedBonusBoosterCommand>()->Execute();
  // With a replay in the session the second command must add nothing, so two boosters remain
  // instead of three.
  session->replay = std::make_shared<Dedoduva::DedoduvaRecording>();
  container.Create<DebugAddRestedBonusBoosterCommand>()->Execute();
  ASSERT_EQ(session->activeBoosters.size(), 2u);
  // The cast to a reference throws if the first booster is of another type, so a wrong order fails
  // here as well.
  EXPECT_TRUE(dynamic_cast<Dedoduva::TurnBoosterConfig&>(*session->activeBoosters.front()).isRestedBonus);
}

TEST(TestComponents, FollowAFingerAndThrowOnTheKeyT) {
  Game game({.screen = {540, 960}}, Game::Until::LoadingScreen);
  Object& card = *Copy(*game.app.content.Get<Template>("examples/input_test")).Find("Card");
  game.app.Step();
  const Vec2 start = card.WorldPosition().XY();
  game.player.DragBetween(start, start + Vec2{100, 50}, 0.1);
  // On a screen 540 wide, a drag of 100 is expected to bring the card to 200 in its local units.
  EXPECT_NEAR(card.LocalPosition().x, 200, 1);
  EXPECT_THAT(game.app.log.Lines(LogKind::Log), testing::IsSupersetOf({"OnBeginDrag", "OnEndDrag"}));

  game.app.errorsAreExpected = true;
  game.app.device.phone.keys.Press(Key::T);
  game.app.Step();
  EXPECT_THAT(game.app.log.Lines(LogKind::Exception), testing::ElementsAre(testing::HasSubstr("'T' key")));
}

}  // namespace
}  // namespace Vexo::Pimlo
