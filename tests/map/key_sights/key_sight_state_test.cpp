/*
 * Checks the state of a key sight against a table of stars and medals, and the tracking id of a
 * challenge against ids with and without the map's prefix.
 */
#include "map/key_sights/key_sight_state.h"

#include <gtest/gtest.h>

#include "platform/record/record.h"
#include "state/levels/level.h"

namespace Vexo::Pimlo {
namespace {

TEST(KeySightState, FollowsFromStarsAndMedals) {
  using enum KeySightState;
  // The threshold is 25, so 24 stars leave a sight locked and 25 meet it. Once it is unlocked,
  // stars no longer matter.
  const struct {
    bool isUnlocked;
    int stars, medals, keyMedal;
    KeySightState expected;
  } cases[] = {
      {false, 24, 0, 2, Locked},         {false, 25, 0, 2, MeetsRequirements}, {true, 0, 1, 2, KeyAvailable},
      {true, 25, 2, 2, LevelsAvailable}, {true, 25, 0, 0, LevelsAvailable},    {true, 25, 5, 2, Complete},
  };
  for (const auto& each : cases) {
    MapLevelConfig config;
    // Medals count from one and rewards from zero. With 0 the challenge has no key.
    if (each.keyMedal)
      config.badgeRewards[each.keyMedal - 1] =
          ReadJson<RewardConfig>(R"({"Type": "Currency", "SubType": "Keys", "Amount": 1})");
    MapLevelState progress{.medals = each.medals};
    const ChallengeLevel challenge(1, config, &progress, false);
    EXPECT_EQ(StateOfKeySight({.requiredStars = 25}, each.isUnlocked, each.stars, challenge), each.expected)
        << "case " << &each - cases;
  }
}

TEST(KeySightState, AChallengeIsTrackedByItsLandmarkAndBoard) {
  EXPECT_EQ(GetLevelTrackingId("001_town", "001_town_clock_tower", "l_1002_3"), "clock_tower_3");
  EXPECT_EQ(GetLevelTrackingId("001_town", "001_town_well", "gala_3"), "well_gala_3");
  // An id without the map's prefix leaves the landmark's name empty.
  EXPECT_EQ(GetLevelTrackingId("001_town", "well", "l_1002_0"), "_0");
}

}  // namespace
}  // namespace Vexo::Pimlo
