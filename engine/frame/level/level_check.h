#pragma once

#include <string_view>

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// Refuses a level that can't be played with an error that names its id, the place and the reason. Called once
// before an attempt is built, for recordings too: afterwards nobody checks the values of a definition again.
void CheckLevel(const LevelConfig& level, std::string_view levelId);

}  // namespace Vexo::Dedoduva
