/*
 * Checks the tutorials that have the player choose a booster before a level and start with it for
 * free. Each test sets the progress, opens the map and taps its way to the popup. The proof is in
 * the `level_start` event, which carries the boosters in play and the player's stock.
 */
#include "map/key_sights/key_sight_controller.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"
#include "tests/support/levels.h"
#include "tests/tutorial/tutorial_test.h"

namespace Vexo::Pimlo {
namespace {

using namespace Shortcuts;
using Dedoduva::BoosterType;
using BoosterTutorials = TutorialTest;

TEST_F(BoosterTutorials, EachBoosterIsChosenAndPlayedForFreeAtItsLevel) {
  struct Case {
    int level;
    BoosterType type;
    std::string name, parameter;
  };
  const Case cases[] = {{5, BoosterType::Placement, "PlacementBoosterTutorial", "booster_placement"},
                        {6, BoosterType::Smart, "SmartBoosterTutorial", "booster_smart"},
                        {7, BoosterType::Turns, "TurnsBoosterTutorial", "booster_turns"}};
  auto& resources = *game->Get<ResourcesStateService>();
  for (const auto& [level, type, name, parameter] : cases) {
    SCOPED_TRACE(name);
    // Local numbers begin at 0 and the buttons at 1: for level 5 the progress is 4, and "Level5"
    // is tapped.
    Progress(*game, zandrel, level - 1);
    // With an empty stock, a booster in play can only be the one that the tutorial gives.
    resources.Remove(type, resources.GetAmount(type));
    OpenMap(*game);
    ThePlayer().Tap("Level" + std::to_string(level) + "/Body/Button");
    AwaitStep("Tutorial_GenericBooster_Header1");
    ThePlayer().PressBack();
    EXPECT_FALSE(ThePlayer().CanTap("PopupPlayDedoduva/Panel/ConfirmButton"));

    // Events of earlier rounds stay in the list, so the test waits for it to grow before it reads
    // the last one.
    const auto starts = [&] { return game->Events("level_start"); };
    const std::size_t before = starts().size();
    ThePlayer().FollowTutorial();
    ThePlayer().FollowTutorial();
    game->RunUntil([&] { return starts().size() > before; });
    EXPECT_EQ(starts().back()[parameter], 1);
    EXPECT_EQ(starts().back()["inventory_" + parameter], 0);
    EXPECT_THAT(Played(), testing::Contains(name));
  }
}

TEST_F(BoosterTutorials, NoneStartsWhereItsBoosterCouldNotBePlayed) {
  const std::pair<const char*, std::function<void()>> hindrances[] = {
      {"the booster opens later", [&] { *Config().unlocking.feature.Find("PlacementBooster") = 9; }},
      {"no life is left", [&] {
         LevelDriver driver(*game);
         driver.UseLives();
         driver.SetStamina(0);
       }}};
  for (const auto& [name, happen] : hindrances) {
    SCOPED_TRACE(name);
    Start();
    Progress(*game, zandrel, 4);
    happen();
    OpenMap(*game);
    ThePlayer().Tap("Level5/Body/Button");
    game->RunUntil([&] { return ThePlayer().CanTap("PopupPlayDedoduva/Panel/ConfirmButton"); });
    // The popup is ready by now; the extra time is for a tutorial that would start late.
    game->Run(1);
    EXPECT_FALSE(Tutorials().HasCurrentTutorial());
  }
}

// Challenges have numbers of their own, and the tutorial is told only the number.
TEST_F(BoosterTutorials, OneThatWasMissedIsPlayedAtTheChallengeOfItsNumber) {
  Progress(*game, velmora, -1);
  UnlockKeySight(*game, 0);
  UnlockKeySight(*game, 1);
  UnlockKeySight(*game, 2);
  // The rest relies on this: the second challenge bears the number 5, at which the placement
  // booster is introduced in the test above. If the tour changes, the test stops here instead of
  // failing obscurely.
  ASSERT_EQ(Maps(*game).CurrentChallengeLevels().at(1)->globalLevelNumber, 5);
  OpenMap(*game);
  ThePlayer().Tap(KeySight(*game, 1).Button());
  ThePlayer().Tap("ChallengeButton/Button");
  AwaitStep("Tutorial_PlacementBooster_Body1");
  ThePlayer().FollowTutorial();
  ThePlayer().FollowTutorial();
  // No level has been started before in this test, so the first event is the challenge's own.
  game->RunUntil([&] { return !game->Events("level_start").empty(); });
  EXPECT_EQ(game->Events("level_start").back()["booster_placement"], 1);
  EXPECT_THAT(Played(), testing::Contains("PlacementBoosterTutorial"));
}

}  // namespace
}  // namespace Vexo::Pimlo
