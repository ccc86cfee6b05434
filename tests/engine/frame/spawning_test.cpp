/*
 * Checks what a spawner gives and how many random draws that takes, and where a blaster may be
 * placed without harming goals. SpawningBoard adds to a SmallBoard what spawning reads: a
 * generator with a known seed, an outcome, donut counts and one pool. Tests change the pool in
 * place between spawns, and draw counts run on from one spawn to the next.
 */
#include "engine/frame/spawning.h"

#include <gtest/gtest.h>

#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/square_objects.h"
#include "engine/frame/random.h"
#include "tests/engine/frame/small_board.h"

namespace Vexo::Dedoduva {
namespace {

constexpr int Seed = 5;

// A board with one pool and one spawner, above (0, 0).
struct SpawningBoard : SmallBoard {
  DedoduvaEntity* spawner = context.CreateEntity();

  explicit SpawningBoard(const std::vector<std::string_view>& rows) : SmallBoard(rows) {
    context.SetRandom(std::make_shared<SeededRandom>(Seed), Seed);
    context.SetSessionOutcome();
    context.SetDonutTracking();
    Core::WeightPool pools;
    pools.pools = {{FaceColor::Clumsy}};
    // The settings beside the colours are lists with the same index as the pools, so each needs an
    // entry for pool 0.
    pools.obstacleProbabilities.emplace_back();
    pools.specialProbabilities.emplace_back();
    pools.donutSettings.emplace_back();
    context.SetWeightPool(std::move(pools));
    spawner->AddSpawner(0);
    spawner->AddPosition(0.f, 1.f);
    // Spawner and square know each other: the outlet leads down to the square, the inlet back up
    // to the spawner.
    spawner->AddOutlet(At(0, 0));
    At(0, 0)->AddInlet(std::vector{spawner}, std::vector<DedoduvaEntity*>{});
  }

  DedoduvaEntity* Spawn() { return SpawnToken(context, spawner, At(0, 0)); }
  // Draws so far.
  int Draws() const {
    // Peeks with a copy, so counting does not move the generator of the board. The loop has no
    // limit and ends only if that generator was started with Seed.
    SeededRandom probe = *context.Random().instance;
    const double next = probe.NextDouble();
    SeededRandom counted(Seed);
    int draws = 0;
    while (counted.NextDouble() != next) ++draws;
    return draws;
  }
};

TEST(Spawning, DrawsOnlyForWhatIsOpen) {
  SpawningBoard board({"."});
  Core::WeightPool& pools = board.context.WeightPool();
  const DedoduvaEntity* piece = board.Spawn();
  EXPECT_EQ(board.Draws(), 0) << "a single colour leaves nothing to chance";
  EXPECT_EQ(piece->Face().color, FaceColor::Clumsy);
  EXPECT_TRUE(piece->IsShuffleable());
  EXPECT_EQ(piece->Position().y, 1);

  pools.pools[0] = {FaceColor::Clumsy, FaceColor::Verbal, FaceColor::Mental};
  board.Spawn();
  // Three colours take two draws, as many as shuffling three elements does.
  EXPECT_EQ(board.Draws(), 2);

  pools.pools[0] = {FaceColor::Clumsy};
  // A probability of 1 makes a special certain, and a balance of 1 gives the second one: 'J' with
  // argument 1, a can. Both draws are taken all the same.
  pools.specialProbabilities[0] = {.probability = 1,
                                   .first = FindSquareObjectDefinition('B'),
                                   .second = FindSquareObjectDefinition('J'),
                                   .balance = 1,
                                   .firstArg = 3,
                                   .secondArg = 1};
  EXPECT_EQ(board.Spawn()->GoalTarget().type, GoalType::Can);
  EXPECT_EQ(board.Draws(), 4) << "whether, and which";
  pools.specialProbabilities[0].first = nullptr;
  EXPECT_TRUE(board.Spawn()->HasNoColorFace());
  EXPECT_EQ(board.Draws(), 5) << "there is no choice";
  // The special is still certain in the pool, so only the outcome can explain the plain piece.
  board.context.SessionOutcome().outcome = OutcomeType::Win;
  EXPECT_TRUE(board.Spawn()->HasFace());
  EXPECT_EQ(board.Draws(), 5) << "a won level gets plain pieces";
}

TEST(Spawning, CoversTokensWithObstacles) {
  SpawningBoard board({"."});
  // Certain to appear, with 2 hit points. The obstacle takes over the goal of the token, while its
  // colour is kept as the base goal.
  board.context.WeightPool().obstacleProbabilities[0] = {1, FindTokenParameterDefinition('B'), 2};
  const DedoduvaEntity* token = board.Spawn();
  EXPECT_EQ(token->HitPoints().hp, 2);
  EXPECT_EQ(token->GoalTarget().type, GoalType::BoxObstacle);
  EXPECT_EQ(token->BaseGoal().type, GoalType::Clumsy);
  EXPECT_FALSE(token->IsSwappable());
}

TEST(Spawning, FillsUpDonutsUntilTheirGoalIsMet) {
  SpawningBoard board({"."});
  DedoduvaEntity* goal = board.AddGoal(GoalType::LifeRing, 1);
  auto& wanted = board.context.WeightPool().donutSettings[0].donutValues;
  wanted[DonutFace::LifeRing] = 1;
  wanted[DonutFace::Anchor] = 1;
  EXPECT_EQ(board.Spawn()->Donut().face, DonutFace::LifeRing);
  EXPECT_EQ(board.Spawn()->Donut().face, DonutFace::Anchor);
  // One of each face was wanted and both have been given, so a plain piece follows.
  EXPECT_FALSE(board.Spawn()->HasDonut());
  // With its count back at 0 an anchor would be due again. The life ring goal is met now, and that
  // stops the anchor as well.
  board.context.DonutTracking().donuts[DonutFace::Anchor] = 0;
  goal->ReplaceGoalProgress(1, 1);
  EXPECT_FALSE(board.Spawn()->HasDonut()) << "nor any that come after it";
}

TEST(Spawning, EndsWithTheLastRefill) {
  SpawningBoard board({"."});
  board.spawner->Spawner().refillAmount = 2;
  board.Spawn();
  EXPECT_FALSE(board.spawner->HasResolved());
  board.Spawn();
  // The second of two tokens uses up the spawner. It also leaves the inlet, so that the square no
  // longer refers to it.
  EXPECT_EQ(board.spawner->Resolved().destructionType, DestructionType::Hide);
  EXPECT_TRUE(board.At(0, 0)->Inlet().mainSquares.empty());
}

TEST(Placement, SparesWhatGoalsAskFor) {
  // The space is a hole at x = 3. With Clumsy wanted, only the piece at (1, 0) is free to be
  // replaced, as all the others are Clumsy.
  SpawningBoard board({"313 3"});
  for (int x : {0, 1, 2, 4}) {
    board.At(x, 0)->SetValidBoosterPlacementPosition(true);
    const FaceColor color = board.TokenAt(x, 0)->Face().color;
    board.TokenAt(x, 0)->AddGoalTarget(color == FaceColor::Clumsy ? GoalType::Clumsy : GoalType::Mental);
  }
  EXPECT_NE(FindPlacementBlasterSquare(board.context), nullptr);
  board.AddGoal(GoalType::Clumsy, 1);
  EXPECT_EQ(FindPlacementBlasterSquare(board.context), board.At(1, 0));
  EXPECT_NE(FindPlacementBlasterSquare(board.context, {{1, 0}}), board.At(1, 0))
      << "then one that comes back";

  // Now the pool gives no Clumsy, so a piece taken from the goal would not come back. With (1, 0)
  // ruled out no square is left, yet the search still takes its one draw.
  board.context.WeightPool().pools[0] = {FaceColor::Mental};
  const int draws = board.Draws();
  EXPECT_EQ(FindPlacementBlasterSquare(board.context, {{1, 0}}), nullptr);
  EXPECT_EQ(board.Draws(), draws + 1);
}

}  // namespace
}  // namespace Vexo::Dedoduva
