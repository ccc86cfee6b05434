// The beginning of the journey through the game, from the first start on a new device, by touches alone. The
// program `tour` plays the rest.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/player/game_state_info_service.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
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

  // The start that spends the last stamina gets no extra turns, so the traveller has to rest before it.
  auto& resources = *game.Get<ResourcesStateService>();
  game.Get<IGameStateService>()->ExecuteTransaction([&] {
    resources.Remove({CurrencyType::Stamina, resources.GetAmount(CurrencyType::Stamina) - 1});
  });
  game.Get<RestedBonusStateService>()->RefreshTimer();
  std::set<std::size_t> boosterCounts;
  traveller.looking.Add([&](bool) {
    if (game.player.CanMove())
      boosterCounts.insert(GetCurrentDedoduvaSession(*game.Get<Container>())->activeBoosters.size());
  });
  traveller.Travel([&] { return maps.CurrentGlobalLevelNumber() == 2; });
  EXPECT_THAT(boosterCounts, testing::ElementsAre(1)) << "Every attempt has the booster of a rested player.";
  // A level that is lost brings its tutorial again.
  const std::vector<std::string> tutorials = game.Get<GameStateInfoService>()->GetPlayedTutorials();
  EXPECT_THAT(std::set(tutorials.begin(), tutorials.end()),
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
