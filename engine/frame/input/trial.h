#pragma once

#include <memory>
#include <span>
#include <string>

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// How an attempt went that a rested player made by following the hints, without boosters.
struct Trial {
  OutcomeType outcome{};
  // What the two stars ask for, counted when the attempt has ended: blasters go on firing after the win.
  int turnsLeft = 0;
  int blasters = 0;
  int moves = 0;
  int ticks = 0;

  bool IsWon() const;
  bool IsOutOfSpace() const;
};

// Plays without a screen. An attempt that does not come to an end is an error.
Trial PlayTrial(const std::shared_ptr<const LevelConfig>& level, const std::string& levelId, int seed);

// The threshold that comes nearest to being reached by half of the values, and at least 1.
int FindHalfwayThreshold(std::span<const int> values);

}  // namespace Vexo::Dedoduva
