#include "engine/frame/level/square_layers.h"

#include "engine/frame/asset_names.h"
#include "engine/frame/directions.h"
#include "engine/frame/square_helpers.h"

namespace Vexo::Dedoduva {

// One cell outside the square.
static Core::Position Beside(const DedoduvaEntity* square, Direction direction) {
  const Vec2 position = square->Position().Vector() + ToVector2(direction);
  return {position.x, position.y};
}

static void LinkGravity(DedoduvaEntity* square, Direction gravity) {
  Core::Outlet outlet{GetNeighbourSquare(square, gravity)};
  const auto [first, second] = GetClosestDirections(gravity);
  for (Direction side : {first, second})
    if (DedoduvaEntity* neighbour = GetNeighbourSquare(square, side)) outlet.sideSquares.push_back(neighbour);

  if (outlet.mainSquare) AddInletToList(outlet.mainSquare, square, false);
  for (DedoduvaEntity* side : outlet.sideSquares) AddInletToList(side, square, true);
  square->AddOutlet(std::move(outlet));
}

static void AddSpawner(DedoduvaContext& context, DedoduvaEntity* square, Direction side, int pool) {
  DedoduvaEntity* spawner = context.CreateEntity();
  spawner->AddSpawner();
  spawner->AddPosition(Beside(square, side));
  spawner->AddOutlet(Core::Outlet{square});
  AddInletToList(square, spawner, false);

  square->AddWeightPoolIndex(pool);
  const SpecialWeightPoolEntry& special = context.WeightPool().specialProbabilities[pool];
  if (special.probability > 0 && (special.first || special.second)) square->AddNeedSpawnerView(special);
}

static void AddDonutGoal(DedoduvaContext& context, DedoduvaEntity* square, Direction side) {
  DedoduvaEntity* exit = context.CreateEntity();
  exit->AddPosition(Beside(square, side));
  square->AddDonutGoalSquare(exit);
  exit->AddDonutGoal(side);
  exit->AddNeedAsset(DedoduvaAssetNames::donutGoal);
}

void ApplySquareConfig(DedoduvaContext& context, DedoduvaEntity* square, const SquareConfig& config) {
  LinkGravity(square, config.gravity);
  if (config.spawner != Direction::None) AddSpawner(context, square, config.spawner, config.weightsListIndex);
  square->SetValidBoosterPlacementPosition(config.validPlacementPosition);
  if (config.hasBoard) {
    square->SetBoards(true);
    square->GoalTarget().type = Without(square->GoalTarget().type, GoalType::BoardSpread);
  }
  if (config.donutGoal != Direction::None) AddDonutGoal(context, square, config.donutGoal);
}

// The direction isn't kept. Without a square to fall to it is one that leads off the board, south if
// possible.
static Direction GravityOf(const DedoduvaEntity* square) {
  const DedoduvaEntity* main = square->Outlet().mainSquare;
  if (!main && !GetNeighbourSquare(square, Direction::S)) return Direction::S;
  for (Direction direction : cardinals)
    if (GetNeighbourSquare(square, direction) == main) return direction;
  return main ? Direction::S : Direction::None;
}

SquareConfig DescribeSquare(DedoduvaContext& context, const DedoduvaEntity* square) {
  SquareConfig config;
  config.gravity = GravityOf(square);
  for (const DedoduvaEntity* spawner : context.GetGroup(DedoduvaMatcher::Spawner)) {
    if (spawner->Outlet().mainSquare != square) continue;
    config.spawner = ToCardinalDirection(spawner->Position().Vector() - square->Position().Vector());
    config.weightsListIndex = square->WeightPoolIndex().index;
  }
  config.validPlacementPosition = square->IsValidBoosterPlacementPosition();
  config.hasBoard = square->IsBoards();
  if (square->HasDonutGoalSquare())
    config.donutGoal = square->DonutGoalSquare().donutGoal->DonutGoal().direction;
  return config;
}

}  // namespace Vexo::Dedoduva
