/*
 * Tests the limits of the resource counts and what is remembered of the popups and tutorials
 * shown. The counts are changed on a bare state with a service of its own, while the remembered
 * values go through a saved game and a second start.
 */
#include <limits>

#include "state/player/game_state_info_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterType;

TEST(Resources, CountsStayBetweenZeroAndTheLargestNumber) {
  constexpr int most = std::numeric_limits<int>::max();
  // A negative stored count is taken as 0, so -2 and 3 make 3 with one report. An addition stops
  // at the largest number instead of overflowing, and removing 10 from 4 leaves 0 with a report.
  const struct {
    std::optional<int> stored;
    int change, result;
    std::size_t reports;
  } cases[] = {{{}, 5, 5, 0},  {-2, 3, 3, 1},  {most - 1, 5, most, 0}, {4, -4, 0, 0},
               {4, -10, 0, 1}, {{}, -1, 0, 1}, {{}, -3, 0, 2},         {-most, -5, 0, 1}};
  Headless app;
  for (const auto& c : cases) {
    ResourcesState state;
    if (c.stored) state.boosters[BoosterType::Smart] = *c.stored;
    ResourcesStateService resources;
    resources.Init(state);
    // Read after Init, so the report about a stored -2 has to come from the change itself.
    const std::size_t reportsBefore = app.services.crashReports.Reports().size();
    if (c.change > 0)
      resources.Add(BoosterType::Smart, c.change);
    else
      resources.Remove(BoosterType::Smart, -c.change);
    EXPECT_EQ(state.boosters[BoosterType::Smart], c.result) << "case " << &c - cases;
    EXPECT_EQ(app.services.crashReports.Reports().size() - reportsBefore, c.reports) << "case " << &c - cases;
  }
}

using PlayerInfoTest = SmallTourTest;

TEST_F(PlayerInfoTest, RemembersWhatWasShown) {
  Start();
  Get<GameStateInfoService>().SetUpdatePopupShownVersion({2, 7, 3});
  Get<GameStateInfoService>().AddToPlayedTutorials("First");
  Get<GameStateInfoService>().AddToPlayedTutorials("Second");
  game->app.Step();
  Start();
  EXPECT_THAT(Get<GameStateInfoService>().GetPlayedTutorials(), testing::ElementsAre("First", "Second"));
  // Only the first two numbers of the version are kept: 2.7.3 comes back as 2.7.0.0.
  EXPECT_EQ(Get<GameStateInfoService>().UpdatePopupShownVersion(), Version(2, 7, 0, 0));
}

}  // namespace Vexo::Pimlo
