#include "engine/frame/grid_helpers.h"

#include <numeric>

#include "engine/frame/constants.h"
#include "engine/frame/kinds.h"
#include "engine/frame/lists.h"
#include "engine/frame/token_helpers.h"

namespace Vexo::Dedoduva {

bool InBound(Cell position) {
  constexpr int size = DedoduvaConstants::boardWidth;
  return position.x >= 0 && position.y >= 0 && position.x < size && position.y < size;
}

DedoduvaEntity* GetSquare(const Core::Grid& grid, Cell position) {
  return InBound(position) ? grid.squares[position.x][position.y] : nullptr;
}

bool IsValidPosition(const Core::Grid& grid, Cell position) { return GetSquare(grid, position) != nullptr; }

bool IsValidSelection(const Core::Grid& grid, Cell position) {
  return IsSquareSwappable(GetSquare(grid, position));
}

bool IsEmptySelection(const Core::Grid& grid, Cell position) {
  const DedoduvaEntity* square = GetSquare(grid, position);
  return square && IsSquareEmpty(square);
}

Tokens GetMatchablePieces(const Core::Grid& grid) {
  Tokens pieces;
  for (const auto& column : grid.squares)
    for (const DedoduvaEntity* square : column)
      if (IsSquareMatchable(square, false) && square->Content().sqob->HasFace())
        pieces.push_back(square->Content().sqob);
  return pieces;
}

std::vector<DedoduvaEntity*> GetSqobs(const Core::Grid& grid) {
  std::vector<DedoduvaEntity*> objects;
  for (const auto& column : grid.squares)
    for (const DedoduvaEntity* square : column)
      if (square && square->HasContent()) objects.push_back(square->Content().sqob);
  return objects;
}

bool HasMatch(const Core::Grid& grid) {
  for (const DedoduvaEntity* object : GetSqobs(grid))
    if (object->HasFace() && TokenHasMatch(object)) return true;
  return false;
}

static void Count(ColorCounts& counts, const DedoduvaEntity* object) {
  if (object->HasFace() && object->Face().color != FaceColor::None)
    ++counts[static_cast<std::size_t>(object->Face().color)];
}

ColorCounts CountColors(const Core::Grid& grid) {
  ColorCounts counts{};
  for (const DedoduvaEntity* object : GetSqobs(grid)) Count(counts, object);
  return counts;
}

FaceColor GetMostPrevalentColorForColorBlaster(const DedoduvaContext& context,
                                               const std::vector<FaceColor>& ignored) {
  ColorCounts counts{};
  for (const DedoduvaEntity* piece : *context.NotObfuscatedPieces().group) Count(counts, piece);
  if (std::accumulate(counts.begin(), counts.end(), 0) == 0) counts = CountColors(context.Grid());

  int best = 0;
  FaceColor result = FaceColor::None;
  for (FaceColor color : faceColors) {
    const int count = counts[static_cast<std::size_t>(color)];
    if (count <= best || Includes(ignored, color)) continue;
    best = count;
    result = color;
  }
  return result;
}

}  // namespace Vexo::Dedoduva
