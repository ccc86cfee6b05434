#include "engine/frame/input/trial.h"

#include <gtest/gtest.h>

namespace Vexo::Dedoduva {

// Two islands without refill: three pieces that one move clears, and a rocket far away from them.
static LevelConfig OneMoveAndARocket(int wantedPieces) {
  LevelConfig level;
  level.turns = 5;
  level.goals = {{GoalType::Mechanical, wantedPieces}};
  level.weights = {{.pool = {{.amount = 1}}}};
  level.board = CellLayer<std::optional<SquareObjectConfig>>(8);
  for (int x : {0, 1, 3}) level.board[{x, 0}] = {SquareObjectKind::Piece, 0};
  level.board[{2, 0}] = {SquareObjectKind::Piece, 1};
  level.board[{7, 7}] = {SquareObjectKind::Blaster, static_cast<int>(BlasterType::LineH)};
  return level;
}

TEST(Trial, CountsTheBlastersThatGoOffAfterTheWin) {
  const Trial trial = PlayTrial(std::make_shared<LevelConfig>(OneMoveAndARocket(3)), "islands", 1);
  EXPECT_TRUE(trial.IsWon());
  EXPECT_EQ(trial.turnsLeft, 4);
  EXPECT_EQ(trial.blasters, 1);
}

TEST(Trial, TellsALossForLackOfSpace) {
  const Trial trial = PlayTrial(std::make_shared<LevelConfig>(OneMoveAndARocket(4)), "islands", 1);
  EXPECT_FALSE(trial.IsWon());
  EXPECT_TRUE(trial.IsOutOfSpace());
}

TEST(Trial, FindsTheThresholdThatHalfReach) {
  EXPECT_EQ(FindHalfwayThreshold(std::vector{9, 2, 7, 4}), 7);
  EXPECT_EQ(FindHalfwayThreshold(std::vector{3, 3, 3, 3, 3, 8, 8}), 8);  // nearer than all seven
  EXPECT_EQ(FindHalfwayThreshold(std::vector{0, 0, 0}), 1);              // no star is given away
}

}  // namespace Vexo::Dedoduva
