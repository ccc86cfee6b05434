#include "tests/map/map_test.h"

namespace Vexo::Pimlo {
namespace {

using MapOverviewTest = MapTest;

TEST_F(MapOverviewTest, ListsWhatIsUnlockedAndTravelsThere) {
  StartInZandrel(2);
  Arrive();
  Player& player = game->player;
  player.Tap("MapOverviewButton");
  game->Run(1);
  EXPECT_THAT(game->app.ShownTexts(), testing::Contains(testing::ContainsRegex(": 6/12 .*: 2/4")));
  EXPECT_FALSE(player.Sees(Words("000_vnq_tutorial")));
  for (const Element& idle : {Words(zandrel), Words("PopupMapRequirements_Header")}) {
    EXPECT_TRUE(player.Sees(idle));
    EXPECT_FALSE(player.CanTap(idle));
  }

  Maps().SwitchMaps(velmora);
  Arrive();
  player.Tap("MapOverviewButton");
  player.Tap(Words("ButtonInfo_ComingSoon"));
  player.WaitToSee(Words("PopupMessage_Title_OutOfContent"));
  player.Tap(Words("General_Button_Ok"));
  player.Tap(Words(zandrel));
  player.Tap("ContinueButton");
  player.WaitToSee(ButtonOf("Level4"));
  EXPECT_EQ(Maps().CurrentMapId(), zandrel);
}

TEST_F(MapOverviewTest, OpensWithTheCurrentLocationInView) {
  Game tour;
  const std::string last = "008_zdm_morvessa";
  tour.Get<Container>()->Create<ProgressCheats>()->DebugSwitchMaps(last);
  tour.Await(tour.Get<Container>()->Create<LoadMapCommandAsync>()->Init({}).Execute());
  tour.player.Tap("MapOverviewButton");
  tour.Run(1);
  EXPECT_TRUE(tour.player.Sees(Words(last)));
  EXPECT_FALSE(tour.player.Sees(Words(zandrel)));
  for (const auto& report : tour.app.services.crashReports.Reports())
    EXPECT_THAT(report.message, testing::Not(testing::HasSubstr("No icon")));
}

}  // namespace
}  // namespace Vexo::Pimlo
