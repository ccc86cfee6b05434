#pragma once

#include <vector>

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// The face that each colour shows in an attempt. The level's generic colours change places; the others stay.
std::vector<FaceColor> MapColors(const std::vector<FaceColor>& genericColors, int seed);

// The level's goals in the colours of the attempt.
std::vector<GoalConfig> MapGoals(const LevelConfig& level, const std::vector<FaceColor>& colorMapping);

}  // namespace Vexo::Dedoduva
