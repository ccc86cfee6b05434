#pragma once

#include <string_view>

#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// CheckLevel validates a level definition, so that the rules can rely on it.

// The upper limit for turns and for the amount of a goal. No real level comes near it, and sums of such
// numbers cannot overflow.
inline constexpr int mostCounted = 1'000'000;

// Throws an error that names the level, the place and the reason if the level cannot be played. It is called
// once before each attempt, for recordings too. Nothing checks the definition again after that.
void CheckLevel(const LevelConfig& level, std::string_view levelId);

}  // namespace Vexo::Dedoduva
