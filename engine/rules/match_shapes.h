#pragma once

#include <vector>

#include "engine/entities/contexts.h"
#include "engine/frame/square_helpers.h"
#include "engine/rules/shape.h"

// The matches of the game, and the patterns that are one move away from one.
namespace Vexo::Dedoduva {

struct MatchShapeData {
  BlasterType blaster = BlasterType::None;  // that the match makes
  Shape shape;                              // empty: no match
};

// The cells count from the south-west corner of the shape's box.
struct PotentialMatchShapeData {
  Shape shape;
  Cell inputFrom;  // the token that has to move, a part of the shape
  Cell inputTo;    // where it completes the match
};

namespace PotentialMatchShapes {
// By what the move makes: a blaster of that kind, or nothing but a match. Hints try the groups in this order.
extern const std::vector<PotentialMatchShapeData> colorMatches;
extern const std::vector<PotentialMatchShapeData> bombMatches;
extern const std::vector<PotentialMatchShapeData> lineMatches;
extern const std::vector<PotentialMatchShapeData> squareMatches;
extern const std::vector<PotentialMatchShapeData> defaultMatches;
}  // namespace PotentialMatchShapes

// The best match within a group of tokens: the one that makes the mightiest blaster.
MatchShapeData GetMatchShapeDataByBlasterPriority(Shape group);
bool HasMatch(Shape shape);
// Whether there is a match near a cell: of those around it, some don't include it.
bool HasMatchOnPosition(Shape shape, Cell position);
// Whether a move within the given cells completes a match.
bool HasPotentialMatch(Shape shape, Shape movableOrEmpty);

// Whether the pattern's move could be made if the pattern lay there.
bool IsInputPossible(const PotentialMatchShapeData& pattern, Cell corner, const Core::Grid& grid);

// The tokens of each colour that could be matched now. Colours that an open goal asks for come first.
using ColorShapes = OrderedMap<FaceColor, Shape>;
ColorShapes CreateColorShapes(const Core::Grid& grid, const std::vector<DedoduvaEntity*>& goals);
std::vector<FaceColor> OrderColors(const std::vector<DedoduvaEntity*>& goals);

// A move that the player could make.
struct MatchData {
  DedoduvaEntity* primary = nullptr;  // the token to move or to fire; none: no move
  Direction direction = Direction::None;
  Tokens others;  // that take part
};
// The first move that fits one of the patterns, in their order. A position other than (0, 0) restricts the
// search to patterns with their corner there.
MatchData FindPotentialMatch(const Core::Grid& grid, const ColorShapes& colors,
                             const std::vector<PotentialMatchShapeData>& patterns, Cell positionFilter = {});

// The tokens under a shape, column by column.
Tokens GetCandidatesFromShape(const Core::Grid& grid, Shape shape);

}  // namespace Vexo::Dedoduva
