#include "engine/frame/spawning.h"

#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/kinds.h"
#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/square_objects.h"
#include "engine/frame/lists.h"
#include "engine/frame/token_helpers.h"

namespace Vexo::Dedoduva {

namespace {

// In thousandths, and in 32 bits on purpose: 0.3 is hit by 300 of 1000 draws, with more precision by 301.
bool HitsRandomChance(SeededRandom& random, float probability) {
  return static_cast<float>(random.Next(0, 1000)) / 1000.f < probability;
}

// Returns the first kind of donut of which the board has too few. A complete donut goal ends the search.
DonutFace ChooseDonut(const DedoduvaContext& context, const DonutWeightPoolEntry& settings) {
  for (const auto& [face, wanted] : settings.donutValues) {
    for (const DedoduvaEntity* goal : context.AllGoals().goals)
      if (goal->GoalDefinition().type == ToGoalType(face) && IsGoalComplete(goal)) return DonutFace::None;
    if (context.DonutTracking().donuts[face] < wanted) return face;
  }
  return DonutFace::None;
}

void AddObstacle(DedoduvaEntity* token, const TokenParameterDefinition& definition, int hp) {
  AddTokenParameter(token, definition, hp);
  if (token->HasGoalTarget()) token->ReplaceBaseGoal(token->GoalTarget().type);
}

// Returns null when a plain piece is due.
DedoduvaEntity* TrySpecialToken(DedoduvaContext& context, const SpecialWeightPoolEntry& special) {
  SeededRandom& random = *context.Random().instance;
  if (IsLevelWon(context) || special.probability <= 0 || (!special.first && !special.second) ||
      !HitsRandomChance(random, special.probability))
    return nullptr;
  const bool takesFirst = special.first && (!special.second || HitsRandomChance(random, 1 - special.balance));
  return takesFirst ? CreateSquareObject(context, {special.first->kind, special.firstArg})
                    : CreateSquareObject(context, {special.second->kind, special.secondArg});
}

void CountRefill(DedoduvaEntity* spawner) {
  int& amount = spawner->Spawner().refillAmount;
  if (amount <= 0 || --amount > 0) return;
  std::erase(spawner->Outlet().mainSquare->Inlet().mainSquares, spawner);
  spawner->AddResolved(DestructionType::Hide);
}

// Whether a colour comes back after it was taken from the board.
bool IsSpawned(const DedoduvaContext& context, FaceColor color) {
  for (const std::vector<FaceColor>& pool : context.WeightPool().pools)
    if (Includes(pool, color)) return true;
  return false;
}

bool CanReceiveBlaster(const DedoduvaEntity* square) {
  if (!square || !square->IsValidBoosterPlacementPosition() || !square->HasContent() ||
      square->HasBlasterSpawner() || square->HasPlacementBlaster())
    return false;
  const DedoduvaEntity* token = square->Content().sqob;
  return token->HasFace() && !token->HasParameters();
}

}  // namespace

DedoduvaEntity* SpawnToken(DedoduvaContext& context, DedoduvaEntity* spawner,
                           const DedoduvaEntity* targetSquare) {
  SeededRandom& random = *context.Random().instance;
  Core::WeightPool& weights = context.WeightPool();
  const int pool = targetSquare->HasWeightPoolIndex() ? targetSquare->WeightPoolIndex().index : 0;
  std::vector<FaceColor>& colors = weights.pools[pool];
  Shuffle(colors, random);  // the pool itself, which stays so

  const DonutFace donut = ChooseDonut(context, weights.donutSettings[pool]);
  const ObstacleWeightPoolEntry& obstacle = weights.obstacleProbabilities[pool];
  const bool hasObstacle = obstacle.probability > 0 && HitsRandomChance(random, obstacle.probability);

  DedoduvaEntity* token = nullptr;
  if (donut != DonutFace::None) {
    token = CreateSquareObject(context, {SquareObjectKind::Donut, static_cast<int>(donut)});
    ++context.DonutTracking().donuts[donut];
  } else {
    token = TrySpecialToken(context, weights.specialProbabilities[pool]);
    if (!token) token = CreateSquareObject(context, {SquareObjectKind::Piece, static_cast<int>(colors[0])});
  }

  token->AddSpawnAnimation(DedoduvaConstants::tokenSpawnAnimationDuration);
  token->AddPosition(spawner->Position());
  if (hasObstacle) AddObstacle(token, *obstacle.parameterDefinition, obstacle.hp);
  token->SetShuffleable(token->HasFace() && !token->HasParameters());
  ApplySmartBlasterPreferredGoals(token, context, false);
  if (token->HasParameters()) ApplyLayer(token);
  CountRefill(spawner);
  return token;
}

DedoduvaEntity* FindPlacementBlasterSquare(const DedoduvaContext& context, const std::vector<Cell>& ignored) {
  std::vector<DedoduvaEntity*> free, wanted;
  for (const auto& column : context.Grid().squares)
    for (DedoduvaEntity* square : column) {
      if (!CanReceiveBlaster(square) || Includes(ignored, square->Position().VectorInt())) continue;
      const DedoduvaEntity* token = square->Content().sqob;
      bool isWanted = false;
      for (const DedoduvaEntity* goal : context.AllGoals().goals) isWanted |= MatchesGoal(token, goal);
      if (!isWanted)
        free.push_back(square);
      else if (IsSpawned(context, token->Face().color))
        wanted.push_back(square);
    }
  const std::vector<DedoduvaEntity*>& candidates = free.empty() ? wanted : free;
  const int chosen = context.Random().instance->Next(static_cast<int>(candidates.size()));
  return candidates.empty() ? nullptr : candidates[chosen];
}

}  // namespace Vexo::Dedoduva
