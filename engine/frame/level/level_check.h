#pragma once

#include <string_view>

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// Of turns, or of what a goal asks for. No real level comes near it, and sums of them stay far from
// overflowing.
inline constexpr int mostCounted = 1'000'000;

// Refuses a level that can't be played with an error that names its id, the place and the reason. Called once
// before an attempt is built, for recordings too: afterwards nobody checks the values of a definition again.
void CheckLevel(const LevelConfig& level, std::string_view levelId);

}  // namespace Vexo::Dedoduva
