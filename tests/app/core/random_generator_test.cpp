/*
 * Checks that the random sequence is reproducible: known noise values, one position for each draw,
 * and the same start in a fresh process.
 */
#include "app/core/random_generator.h"

#include <gtest/gtest.h>

#include "platform/base/per_process.h"

namespace Vexo::Pimlo {

TEST(RandomGenerator, ReadsThePublishedNoise) {
  EXPECT_EQ(SquirrelRandomGenerator::Squirrel3(0, 0), 436901570u);
  EXPECT_EQ(SquirrelRandomGenerator::Squirrel3(1, 0), 725778245u);
}

TEST(RandomGenerator, EveryDrawTakesOnePosition) {
  SquirrelRandomGenerator one, other;
  one.Init(-1);
  other.Init(-1);
  // Ranges with a single possible result still use up a position. Skipping it would shift the
  // numbers that follow.
  EXPECT_EQ(one.NextInt(0), 0);
  EXPECT_EQ(one.Range(5, 5), 5);
  EXPECT_EQ(one.Range(2.f, 2.f), 2.f);
  for (int i = 0; i < 3; i++) other.NextFloat();
  EXPECT_EQ(one.NextInt(1'000'000), other.NextInt(1'000'000));
}

TEST(RandomGenerator, EveryStartBringsTheSameSequence) {
  SquirrelRandomGenerator first;
  first.Init(218450784);
  const int expected = first.NextInt(1'000'000);
  // Puts the values of the process back to their start, so the next generator begins with the
  // default seed.
  PerProcessValue::ResetAll();
  EXPECT_EQ(RandomGenerator().NextInt(1'000'000), expected);
  EXPECT_NE(RandomGenerator().NextInt(1'000'000), expected);  // after a restart within the process
}

}  // namespace Vexo::Pimlo
