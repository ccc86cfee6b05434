#include <gtest/gtest.h>

#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

Play PlayQuietLevel() {
  LevelConfig level = QuietLevel();
  Put(level, {7, 7}, "B3");
  return Play(level);
}

// Pieces may be on their way when the player gets blasters together with new turns.
TEST(Placement, TakesThePlaceOfAPieceThatIsBeingSwapped) {
  for (int ticks = 0; ticks < 30; ++ticks) {
    Play play = PlayQuietLevel();
    ASSERT_TRUE(play.Rest());
    play.Swipe({3, 3}, Direction::E);
    play.Run(ticks);
    play.Square({3, 3})->AddPlacementBlaster(BlasterType::Bomb);
    ASSERT_TRUE(play.Rest());
    ASSERT_TRUE(play.Token({3, 3}) && play.Token({3, 3})->HasBlaster()) << ticks << "\n" << play.Rows();
    for (const DedoduvaEntity* token : play.context.GetGroup(DedoduvaMatcher::Token))
      ASSERT_EQ(token->Location().square->Content().sqob, token) << ticks << "\n" << play.Rows();
  }
}

TEST(Placement, SparesWhatAGoalMayNeed) {
  LevelConfig level = QuietLevel();
  Put(level, {3, 3}, "D0");
  Play play(level);
  play.Square({3, 3})->AddPlacementBlaster(BlasterType::Bomb);
  ASSERT_TRUE(play.Rest());
  EXPECT_TRUE(play.Token({3, 3})->HasDonut());
  EXPECT_EQ(play.context.GetGroup(DedoduvaMatcher::Blaster).Count(), 1);
}

TEST(NewBlaster, IsSafeForAMoment) {
  Play play = PlayQuietLevel();
  ASSERT_TRUE(play.Rest());
  play.Square({3, 3})->AddPlacementBlaster(BlasterType::Bomb);
  while (!play.Token({3, 3}) || !play.Token({3, 3})->HasBlaster()) play.Run(1);
  DedoduvaEntity* blaster = play.Token({3, 3});
  play.Run(44);
  EXPECT_TRUE(blaster->HasSpawnProtectedBlaster());
  play.Run(1);
  EXPECT_FALSE(blaster->HasSpawnProtectedBlaster());
}

}  // namespace
}  // namespace Vexo::Dedoduva
