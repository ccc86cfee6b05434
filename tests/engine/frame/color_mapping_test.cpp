/*
 * Checks that a seed shuffles a level's generic colors among themselves and that its goals follow
 * the same mapping.
 */
#include "engine/frame/color_mapping.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/frame/kinds.h"

namespace Vexo::Dedoduva {
namespace {

TEST(ColorMapping, PermutesTheGenericColorsOnly) {
  const std::vector<FaceColor> all(faceColors.begin(), faceColors.end());
  // Without generic colors the mapping leaves each color where it is.
  EXPECT_EQ(MapColors({}, 7), all);

  LevelConfig level;
  level.genericColors = {FaceColor::Cunning, FaceColor::Mechanical, FaceColor::Clumsy};
  level.goals = {{GoalType::Mechanical, 20}, {GoalType::Verbal, 5}, {GoalType::BoxObstacle, 3}};
  bool changed = false;
  for (int seed = 0; seed < 50; ++seed) {
    const std::vector<FaceColor> mapping = MapColors(level.genericColors, seed);
    EXPECT_TRUE(std::is_permutation(mapping.begin(), mapping.end(), all.begin(), all.end()));
    // These four are not among the level's generic colors and must map to themselves under any of
    // the seeds.
    for (FaceColor color : {FaceColor::Mental, FaceColor::Physical, FaceColor::Verbal, FaceColor::Turns})
      EXPECT_EQ(mapping[static_cast<std::size_t>(color)], color);
    // A single seed may happen to give the original order, so a change is asked of the 50 seeds
    // together.
    changed |= mapping != all;

    const std::vector<GoalConfig> goals = MapGoals(level, mapping);
    // Mechanical is the color at index 0, so the first goal follows mapping[0] and keeps its
    // amount.
    EXPECT_EQ(goals[0].type, ToGoalType(mapping[0]));
    EXPECT_EQ(goals[0].amount, 20);
    EXPECT_EQ(goals[1].type, GoalType::Verbal);
    EXPECT_EQ(goals[2].type, GoalType::BoxObstacle);
  }
  EXPECT_TRUE(changed);
}

}  // namespace
}  // namespace Vexo::Dedoduva
