// The beginning of the journey through the game, from the first start on a new device, by touches alone. The
// program `tour` plays the rest.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "state/maps/map_state_service.h"
#include "state/player/game_state_info_service.h"
#include "tests/support/traveller.h"

namespace Vexo::Pimlo {
namespace {

TEST(Journey, FromTheFirstStartToTheSecondLevelOfZandrel) {
  Game game(WithTutorials(), Game::Until::FirstScreen);
  const MapStateService& maps = *game.Get<MapStateService>();
  Traveller traveller(game);

  traveller.Travel([&] { return maps.CurrentMapId() == "001_vnq_zandrel"; });
  const MapStateController& hill = *maps.FindController("000_vnq_tutorial");
  EXPECT_TRUE(hill.IsKeySightUnlocked("000_vnq_tutorial_windmill"));
  EXPECT_TRUE(hill.ChallengeLevels().front()->IsMastered());
  EXPECT_EQ(game.app.services.analytics.Events("remote_download").back()["name"], "001_vnq_zandrel");
  EXPECT_TRUE(game.player.Sees(Words("001_vnq_zandrel_1")));

  traveller.Travel([&] { return maps.CurrentGlobalLevelNumber() == 2; });
  EXPECT_THAT(game.Get<GameStateInfoService>()->GetPlayedTutorials(),
              testing::UnorderedElementsAre(
                  "StartGameTutorial", "FirstLevelTutorial", "SmartBlasterTutorial", "BoxesTutorial",
                  "ColorBombTutorial", "KeysightTutorial1", "KeysightTutorial2", "IceTutorial",
                  "BoardsSpreadTutorial", "LifeRingTutorial", "NextDioramaButtonTutorial",
                  "PreviewDailyLoginTutorial", "DailyLoginTutorial", "PowerUpTutorial",
                  "PreviewTinkerTableTutorial", "TinkerTableTutorial"));
  EXPECT_THAT(game.app.services.crashReports.Reports(), testing::IsEmpty());
}

}  // namespace
}  // namespace Vexo::Pimlo
