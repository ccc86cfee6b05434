#pragma once

#include <vector>

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// Returns the face that each colour shows in an attempt. The level's generic colours are shuffled among
// themselves, and the others stay.
std::vector<FaceColor> MapColors(const std::vector<FaceColor>& genericColors, int seed);

// Returns the level's goals in the colours of the attempt.
std::vector<GoalConfig> MapGoals(const LevelConfig& level, const std::vector<FaceColor>& colorMapping);

}  // namespace Vexo::Dedoduva
