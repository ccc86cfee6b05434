#pragma once

#include "engine/entities/contexts.h"
#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// Makes a square what the level says of it: links it to where its tokens fall, and adds a spawner or an exit
// of donuts beside it. All squares and the weight pools must exist.
void ApplySquareConfig(DedoduvaContext& context, DedoduvaEntity* square, const SquareConfig& config);

// What a square is now, as a level would say it.
SquareConfig DescribeSquare(DedoduvaContext& context, const DedoduvaEntity* square);

}  // namespace Vexo::Dedoduva
