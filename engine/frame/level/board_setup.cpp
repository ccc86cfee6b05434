#include "engine/frame/level/board_setup.h"

#include "engine/frame/constants.h"
#include "engine/frame/factory.h"
#include "engine/frame/grid_helpers.h"
#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/square_layers.h"
#include "engine/frame/level/square_objects.h"
#include "engine/frame/lists.h"

namespace Vexo::Dedoduva {

// Visits the cells column by column. The order decides which cell gets which random number.
template <class Visit>
static void ForEachSquare(const DedoduvaContext& context, Visit visit) {
  for (const auto& column : context.Grid().squares)
    for (DedoduvaEntity* square : column)
      if (square) visit(square, square->Position().VectorInt());
}

static void CreateSquares(DedoduvaContext& context, const LevelConfig& level) {
  context.SetGrid();
  for (int x = 0; x < DedoduvaConstants::boardWidth; x++)
    for (int y = 0; y < DedoduvaConstants::boardWidth; y++) {
      if (!level.board[Cell(x, y)]) continue;
      DedoduvaEntity* square = CreateSquare(context, x, y);
      square->AddGoalTarget(GoalType::BoardSpread);
      context.Grid().squares[x][y] = square;
    }
}

static DedoduvaEntity* CreateTokenFromDefinition(DedoduvaContext& context, const SquareObjectConfig& config,
                                                 const TokenParameterConfigs& layers) {
  DedoduvaEntity* object = CreateSquareObject(context, config);
  for (const TokenParameterDefinition& definition : tokenParameterDefinitions) {
    const std::optional<int>& hp = layers[definition.Index()];
    if (!hp) continue;
    if (!object) object = CreateDummyToken(context);
    AddTokenParameter(object, definition, *hp);
  }
  if (!object || !object->HasParameters()) return object;
  if (object->HasGoalTarget()) object->AddBaseGoal(object->GoalTarget().type);
  ApplyLayer(object);
  return object;
}

static void PlaceObject(DedoduvaEntity* square, DedoduvaEntity* object) {
  square->AddContent(object);
  object->AddPosition(square->Position());
  object->AddLocation(square);
  if (!object->IsWall()) return;
  square->SetWall(true);
  square->GoalTarget().type = Without(square->GoalTarget().type, GoalType::BoardSpread);
}

// Nothing slips through where two walls touch at their corners.
static void CullDiagonalPathsThroughWalls(DedoduvaContext& context, DedoduvaEntity* square, Cell cell) {
  const auto isWall = [&](Cell corner) {
    const DedoduvaEntity* between = GetSquare(context.Grid(), corner);
    return between && between->IsWall();
  };
  std::erase_if(square->Inlet().sideSquares, [&](DedoduvaEntity* side) {
    const Cell from = side->Position().VectorInt();
    if (!isWall({from.x, cell.y}) || !isWall({cell.x, from.y})) return false;
    std::erase(side->Outlet().sideSquares, square);
    return true;
  });
}

// How far, and over which squares, a token falls from here.
static void MeasureGravity(DedoduvaEntity* square) {
  std::vector<DedoduvaEntity*> path{square};
  int depth = 0;
  while (DedoduvaEntity* next = path.back()->Outlet().mainSquare) {
    depth++;
    if (Includes(path, next)) break;  // a circle
    path.push_back(next);
  }
  square->AddGravityDepth(depth);
  square->AddGravityPath(std::move(path));
}

void SetUpBoard(DedoduvaContext& context, const LevelConfig& level) {
  CreateSquares(context, level);
  const Core::Grid& grid = context.Grid();
  ForEachSquare(context, [&](DedoduvaEntity* square, Cell cell) {
    square->AddNeighbourhood({.n = GetSquare(grid, cell + Cell{0, 1}),
                              .w = GetSquare(grid, cell - Cell{1, 0}),
                              .s = GetSquare(grid, cell - Cell{0, 1}),
                              .e = GetSquare(grid, cell + Cell{1, 0})});
  });
  ForEachSquare(context, [&](DedoduvaEntity* square, Cell cell) {
    ApplySquareConfig(context, square, level.squares[cell]);
    if (DedoduvaEntity* object =
            CreateTokenFromDefinition(context, *level.board[cell], level.tokenParams[cell]))
      PlaceObject(square, object);
    SetSmartBlasterTargetFromSquareGoal(square, context);
  });
  ForEachSquare(context, [&](DedoduvaEntity* square, Cell cell) {
    MeasureGravity(square);
    if (square->HasInlet()) CullDiagonalPathsThroughWalls(context, square, cell);
  });
}

LevelConfig CreateSnapshot(DedoduvaContext& context) {
  LevelConfig level;
  level.board = CellLayer<std::optional<SquareObjectConfig>>(DedoduvaConstants::boardWidth);
  ForEachSquare(context, [&](const DedoduvaEntity* square, Cell cell) {
    level.board[cell] = DescribeSquareObject(square);
    level.squares[cell] = DescribeSquare(context, square);
    if (square->HasContent()) level.tokenParams[cell] = DescribeLayers(square->Content().sqob);
  });
  return level;
}

static void NoteObstacle(Core::LevelFeatures& features, TokenParameterKind kind) {
  features.hasOil |= kind == TokenParameterKind::Oil;
  features.hasIce |= kind == TokenParameterKind::Ice;
  features.hasBoxes |= kind == TokenParameterKind::Box;
  features.hasChains |= kind == TokenParameterKind::Chain;
}

static void NoteGoal(Core::LevelFeatures& features, GoalType type) {
  features.hasJewel |= type == GoalType::Jewel;
  features.hasBoardSpread |= type == GoalType::BoardSpread;
  features.hasCan |= type == GoalType::Can;
  features.hasTurnsPiece |= type == GoalType::Turn;
  features.hasLifeRing |= type == GoalType::LifeRing;
  features.hasAnchor |= type == GoalType::Anchor;
}

void NoteLevelFeatures(DedoduvaContext& context) {
  Core::LevelFeatures features;
  for (const DedoduvaEntity* object : GetSqobs(context.Grid())) {
    if (!object->HasParameters()) continue;
    for (const TokenParameterLayer& layer : object->Parameters().layers)
      NoteObstacle(features, layer.definition->kind);
  }
  // Ice counts for the tutorials even if only spawners bring it. The other obstacles must be on the board.
  for (const ObstacleWeightPoolEntry& obstacle : context.WeightPool().obstacleProbabilities)
    if (obstacle.probability > 0 && obstacle.parameterDefinition->kind == TokenParameterKind::Ice)
      features.hasIce = true;
  for (const DedoduvaEntity* goal : context.AllGoals().goals) NoteGoal(features, goal->GoalDefinition().type);
  context.SetLevelFeatures(features);
}

}  // namespace Vexo::Dedoduva
