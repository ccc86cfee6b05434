#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

std::vector<Cell> Targets(const Play& play) {
  std::vector<Cell> cells;
  for (const DedoduvaEntity* kite : play.context.GetGroup(DedoduvaMatcher::SmartBlaster))
    if (const DedoduvaEntity* target = kite->SmartBlaster().target)
      cells.push_back(target->Position().VectorInt());
  return cells;
}

// Fires the blaster in a corner, and waits until its kites have chosen.
std::vector<Cell> FireAt(LevelConfig level, const std::vector<GoalConfig>& goals, CheckResult result) {
  level.goals = goals;
  Put(level, {0, 0}, "B0");
  Play play(level);
  play.Token({0, 0})->AddGroup(result, 0);
  play.Run(62);
  return Targets(play);
}

TEST(SmartBlaster, SendsKitesToWhatTheFirstOpenGoalAsksFor) {
  using testing::Each;
  using testing::ElementsAre;
  LevelConfig level = QuietLevel();
  Put(level, {6, 6}, "5");
  Put(level, {2, 7}, "5");
  Put(level, {4, 4}, "0/B1");
  Put(level, {5, 1}, "0/I1");
  const auto one = CheckResult::SmartBlasterTriggered;
  const GoalConfig ice{GoalType::IceObstacle, 1}, verbal{GoalType::Verbal, 5}, jewel{GoalType::Jewel, 1};
  EXPECT_THAT(FireAt(level, {ice, verbal}, one), ElementsAre(Cell{5, 1}));
  EXPECT_THAT(FireAt(level, {jewel, ice}, one), ElementsAre(Cell{4, 4})) << "jewels may lie under boxes";
  // Each has a target of its own, and the third takes what is left.
  const std::vector<Cell> cells = FireAt(level, {verbal}, CheckResult::SmartBlasterDoubleTriggered);
  ASSERT_EQ(cells.size(), 3u);
  EXPECT_THAT((std::vector{cells[0], cells[1]}), testing::UnorderedElementsAre(Cell{6, 6}, Cell{2, 7}));
  EXPECT_EQ(cells[2], (Cell{4, 4}));
}

// A shuffle that was asked for waits until the kites have gone.
TEST(SmartBlaster, EndsWhereNothingIsLeftToHit) {
  for (bool isShuffled : {false, true}) {
    Play play(LevelFromRows(R"(
        - - - - - - - -   - - - - - - - -   - - - - - - - -   - - - - - - - -
        - - - - - - - -   - - - - - - - -   - - - - - - - -   B0 - - - - - - -)"));
    ASSERT_TRUE(play.Rest());
    play.Tap({0, 0});
    play.Tap({0, 0});
    play.context.SetForcedShuffle(isShuffled);
    EXPECT_TRUE(play.Rest());
    EXPECT_TRUE(play.context.GetGroup(DedoduvaMatcher::SmartBlaster).Empty());
  }
}

}  // namespace
}  // namespace Vexo::Dedoduva
