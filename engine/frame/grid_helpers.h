#pragma once

#include <array>
#include <vector>

#include "engine/entities/contexts.h"
#include "engine/frame/square_helpers.h"

// Questions about the board as a whole. Whoever goes over it takes column after column, each from the south,
// and passes over holes:
//
//   for (const auto& column : grid.squares)
//     for (DedoduvaEntity* square : column)
//       if (square) ...
namespace Vexo::Dedoduva {

bool InBound(Cell position);
// The square there; none beyond the board and at a hole.
DedoduvaEntity* GetSquare(const Core::Grid& grid, Cell position);
bool IsValidPosition(const Core::Grid& grid, Cell position);
// Whether the token there can be swapped.
bool IsValidSelection(const Core::Grid& grid, Cell position);
bool IsEmptySelection(const Core::Grid& grid, Cell position);

// Tokens of a colour that could be matched now.
Tokens GetMatchablePieces(const Core::Grid& grid);
std::vector<DedoduvaEntity*> GetSqobs(const Core::Grid& grid);
bool HasMatch(const Core::Grid& grid);

// How many tokens there are of each colour, by its number.
using ColorCounts = std::array<int, 7>;
ColorCounts CountColors(const Core::Grid& grid);
// The colour that a colour blaster takes. Ties go to the first colour; `None` when all are ignored or absent.
FaceColor GetMostPrevalentColorForColorBlaster(const DedoduvaContext& context,
                                               const std::vector<FaceColor>& ignored);

}  // namespace Vexo::Dedoduva
