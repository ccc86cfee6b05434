#pragma once

#include "engine/entities/contexts.h"
#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// Sets up a square as the level defines it: links it to the squares where its tokens fall, and adds a spawner
// or a donut exit beside it. All squares and the weight pools must already exist.
void ApplySquareConfig(DedoduvaContext& context, DedoduvaEntity* square, const SquareConfig& config);

// Describes the current state of a square in the terms of a level definition.
SquareConfig DescribeSquare(DedoduvaContext& context, const DedoduvaEntity* square);

}  // namespace Vexo::Dedoduva
