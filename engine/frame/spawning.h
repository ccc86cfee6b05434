#pragma once

#include <vector>

#include "engine/entities/contexts.h"

// These functions choose new tokens, and the squares where blasters are placed. Recordings rely on the number
// and order of their random draws.
namespace Vexo::Dedoduva {

// Makes the next token of a spawner for the square that it feeds, from the square's pool. The caller puts the
// token onto the square. A spawner that has given its last token leaves the board.
DedoduvaEntity* SpawnToken(DedoduvaContext& context, DedoduvaEntity* spawner,
                           const DedoduvaEntity* targetSquare);

// Picks a square with a plain piece that a new blaster may replace. It prefers pieces that no goal asks for.
// It returns null when there is no such square, but always draws one random number.
DedoduvaEntity* FindPlacementBlasterSquare(const DedoduvaContext& context,
                                           const std::vector<Cell>& ignored = {});

}  // namespace Vexo::Dedoduva
