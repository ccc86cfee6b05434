#include "engine/frame/random.h"

#include <gtest/gtest.h>

#include <limits>
#include <vector>

namespace Vexo::Dedoduva {
namespace {

std::vector<int> Draws(std::int32_t seed, int count, int end) {
  SeededRandom random(seed);
  std::vector<int> draws;
  for (int i = 0; i < count; ++i) draws.push_back(random.Next(end));
  return draws;
}

// Recordings replay only as long as these numbers stay.
TEST(SeededRandom, NeverChangesItsSequence) {
  EXPECT_EQ(Draws(1, 8, 1000), (std::vector{380, 994, 299, 621, 126, 789, 449, 225}));
  EXPECT_EQ(Draws(-1, 3, 1000), (std::vector{380, 994, 299}));
  EXPECT_NO_THROW(SeededRandom(std::numeric_limits<int>::min()).Next(10));
}

TEST(SeededRandom, TakesOneStepForEveryCall) {
  SeededRandom random(7), other(7);
  EXPECT_EQ(random.Next(0), 0);
  EXPECT_EQ(random.Next(5, 6), 5);
  EXPECT_EQ(random.Next(-3, -3), -3);
  random.NextDouble();
  for (int i = 0; i < 4; ++i) other.Next(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
  EXPECT_EQ(random.Next(1000000), other.Next(1000000));
}

TEST(SeededRandom, IsFairForEverySeed) {
  // The first draws of neighbouring seeds, and the draws of one seed: each value about equally often.
  std::vector<int> first(10), later(10);
  for (int seed = 0; seed < 10000; ++seed) ++first[Draws(seed, 1, 10)[0]];
  for (int draw : Draws(42, 10000, 10)) ++later[draw];
  for (int value = 0; value < 10; ++value) {
    EXPECT_NEAR(first[value], 1000, 150) << value;
    EXPECT_NEAR(later[value], 1000, 150) << value;
  }
}

}  // namespace
}  // namespace Vexo::Dedoduva
