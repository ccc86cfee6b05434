/*
 * Checks the list helpers for their results and for the number of random draws they take, since an
 * extra draw would shift all later ones from the same generator.
 */
#include "engine/frame/lists.h"

#include <gtest/gtest.h>

#include <numeric>

namespace Vexo::Dedoduva {
namespace {

// How many steps the generator was taken on.
int Steps(SeededRandom& random, int seed) {
  // Takes one more draw and looks for its place in a fresh sequence of the same seed, so the
  // generator moves on by one. The answer is -1 if 100 steps do not suffice.
  const double next = random.NextDouble();
  SeededRandom counted(seed);
  for (int steps = 0; steps < 100; ++steps)
    if (counted.NextDouble() == next) return steps;
  return -1;
}

TEST(Lists, ShuffleWithOneDrawLessThanThereAreElements) {
  for (int count = 0; count < 6; ++count) {
    std::vector<int> list(static_cast<std::size_t>(count));
    std::iota(list.begin(), list.end(), 0);
    const std::vector<int> sorted = list;
    SeededRandom random(3);
    Shuffle(list, random);
    // Five elements take four draws; none or one take no draw.
    EXPECT_EQ(Steps(random, 3), std::max(0, count - 1));
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, sorted);
  }
}

TEST(Lists, LeaveNoElementInItsPlaceWhenDeranged) {
  for (int seed = 0; seed < 20; ++seed) {
    std::vector<int> list{0, 1, 2, 3};
    SeededRandom random(seed);
    Derange(list, random);
    for (int i = 0; i < 4; ++i) EXPECT_NE(list[static_cast<std::size_t>(i)], i) << seed;
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, (std::vector{0, 1, 2, 3}));
  }
}

TEST(Lists, AnswerForAnEmptyOne) {
  SeededRandom random(3);
  EXPECT_EQ(Pick(std::vector<int>{}, random), 0);
  EXPECT_EQ(Steps(random, 3), 0);
  // An index out of range gives the nearest element, and an empty list the default value.
  EXPECT_EQ(Clamp(std::vector<int>{}, 2), 0);
  EXPECT_EQ(Clamp(std::vector{4, 5}, -5), 4);
  EXPECT_EQ(Clamp(std::vector{4, 5}, 9), 5);
}

}  // namespace
}  // namespace Vexo::Dedoduva
