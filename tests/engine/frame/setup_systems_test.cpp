/*
 * Builds an Engine from a level made in code and reads what setup has put into the context,
 * without running a frame: turns, goals, pools, donuts and spawners. GoalList takes the place of
 * the display and keeps the goals announced to it, which also shows how far setup got when a level
 * is refused.
 */
#include <gtest/gtest.h>

#include "engine/frame/engine.h"
#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/square_objects.h"
#include "engine/frame/stand_in_ui.h"
#include "platform/base/error.h"

namespace Vexo::Dedoduva {

static Weights Pool(int colorSlot, int refillAmount) {
  // An amount of 2 puts the colour into the finished pool twice.
  return {.refillAmount = refillAmount, .pool = {{.subType = colorSlot, .amount = 2}}};
}

struct GoalList : StandInUI {
  std::vector<DedoduvaEntity*> goals;
  void SetUpGoal(DedoduvaEntity* goal) override { goals.push_back(goal); }
};

TEST(AttemptSetup, MakesPoolsAndGoalsInTheColoursOfTheAttempt) {
  LevelConfig level;
  level.genericColors = {FaceColor::Mechanical, FaceColor::Mental, FaceColor::Cunning, FaceColor::Clumsy};
  level.goals = {{GoalType::Cunning, 9}, {GoalType::Anchor, 1}};
  level.weights = {Pool(2, 0), Pool(4, 3)};
  // Only the second special is set, so the first one must end up without a definition.
  level.weights[0].specialTokenWeight.second = {'Q', 0};
  level.weights[1].parameterWeight = {.obstacleSymbol = 'C', .hp = 2, .probability = 0.5f};
  level.weights[1].donutsWeigh.donutConfigs = {{DonutFace::Anchor, 2}, {DonutFace::LifeRing, 1}};
  level.squares[Cell(0, 7)] = {.spawner = Direction::N};
  level.squares[Cell(1, 7)] = {.spawner = Direction::N, .weightsListIndex = 1};

  GoalList ui;
  Engine engine({.level = std::make_shared<LevelConfig>(level), .seed = 3, .turns = 17, .ui = &ui});
  DedoduvaContext& context = engine.contexts.dedoduva;

  EXPECT_EQ(context.SafeTurns().amount, 17);
  EXPECT_EQ(context.ProcessedTurns().amount, 17);
  ASSERT_EQ(ui.goals.size(), 2u);
  // The display gets the same entities in the same order as the context holds them.
  EXPECT_EQ(ui.goals, context.AllGoals().goals);
  EXPECT_EQ(ui.goals[0]->GoalProgress().target, 9);

  const Core::WeightPool& pools = context.WeightPool();
  // Slot 2 is one of the four generic colours, so its face comes from the shuffled list. Slot 4
  // lies beyond them and stays Physical in every attempt.
  const FaceColor asked = context.GenericTokenFaces().shuffledFaces[2];
  EXPECT_EQ(pools.pools[0], (std::vector{asked, asked}));
  // Shuffling may turn Cunning into another colour, so the goal is compared with the goals of the
  // engine and not with the level.
  EXPECT_EQ(ui.goals[0]->GoalDefinition().type, engine.Goals()[0].type);
  EXPECT_EQ(pools.pools[1], (std::vector{FaceColor::Physical, FaceColor::Physical}));
  EXPECT_EQ(pools.specialProbabilities[0].first, nullptr);
  EXPECT_EQ(pools.specialProbabilities[0].second->kind, SquareObjectKind::RandomBlaster);
  EXPECT_EQ(pools.obstacleProbabilities[0].parameterDefinition, nullptr);
  EXPECT_EQ(pools.obstacleProbabilities[1].parameterDefinition->kind, TokenParameterKind::Chain);
  EXPECT_EQ(pools.donutSettings[1].donutValues.begin()->first, DonutFace::Anchor);
  EXPECT_EQ(context.DonutTracking().donuts.Count(), 2u);

  const auto refill = [&](int x) {
    return context.Grid().squares[x][7]->Inlet().mainSquares[0]->Spawner().refillAmount;
  };
  EXPECT_EQ(refill(0), 0);
  EXPECT_EQ(refill(1), 3);
}

TEST(AttemptSetup, RefusesABadLevelBeforeAnythingExists) {
  GoalList ui;
  LevelConfig level;  // random pieces, but no pool
  level.goals = {{GoalType::Mental, 9}};
  // The constructor itself throws, and the empty list below shows that no goal had been announced
  // by then.
  EXPECT_THROW(Engine({.level = std::make_shared<LevelConfig>(level), .levelId = "l_0099", .ui = &ui}),
               Error);
  EXPECT_TRUE(ui.goals.empty());
}

}  // namespace Vexo::Dedoduva
