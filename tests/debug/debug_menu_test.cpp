/*
 * Opens the debug menu in a running game and presses its buttons, then checks the effect in the
 * state services, the log of events or the services of the device. The fixture starts from a saved
 * game and opens the menu before a test begins. Several buttons restart the game, so those tests
 * wait for a new session, and open the menu again if they need it afterwards. Services are fetched
 * from the game again after such a restart.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/account/authentication_service.h"
#include "app/config/app_info.h"
#include "app/config/segmentation_service.h"
#include "app/core/time_service.h"
#include "debug/menu/popup_debug_scene_controller.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/player/game_state_info_service.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

// The real game in the editor, on the map of Velmora. The menu is opened and pressed as a tester would.
class DebugMenuTest : public testing::Test {
 protected:
  static constexpr const char* inVelmora = R"({"Maps": [{"MapId": "000_vnq_tutorial"},
    {"MapId": "001_vnq_zandrel"}, {"MapId": "002_vnq_velmora", "LastPlayedLevelNumber": 3}]})";

  // The game is a member and therefore already at its first screen when this body runs.
  DebugMenuTest() { Open(); }

  void Open() {
    game.player.Tap("SettingsButton");
    game.player.Tap("DebugButton");
    // Waits until the export button can be tapped, as the menu isn't ready at the moment of the
    // tap that opens it.
    game.RunUntil([&] { return game.player.CanTap("ExportButton"); });
  }
  // Some rows lie outside the visible part of the menu, so the button is scrolled into reach
  // before the tap.
  void Press(const Element& button) {
    game.player.ScrollTo(button);
    game.player.Tap(button);
  }
  void PressAndRestart(const Element& button) {
    const auto sessions = [&] { return game.Events("session_start").size(); };
    // Counted before the press, so that a restart that begins at once is still noticed as one
    // session more.
    const std::size_t before = sessions();
    Press(button);
    game.RunUntil([&] { return sessions() > before; }, 30);
    game.AwaitStart();
  }
  static Element Location(const char* number) { return Element("Location").Near(number); }

  // Looked up on each call, so a test keeps no reference to a service from before a restart.
  MapStateService& Maps() { return *game.Get<MapStateService>(); }
  std::string UserId() { return game.Get<IAuthenticationService>()->GetUserId(); }

  Game game{Game::Saved{inVelmora}, Game::Until::FirstScreen, {.phone = {.arguments = {"--editor"}}}};
};

TEST_F(DebugMenuTest, HandsOutCardsAndSetsTheStamina) {
  // Adds up the amounts rather than the entries, since a card that the player already owns raises
  // an amount without adding an entry.
  const auto cards = [&] {
    int sum = 0;
    for (const auto& [id, amount] : game.Get<CollectibleStateService>()->GetCollectibles()) sum += amount;
    return sum;
  };
  const int before = cards();
  Press(Words("Get Random Collectible"));
  EXPECT_EQ(cards(), before + 10);

  RestedBonusStateService& stamina = *game.Get<RestedBonusStateService>();
  const int full = stamina.MaxStamina();
  // The order matters, because each press starts from what the last one left. "1 Stamina" brings a
  // full stamina down to 1 but leaves an empty one at 0.
  for (const auto& [button, amount] : {std::pair{"Decrement Stamina", full - 1},
                                       {"Increment Stamina", full},
                                       {"1 Stamina", 1},
                                       {"Deplete Stamina", 0},
                                       {"1 Stamina", 0}}) {
    Press(Words(button));
    EXPECT_EQ(stamina.GetAmount(), amount) << button;
  }
}

TEST_F(DebugMenuTest, MovesTheClockUntilTheRestart) {
  // The device's clock is taken off, so the time that passes during the presses doesn't count and
  // only the shift remains.
  const auto ahead = [&] { return game.Get<TimeService>()->UtcNow() - game.app.clock.UtcNow(); };
  int sum = 0;
  for (const auto& [button, minutes] : {std::pair{"1 m", 1},
                                        {"5 m", 5},
                                        {"10 m", 10},
                                        {"30 m", 30},
                                        {"1 h", 60},
                                        {"6 h", 360},
                                        {"24 h", 1444}}) {
    Press(Element("Choice").Near(button));
    // The shifts add up: after "1 m" and "5 m" the game is 6 minutes ahead, and after "10 m" it is
    // 16.
    EXPECT_EQ(ahead(), Span::Minutes(sum += minutes)) << button;
  }
  PressAndRestart(Words("Hard reload"));
  EXPECT_EQ(ahead(), Span());
}

TEST_F(DebugMenuTest, GivesEachChoiceOfARowItsOwnColour) {
  const auto rows = game.app.Find("PopupDebug")->AllBelow<MultipleDebugButton>();
  MultipleDebugButton& row = *rows.back();
  const std::vector<Colour> colours{{1, 0, 0, 1}, {0, 0, 1, 1}};
  // Gives an existing row new choices. The second function refers to the local colours, which must
  // therefore outlive the run below.
  row.InitView(
      "Side", 2, [](int i) { return std::to_string(i); }, [&](int i) { return colours.at(i); });
  game.Run(0.5);
  std::vector<Colour> shown;
  // Buttons that aren't running are passed over, since the row may hold more of them than its two
  // choices use.
  for (const ClickButton* button : row.Owner().AllBelow<ClickButton>())
    if (button->IsRunning()) shown.push_back(button->GetImage()->GetColour());
  EXPECT_EQ(shown, colours);
}

TEST_F(DebugMenuTest, TravelsAheadAndBack) {
  PressAndRestart(Location("8"));
  EXPECT_EQ(Maps().CurrentMapId(), "008_zdm_morvessa");
  // The restart has closed the menu. Once the player is at location 8, the one before it can be
  // chosen too.
  Open();
  EXPECT_TRUE(game.player.CanTap(Location("7")));
  PressAndRestart(Location("1"));
  EXPECT_EQ(Maps().LatestMapId(), "001_vnq_zandrel");
  // Travelling back also takes the progress back: the latest map is the first after the tutorial,
  // and the levels count from 1 again.
  EXPECT_EQ(Maps().LatestGlobalLevelNumber(), 1);
}

TEST_F(DebugMenuTest, ClearsTheTutorials) {
  // A tutorial is entered first, so that the empty list afterwards is the work of the button.
  game.Get<GameStateInfoService>()->AddToPlayedTutorials("StartGameTutorial");
  PressAndRestart(Words("Clear Tutorials"));
  EXPECT_THAT(game.Get<GameStateInfoService>()->GetPlayedTutorials(), ElementsAre());
}

TEST_F(DebugMenuTest, ResetsTheGameOfTheSamePlayer) {
  const std::string player = UserId();
  PressAndRestart(Words("Reset GameState"));
  EXPECT_EQ(Maps().LatestMapId(), "000_vnq_tutorial");
  EXPECT_EQ(UserId(), player);
}

TEST_F(DebugMenuTest, BeginsAsAnotherPlayer) {
  const std::string player = UserId();
  PressAndRestart(Words("New game with new ID"));
  EXPECT_EQ(Maps().LatestMapId(), "000_vnq_tutorial");
  EXPECT_NE(UserId(), player);
}

TEST_F(DebugMenuTest, RaisesErrorsThatReachTheErrorScreen) {
  game.app.errorsAreExpected = true;
  for (const auto& [button, message] :
       {std::pair{"Throw Exception", "Debug Menu Test"}, {"Log Error", "Log Debug Menu Error"}}) {
    Press(Words(button));
    game.player.WaitToSee("DebugError/Panel");
    EXPECT_THAT(game.app.ShownTexts(), Contains(HasSubstr(message)));
    game.player.Tap("DebugError/Panel/Buttons/Restart");
    // The error screen restarts the game, so the menu must be opened again for the second button.
    game.AwaitStart();
    Open();
  }
}

TEST_F(DebugMenuTest, TellsAndSharesWhoIsPlaying) {
  const std::string token = "Instance ID Token:\n" + game.Get<ISegmentationService>()->InstanceIdToken();
  EXPECT_THAT(game.app.ShownTexts(), testing::IsSupersetOf(std::vector<std::string>{
                                         "Segments:\nSpend: False\nChurn: False", token}));
  game.player.Tap("ExportButton");
  // The shared text is the full info, an empty line and the same token that the menu shows.
  EXPECT_EQ(game.app.services.shareSheet.LastShared()->text,
            game.Get<AppInfo>()->GetFullInfoString() + "\n\n" + token);
  Press(Words("Dashboard"));
  EXPECT_THAT(game.app.openedUrls,
              ElementsAre("https://dashboard.theatre.example/player/release/" + UserId()));
}

TEST_F(DebugMenuTest, IsBuiltAnewForEveryShowing) {
  const char* exportButton = "Export last Dedoduva Recording";
  const std::vector<std::string> before = game.app.ShownTexts();
  EXPECT_THAT(before, Not(Contains(exportButton)));
  game.player.PressBack();
  // The file is written while the menu is closed, and its button must appear at the next showing.
  game.app.device.files.Write("recordings.json", "{}");
  game.player.Tap("DebugButton");

  Press(Words(exportButton));
  EXPECT_THAT(game.app.services.shareSheet.LastShared()->files, ElementsAre(EndsWith("/recordings.json")));
  // Exactly one text more shows that the rows of the first showing were not kept and added to.
  EXPECT_EQ(game.app.ShownTexts().size(), before.size() + 1);
}

}  // namespace
}  // namespace Vexo::Pimlo
