#include "engine/rules/match_shapes.h"

#include <algorithm>

#include "engine/frame/directions.h"
#include "engine/frame/grid_helpers.h"
#include "engine/frame/kinds.h"
#include "engine/frame/lists.h"
#include "engine/frame/token_helpers.h"

namespace Vexo::Dedoduva {

// Four in a row make a vertical line blaster and four in a column a horizontal one.
static const std::vector<MatchShapeData> matchShapes{
    {BlasterType::Color, Shape("---XXXXX")},
    {BlasterType::Color, Shape("-------X-------X-------X-------X-------X")},
    {BlasterType::Bomb, Shape("-----XXX-------X-------X")},
    {BlasterType::Bomb, Shape("-------X-----XXX-------X")},
    {BlasterType::Bomb, Shape("-------X-------X-----XXX")},
    {BlasterType::Bomb, Shape("-----XXX------X-------X-")},
    {BlasterType::Bomb, Shape("------X------XXX------X-")},
    {BlasterType::Bomb, Shape("------X-------X------XXX")},
    {BlasterType::Bomb, Shape("-----XXX-----X-------X--")},
    {BlasterType::Bomb, Shape("-----X-------XXX-----X--")},
    {BlasterType::Bomb, Shape("-----X-------X-------XXX")},
    {BlasterType::LineV, Shape("----XXXX")},
    {BlasterType::LineH, Shape("-------X-------X-------X-------X")},
    {BlasterType::Smart, Shape("------XX------XX")},
    {BlasterType::None, Shape("-----XXX")},
    {BlasterType::None, Shape("-------X-------X-------X")},
};
// Every match contains one of the last three.
static constexpr int MinimumMatches = 3;

namespace PotentialMatchShapes {

const std::vector<PotentialMatchShapeData> colorMatches{
    {Shape("---XX-XX-----X--"), {2, 0}, {2, 1}},
    {Shape("-----X-----XX-XX"), {2, 1}, {2, 0}},
    {Shape("-------X-------X------X--------X-------X"), {0, 2}, {1, 2}},
    {Shape("------X-------X--------X------X-------X-"), {1, 2}, {0, 2}},
};
const std::vector<PotentialMatchShapeData> bombMatches{
    {Shape("-------X-----XX--------X-------X"), {2, 3}, {2, 2}},
    {Shape("----XX-X------X-------X-"), {3, 2}, {2, 2}},
    {Shape("------X-----XX-X------X-"), {3, 1}, {2, 1}},
    {Shape("-----X------X-XX-----X--"), {0, 1}, {1, 1}},
    {Shape("-------X-------X-----XX--------X"), {2, 0}, {2, 1}},
    {Shape("------X-------X-----XX-X"), {3, 0}, {2, 0}},
    {Shape("------X------X-X------X-------X-"), {1, 3}, {1, 2}},
    {Shape("------X-------X------X-X------X-"), {1, 0}, {1, 1}},
    {Shape("----X-XX-----X-------X--"), {0, 2}, {1, 2}},
    {Shape("-----X--------XX-----X-------X--"), {0, 3}, {0, 2}},
    {Shape("-----X-------X------X-XX"), {0, 0}, {1, 0}},
    {Shape("-----X-------X--------XX-----X--"), {0, 0}, {0, 1}},
};
const std::vector<PotentialMatchShapeData> lineMatches{
    {Shape("------X-----XX-X"), {2, 1}, {2, 0}},
    {Shape("-----X------X-XX"), {1, 1}, {1, 0}},
    {Shape("----XX-X------X-"), {2, 0}, {2, 1}},
    {Shape("----X-XX-----X--"), {1, 0}, {1, 1}},
    {Shape("-------X------X--------X-------X"), {0, 2}, {1, 2}},
    {Shape("------X--------X------X-------X-"), {1, 2}, {0, 2}},
    {Shape("------X-------X--------X------X-"), {1, 1}, {0, 1}},
    {Shape("-------X-------X------X--------X"), {0, 1}, {1, 1}},
};
const std::vector<PotentialMatchShapeData> squareMatches{
    {Shape("------X--------X------XX"), {0, 2}, {0, 1}}, {Shape("-------X------X-------XX"), {1, 2}, {1, 1}},
    {Shape("------XX------X--------X"), {1, 0}, {1, 1}}, {Shape("------XX-------X------X-"), {0, 0}, {0, 1}},
    {Shape("-----X-X------XX"), {0, 1}, {1, 1}},         {Shape("-----X-X-----XX-"), {2, 1}, {1, 1}},
    {Shape("------XX-----X-X"), {0, 0}, {1, 0}},         {Shape("-----XX------X-X"), {2, 0}, {1, 0}},
};
const std::vector<PotentialMatchShapeData> defaultMatches{
    {Shape("------X------X-X"), {1, 1}, {1, 0}},
    {Shape("-----X-X------X-"), {1, 0}, {1, 1}},
    {Shape("-----X--------XX"), {0, 1}, {0, 0}},
    {Shape("------XX-----X--"), {0, 0}, {0, 1}},
    {Shape("-------X-----XX-"), {2, 1}, {2, 0}},
    {Shape("-----XX--------X"), {2, 0}, {2, 1}},
    {Shape("------X--------X-------X"), {0, 2}, {1, 2}},
    {Shape("-------X------X-------X-"), {1, 2}, {0, 2}},
    {Shape("------X--------X------X-"), {1, 1}, {0, 1}},
    {Shape("-------X------X--------X"), {0, 1}, {1, 1}},
    {Shape("-------X-------X------X-"), {0, 0}, {1, 0}},
    {Shape("------X-------X--------X"), {1, 0}, {0, 0}},
    {Shape("----X-XX"), {0, 0}, {1, 0}},
    {Shape("----XX-X"), {3, 0}, {2, 0}},
    {Shape("-------X-------X---------------X"), {0, 0}, {0, 1}},
    {Shape("-------X---------------X-------X"), {0, 3}, {0, 2}},
};

}  // namespace PotentialMatchShapes

MatchShapeData GetMatchShapeDataByBlasterPriority(Shape group) {
  if (group.CountSetBits() < 3) return {};
  for (const MatchShapeData& match : matchShapes)
    if (const Shape placed = group.Match(match.shape); placed.IsSet()) return {match.blaster, placed};
  return {};
}

bool HasMatch(Shape shape) {
  return std::any_of(matchShapes.end() - MinimumMatches, matchShapes.end(),
                     [&](const MatchShapeData& match) { return shape.FindPlacements(match.shape).IsSet(); });
}

bool HasMatchOnPosition(Shape shape, Cell position) {
  return std::any_of(matchShapes.end() - MinimumMatches, matchShapes.end(), [&](const MatchShapeData& match) {
    return VisitCells(shape.FindPlacements(match.shape), [&](Cell corner) {
      return std::abs(corner.x - position.x) <= match.shape.GetWidth() &&
             std::abs(corner.y - position.y) <= match.shape.GetHeight();
    });
  });
}

bool HasPotentialMatch(Shape shape, Shape movableOrEmpty) {
  for (const auto* patterns : {&PotentialMatchShapes::defaultMatches, &PotentialMatchShapes::squareMatches})
    for (const PotentialMatchShapeData& pattern : *patterns)
      if (VisitCells(shape.FindPlacements(pattern.shape), [&](Cell corner) {
            return movableOrEmpty.HasTokenAt(corner + pattern.inputFrom) &&
                   movableOrEmpty.HasTokenAt(corner + pattern.inputTo);
          }))
        return true;
  return false;
}

bool IsInputPossible(const PotentialMatchShapeData& pattern, Cell corner, const Core::Grid& grid) {
  const Cell target = corner + pattern.inputTo;
  return IsValidSelection(grid, corner + pattern.inputFrom) &&
         (IsValidSelection(grid, target) || IsEmptySelection(grid, target));
}

std::vector<FaceColor> OrderColors(const std::vector<DedoduvaEntity*>& goals) {
  std::vector<FaceColor> wanted, others;
  for (FaceColor color : faceColors) {
    const bool isWanted = std::any_of(goals.begin(), goals.end(), [&](const DedoduvaEntity* goal) {
      return !IsGoalComplete(goal) && ToColor(goal->GoalDefinition().type) == color;
    });
    (isWanted ? wanted : others).push_back(color);
  }
  std::reverse(wanted.begin(), wanted.end());
  wanted.insert(wanted.end(), others.begin(), others.end());
  return wanted;
}

ColorShapes CreateColorShapes(const Core::Grid& grid, const std::vector<DedoduvaEntity*>& goals) {
  ColorShapes shapes;
  for (FaceColor color : OrderColors(goals)) shapes[color];
  for (const DedoduvaEntity* piece : GetMatchablePieces(grid))
    shapes[piece->Face().color].SetToken(piece->Position().VectorInt());
  return shapes;
}

MatchData FindPotentialMatch(const Core::Grid& grid, const ColorShapes& colors,
                             const std::vector<PotentialMatchShapeData>& patterns, Cell positionFilter) {
  MatchData match;
  const auto matches = [&](const PotentialMatchShapeData& pattern, Cell corner) {
    if ((positionFilter != Cell{} && corner != positionFilter) || !IsInputPossible(pattern, corner, grid))
      return false;
    match.primary = GetSquare(grid, corner + pattern.inputFrom)->Content().sqob;
    match.direction = ToCardinalDirection(pattern.inputTo - pattern.inputFrom);
    match.others = GetCandidatesFromShape(grid, pattern.shape.MovedTo(corner));
    std::erase(match.others, match.primary);
    return true;
  };
  for (const PotentialMatchShapeData& pattern : patterns)
    for (const auto& [color, shape] : colors)
      if (VisitCells(shape.FindPlacements(pattern.shape),
                     [&](Cell corner) { return matches(pattern, corner); }))
        return match;
  return match;
}

Tokens GetCandidatesFromShape(const Core::Grid& grid, Shape shape) {
  Tokens tokens;
  VisitCells(shape, [&](Cell cell) {
    tokens.push_back(GetSquare(grid, cell)->Content().sqob);
    return false;
  });
  return tokens;
}

}  // namespace Vexo::Dedoduva
