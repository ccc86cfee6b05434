#pragma once

#include <memory>
#include <span>
#include <string>

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// A Trial is the result of one automatic attempt, in which a rested player follows the hints and uses no
// boosters. Trials measure how hard a level is.
struct Trial {
  OutcomeType outcome{};
  // The two stars depend on these. They are counted at the very end, because blasters go on firing after the
  // win.
  int turnsLeft = 0;
  int blasters = 0;
  int moves = 0;
  int ticks = 0;

  bool IsWon() const;
  bool IsOutOfSpace() const;
};

// Plays without a screen. An attempt that does not come to an end is an error.
Trial PlayTrial(const std::shared_ptr<const LevelConfig>& level, const std::string& levelId, int seed);

// Returns the threshold that about half of the values reach. It is at least 1.
int FindHalfwayThreshold(std::span<const int> values);

}  // namespace Vexo::Dedoduva
