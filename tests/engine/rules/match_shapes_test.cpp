#include "engine/rules/match_shapes.h"

#include <gtest/gtest.h>

#include "platform/base/error.h"
#include "tests/engine/frame/small_board.h"

namespace Vexo::Dedoduva {
namespace {

using namespace PotentialMatchShapes;

TEST(Shape, IsMeasuredByItsBox) {
  const Shape corner("-----XXX-------X-------X");
  EXPECT_EQ(corner.GetPosition(), (Cell{5, 0}));
  EXPECT_EQ((Cell{corner.GetWidth(), corner.GetHeight()}), (Cell{3, 3}));
  const Shape moved = corner.MovedTo({0, 5});
  EXPECT_EQ(moved.GeneratePositions(), (std::vector<Cell>{{2, 5}, {2, 6}, {0, 7}, {1, 7}, {2, 7}}));
  EXPECT_EQ(moved.MovedTo({5, 0}), corner);

  const Shape empty;
  EXPECT_EQ(empty.GetPosition(), (Cell{-1, -1}));
  EXPECT_EQ(empty.GetWidth() + empty.GetHeight(), 0);
  EXPECT_FALSE(corner.Contains(empty) || empty.Contains(corner) || empty.Match(corner).IsSet());
  EXPECT_EQ(Shape("---x"), Shape("---X"));
  EXPECT_THROW(Shape("--O"), Error);
  EXPECT_THROW(Shape("--OX"), Error);
}

TEST(Shape, FitsWestBeforeSouth) {
  const Shape row(std::vector<Cell>{{1, 4}, {2, 4}, {6, 0}, {7, 0}, {7, 1}, {0, 2}});
  EXPECT_EQ(row.Match(Shape("XX")), Shape(std::vector<Cell>{{1, 4}, {2, 4}}));
  EXPECT_EQ(row.FindPlacements(Shape("XX")).CountSetBits(), 2) << "a row ends at the edge of the board";
}

TEST(MatchShapes, PreferTheMightierBlaster) {
  const struct {
    std::vector<Cell> group;
    BlasterType blaster;
    std::vector<Cell> match;
  } groups[] = {
      {{{1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}, {6, 0}},
       BlasterType::Color,
       {{1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}}},
      {{{0, 0}, {1, 0}, {2, 0}, {3, 0}, {3, 1}, {3, 2}},
       BlasterType::Bomb,
       {{1, 0}, {2, 0}, {3, 0}, {3, 1}, {3, 2}}},
      {{{0, 0}, {1, 0}, {2, 0}, {3, 0}}, BlasterType::LineV, {{0, 0}, {1, 0}, {2, 0}, {3, 0}}},
      {{{4, 4}, {5, 4}, {4, 5}, {5, 5}, {4, 6}, {5, 6}},
       BlasterType::Smart,
       {{4, 4}, {5, 4}, {4, 5}, {5, 5}}},
      {{{4, 4}, {5, 4}}, BlasterType::None, {}},
  };
  for (const auto& [group, blaster, match] : groups) {
    const MatchShapeData found = GetMatchShapeDataByBlasterPriority(Shape(group));
    EXPECT_EQ(found.blaster, blaster);
    EXPECT_EQ(found.shape, Shape(match));
    EXPECT_EQ(HasMatch(Shape(group)), found.shape.IsSet());
  }
}

// After its move, a pattern is exactly one match and makes the blaster of its group.
TEST(PotentialMatchShapes, CompleteWhatTheyPromise) {
  const struct {
    const std::vector<PotentialMatchShapeData>& patterns;
    std::vector<BlasterType> blasters;
  } groups[] = {{colorMatches, {BlasterType::Color}},
                {bombMatches, {BlasterType::Bomb}},
                {lineMatches, {BlasterType::LineV, BlasterType::LineH}},
                {squareMatches, {BlasterType::Smart}},
                {defaultMatches, {BlasterType::None}}};
  for (const auto& [patterns, blasters] : groups)
    for (const PotentialMatchShapeData& pattern : patterns) {
      const Shape before = pattern.shape.MovedTo({0, 0});
      EXPECT_FALSE(HasMatch(before)) << before.ToString();
      EXPECT_TRUE(before.HasTokenAt(pattern.inputFrom) && !before.HasTokenAt(pattern.inputTo))
          << before.ToString();
      Shape after = before;
      after.ResetToken(pattern.inputFrom);
      after.SetToken(pattern.inputTo);
      const MatchShapeData match = GetMatchShapeDataByBlasterPriority(after);
      EXPECT_EQ(match.shape, after) << before.ToString();
      EXPECT_NE(std::find(blasters.begin(), blasters.end(), match.blaster), blasters.end())
          << before.ToString();
      EXPECT_TRUE(HasPotentialMatch(before, ~Shape()));
    }
}

TEST(PotentialMatch, PutsTheColorsOfOpenGoalsFirst) {
  SmallBoard board({"0"});
  board.AddGoal(GoalType::Cunning, 1);
  board.AddGoal(GoalType::Physical, 1);
  DedoduvaEntity* complete = board.AddGoal(GoalType::Verbal, 1);
  complete->ReplaceGoalProgress(1, 1);
  EXPECT_EQ(OrderColors(board.context.AllGoals().goals),
            (std::vector{FaceColor::Physical, FaceColor::Cunning, FaceColor::Mechanical, FaceColor::Mental,
                         FaceColor::Clumsy, FaceColor::Verbal, FaceColor::Turns}));
}

TEST(PotentialMatch, NamesTheMove) {
  SmallBoard board({"0.01",  //
                    "1011",  //
                    "2 33"});
  const Core::Grid& grid = board.context.Grid();
  const auto find = [&](Cell filter = {}) {
    return FindPotentialMatch(grid, CreateColorShapes(grid, board.context.AllGoals().goals), defaultMatches,
                              filter);
  };
  MatchData match = find();
  EXPECT_EQ(match.primary, board.TokenAt(1, 1)) << "onto the empty square";
  EXPECT_EQ(match.direction, Direction::N);
  EXPECT_EQ(match.others, (Tokens{board.TokenAt(0, 2), board.TokenAt(2, 2)}));
  EXPECT_EQ(find({2, 1}).primary, nullptr);

  board.AddGoal(GoalType::Mental, 1);
  board.TokenAt(1, 1)->SetSwappable(false);
  EXPECT_EQ(find().primary, nullptr) << "the way of the other move leads through it";
}

}  // namespace
}  // namespace Vexo::Dedoduva
