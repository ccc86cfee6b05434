#pragma once

#include <vector>

#include "engine/entities/contexts.h"

// What new tokens are, and where blasters are placed. The number and order of the draws is part of what a
// recording relies on.
namespace Vexo::Dedoduva {

// Makes the next token of a spawner for the square that it feeds, from the square's pool. The caller puts the
// token onto the square. A spawner that has given its last token leaves the board.
DedoduvaEntity* SpawnToken(DedoduvaContext& context, DedoduvaEntity* spawner,
                           const DedoduvaEntity* targetSquare);

// A square with a plain piece that a new blaster may replace, rather none that a goal asks for. None when
// there is none; it takes one draw all the same.
DedoduvaEntity* FindPlacementBlasterSquare(const DedoduvaContext& context,
                                           const std::vector<Cell>& ignored = {});

}  // namespace Vexo::Dedoduva
