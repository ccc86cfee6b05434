/*
 * Counts how many ticks the game's countdowns take when time is subtracted in float steps.
 */
#include "engine/frame/constants.h"

#include <gtest/gtest.h>

namespace Vexo::Dedoduva {

// Levels are balanced, and recordings made, with countdowns of exactly these lengths.
TEST(Constants, GiveCountdownsTheirNumberOfTicks) {
  const struct {
    float seconds;
    int ticks;
  } countdowns[] = {
      {DedoduvaConstants::arrivalMatchDelay, 2},           {DedoduvaConstants::matchBuffer, 11},
      {DedoduvaConstants::tokenSwapDurationInSeconds, 13}, {DedoduvaConstants::blasterChargeTime, 21},
      {DedoduvaConstants::layerResolvedMatchBuffer, 30},   {DedoduvaConstants::powerUpHammerDuration, 67},
      {DedoduvaConstants::blasterDoubleTapTimeLimit, 121}};
  for (const auto& [seconds, expected] : countdowns) {
    // The subtraction is repeated as float, since rounding can leave a tiny rest that costs one
    // more tick. With a step of 0.25, a countdown of 0.5 would take 2 ticks and one of 0.6 would
    // take 3.
    float left = seconds;
    int ticks = 0;
    do {
      left -= DedoduvaConstants::secondsPerTick;
      ++ticks;
    } while (left > 0);
    EXPECT_EQ(ticks, expected) << seconds;
  }
}

}  // namespace Vexo::Dedoduva
