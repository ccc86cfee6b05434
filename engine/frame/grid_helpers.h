#pragma once

#include <array>
#include <vector>

#include "engine/entities/contexts.h"
#include "engine/frame/square_helpers.h"

// These functions answer questions about the whole board. A loop over the board goes column by column, each
// from the south, and skips the holes:
//
//   for (const auto& column : grid.squares)
//     for (DedoduvaEntity* square : column)
//       if (square) ...
namespace Vexo::Dedoduva {

bool InBound(Cell position);
// Returns null for a position outside the board or at a hole.
DedoduvaEntity* GetSquare(const Core::Grid& grid, Cell position);
bool IsValidPosition(const Core::Grid& grid, Cell position);
// Whether the token there can be swapped.
bool IsValidSelection(const Core::Grid& grid, Cell position);
bool IsEmptySelection(const Core::Grid& grid, Cell position);

// Returns the coloured tokens that could be matched now.
Tokens GetMatchablePieces(const Core::Grid& grid);
std::vector<DedoduvaEntity*> GetSqobs(const Core::Grid& grid);
bool HasMatch(const Core::Grid& grid);

// The number of tokens of each colour, indexed by the colour's number.
using ColorCounts = std::array<int, 7>;
ColorCounts CountColors(const Core::Grid& grid);
// Returns the most frequent colour, which a colour blaster takes. Ties go to the first colour. The result is
// `None` when all colours are ignored or absent.
FaceColor GetMostPrevalentColorForColorBlaster(const DedoduvaContext& context,
                                               const std::vector<FaceColor>& ignored);

}  // namespace Vexo::Dedoduva
