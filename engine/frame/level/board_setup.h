#pragma once

#include "engine/entities/contexts.h"
#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// Builds the board of a checked level: its squares, what stands on them, and the paths along which tokens
// fall. The attempt's random generator, colours, pools and goals must already exist.
void SetUpBoard(DedoduvaContext& context, const LevelConfig& level);

// Describes the current board as a level, for debugging.
LevelConfig CreateSnapshot(DedoduvaContext& context);

// Notes which obstacles and goals the level has, for the tutorials.
void NoteLevelFeatures(DedoduvaContext& context);

}  // namespace Vexo::Dedoduva
