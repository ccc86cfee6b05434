#pragma once

#include <vector>

#include "engine/entities/contexts.h"
#include "engine/frame/square_helpers.h"
#include "engine/rules/shape.h"

// This file describes the shapes that count as a match, and the patterns that are one move away from a match.
// Matching, hints and the shuffle search the board for them.
namespace Vexo::Dedoduva {

struct MatchShapeData {
  BlasterType blaster = BlasterType::None;  // the blaster that the match makes
  Shape shape;                              // empty if there is no match
};

// A pattern that one move turns into a match. Its cells count from the south-west corner of the shape's box.
struct PotentialMatchShapeData {
  Shape shape;
  Cell inputFrom;  // the token that has to move, a part of the shape
  Cell inputTo;    // where it completes the match
};

namespace PotentialMatchShapes {
// The patterns are grouped by the blaster that the move makes, if any. Hints try the groups in this order.
extern const std::vector<PotentialMatchShapeData> colorMatches;
extern const std::vector<PotentialMatchShapeData> bombMatches;
extern const std::vector<PotentialMatchShapeData> lineMatches;
extern const std::vector<PotentialMatchShapeData> squareMatches;
extern const std::vector<PotentialMatchShapeData> defaultMatches;
}  // namespace PotentialMatchShapes

// Returns the match within a group of tokens that makes the strongest blaster.
MatchShapeData GetMatchShapeDataByBlasterPriority(Shape group);
bool HasMatch(Shape shape);
// Tells whether there is a match near a cell. The match need not include the cell itself.
bool HasMatchOnPosition(Shape shape, Cell position);
// Tells whether a move between two cells of `movableOrEmpty` completes a match.
bool HasPotentialMatch(Shape shape, Shape movableOrEmpty);

// Tells whether the pattern's move could be made with the pattern's corner at `corner`.
bool IsInputPossible(const PotentialMatchShapeData& pattern, Cell corner, const Core::Grid& grid);

// The tokens of each colour that could be matched now. Colours that an open goal asks for come first.
using ColorShapes = OrderedMap<FaceColor, Shape>;
ColorShapes CreateColorShapes(const Core::Grid& grid, const std::vector<DedoduvaEntity*>& goals);
std::vector<FaceColor> OrderColors(const std::vector<DedoduvaEntity*>& goals);

// A move that the player could make.
struct MatchData {
  DedoduvaEntity* primary = nullptr;  // the token to move or to fire; null if there is no move
  Direction direction = Direction::None;
  Tokens others;  // the other tokens of the match
};
// Finds the first move that fits one of the patterns, in their order. A position other than (0, 0) restricts
// the search to patterns with their corner there.
MatchData FindPotentialMatch(const Core::Grid& grid, const ColorShapes& colors,
                             const std::vector<PotentialMatchShapeData>& patterns, Cell positionFilter = {});

// Returns the tokens on a shape's cells, column by column.
Tokens GetCandidatesFromShape(const Core::Grid& grid, Shape shape);

}  // namespace Vexo::Dedoduva
