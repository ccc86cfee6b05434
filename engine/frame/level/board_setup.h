#pragma once

#include "engine/entities/contexts.h"
#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// Makes the board of a level that was checked: its squares, what stands on them, and the ways along which
// tokens fall. The random numbers, colours, pools and goals of the attempt must be there.
void SetUpBoard(DedoduvaContext& context, const LevelConfig& level);

// The board as it stands now, as a level: a debugging aid.
LevelConfig DescribeBoard(DedoduvaContext& context);

// Notes which obstacles and goals the level has, for the tutorials.
void NoteLevelFeatures(DedoduvaContext& context);

}  // namespace Vexo::Dedoduva
