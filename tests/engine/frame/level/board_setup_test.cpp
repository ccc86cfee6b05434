/*
 * Turns level descriptions into squares and tokens and checks how they are linked, what they carry
 * and in which order random numbers are drawn. A test first fills the level and then calls SetUp
 * with a seed, which prepares the context and builds the board from it; changes to the level after
 * that have no effect on the board. Later steps work on the built entities, such as taking
 * obstacle layers off a token. The last test goes the other way and turns a board back into a
 * level.
 */
#include "engine/frame/level/board_setup.h"

#include <gtest/gtest.h>

#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/square_objects.h"
#include "engine/frame/random.h"
#include "platform/record/record.h"

namespace Vexo::Dedoduva {

// Sets up a board of empty squares but for the cells that a test fills.
class BoardSetup : public testing::Test {
 protected:
  BoardSetup() {
    // A cell of kind Null is a square with nothing on it, while an empty optional means that there
    // is no square at all.
    for (int x = 0; x < 8; x++)
      for (int y = 0; y < 8; y++) level.board[Cell(x, y)] = SquareObjectConfig{SquareObjectKind::Null};
  }

  void Place(Cell cell, SquareObjectKind kind, int value = 0) {
    level.board[cell] = SquareObjectConfig{kind, value};
  }

  // Takes a seed and so doesn't override the hook without arguments that the test framework calls.
  // Each test must call it, once its level is filled.
  void SetUp(int seed) {
    context.Reset();
    // The random numbers, colours, pools and goals have to be in the context before SetUpBoard,
    // which reads them while it places things.
    context.SetRandom(std::make_shared<SeededRandom>(seed), seed);
    context.SetGenericTokenFaces(std::vector{FaceColor::Verbal, FaceColor::Mental});
    Core::WeightPool pools;
    pools.pools = {{FaceColor::Mechanical, FaceColor::Cunning, FaceColor::Physical}, {FaceColor::Mental}};
    // Runs parallel to the pools: the first has no special tokens, the second may give a blaster
    // with the argument 3.
    pools.specialProbabilities = {
        {}, {.probability = 0.1f, .first = FindSquareObjectDefinition('B'), .firstArg = 3}};
    context.SetWeightPool(pools);
    DedoduvaEntity* goal = context.CreateEntity();
    goal->AddGoalDefinition(GoalType::BoardSpread);
    goal->AddGoalProgress(0, 10);
    context.SetAllGoals(std::vector{goal});
    SetUpBoard(context, level);
  }

  DedoduvaEntity* Square(int x, int y) { return context.Grid().squares[x][y]; }
  DedoduvaEntity* Token(int x, int y) { return Square(x, y)->Content().sqob; }

  LevelConfig level;
  DedoduvaContext context;
};

TEST_F(BoardSetup, LinksSquaresAroundHolesAndWalls) {
  level.board[Cell(0, 0)] = std::nullopt;
  Place({2, 3}, SquareObjectKind::Wall);
  Place({3, 4}, SquareObjectKind::Wall);
  level.squares[Cell(5, 0)].gravity = Direction::N;
  level.squares[Cell(7, 0)].gravity = Direction::W;
  level.squares[Cell(6, 0)].gravity = Direction::E;
  SetUp(1);

  EXPECT_EQ(Square(0, 0), nullptr);
  EXPECT_EQ(Square(0, 1)->Neighbourhood().s, nullptr);
  EXPECT_EQ(Square(1, 0)->Neighbourhood().w, nullptr);
  // With the hole below, the way ends where it starts, and it doesn't turn aside to (1, 0) either.
  EXPECT_EQ(Square(0, 1)->GravityDepth().depth, 0);
  EXPECT_TRUE(Square(0, 1)->Outlet().sideSquares.empty());

  EXPECT_TRUE(Square(2, 3)->IsWall());
  EXPECT_EQ(Square(2, 3)->GoalTarget().type, GoalType());
  EXPECT_EQ(Square(3, 3)->SmartBlasterPreferredTarget().goals, GoalType::BoardSpread);
  // The wall at (3, 4) doesn't cut the path, which takes seven steps from y = 7 down to y = 0.
  EXPECT_EQ(Square(3, 7)->GravityDepth().depth, 7);
  EXPECT_EQ(Square(3, 7)->GravityPath().squares.back(), Square(3, 0));
  // The way from (2, 4) to (3, 3) leads between the walls.
  EXPECT_EQ(Square(3, 3)->Inlet().sideSquares, std::vector{Square(4, 4)});
  // The same blocked diagonal seen from above: (3, 3) is missing here, just as (2, 4) is missing
  // there.
  EXPECT_EQ(Square(2, 4)->Outlet().sideSquares, std::vector{Square(1, 3)});
  // A wall is still listed as a side, so whoever uses the inlet can't take each entry for a source
  // of tokens.
  EXPECT_EQ(Square(3, 2)->Inlet().sideSquares, (std::vector{Square(2, 3), Square(4, 3)}));

  // Gravity to the north turns the outlets around: straight on is (5, 1), and the sides lie in row
  // 1.
  EXPECT_EQ(Square(5, 0)->Outlet().mainSquare, Square(5, 1));
  EXPECT_EQ(Square(5, 0)->Outlet().sideSquares, (std::vector{Square(4, 1), Square(6, 1)}));
  EXPECT_EQ(Square(7, 0)->GravityDepth().depth, 2);  // the two face each other
  // The path stops before it would name a square twice; without that it would go back and forth
  // forever.
  EXPECT_EQ(Square(7, 0)->GravityPath().squares, (std::vector{Square(7, 0), Square(6, 0)}));
}

TEST_F(BoardSetup, AddsSpawnersAndExits) {
  level.squares[Cell(3, 7)] = {.spawner = Direction::N, .weightsListIndex = 1, .hasBoard = true};
  level.squares[Cell(3, 0)] = {.validPlacementPosition = false, .donutGoal = Direction::S};
  SetUp(1);

  const DedoduvaEntity* spawner = Square(3, 7)->Inlet().mainSquares.at(0);
  // The spawner is an entity of its own, one step outside the board on the side that the level
  // names. It isn't among the squares of the grid and is reached through the inlet.
  EXPECT_EQ(spawner->Position().VectorInt(), Cell(3, 8));
  EXPECT_EQ(spawner->Outlet().mainSquare, Square(3, 7));
  EXPECT_EQ(Square(3, 7)->WeightPoolIndex().index, 1);
  EXPECT_EQ(Square(3, 7)->NeedSpawnerView().entry.firstArg, 3);
  EXPECT_TRUE(Square(3, 7)->IsBoards());
  // Boards already lie here, so a goal of spreading them gives no reason to aim at this square.
  EXPECT_FALSE(Square(3, 7)->HasSmartBlasterPreferredTarget());

  const DedoduvaEntity* exit = Square(3, 0)->DonutGoalSquare().donutGoal;
  // Likewise one step outside, here to the south of row 0.
  EXPECT_EQ(exit->Position().VectorInt(), Cell(3, -1));
  EXPECT_EQ(exit->NeedAsset().name, "DonutGoalView");
  EXPECT_FALSE(Square(3, 0)->IsValidBoosterPlacementPosition());
  EXPECT_TRUE(Square(4, 0)->IsValidBoosterPlacementPosition());
}

TEST_F(BoardSetup, PlacesWhatTheLevelSays) {
  Place({0, 0}, SquareObjectKind::Piece, 3);
  Place({1, 0}, SquareObjectKind::GenericPiece, 1);
  Place({2, 0}, SquareObjectKind::Blaster, 4);
  Place({3, 0}, SquareObjectKind::Jewel, 1);
  Place({4, 0}, SquareObjectKind::Donut, 1);
  SetUp(1);

  EXPECT_EQ(Token(0, 0)->Face().color, FaceColor::Clumsy);
  EXPECT_EQ(Token(0, 0)->GoalTarget().type, GoalType::Clumsy);
  EXPECT_TRUE(Token(0, 0)->MatchableIndicator().Value());
  // A generic piece holds an index into the faces set in SetUp, and index 1 there is Mental.
  EXPECT_EQ(Token(1, 0)->Face().color, FaceColor::Mental);
  EXPECT_EQ(Token(2, 0)->NeedAsset().name, "ColorBlasterTokenView");
  EXPECT_FALSE(Token(2, 0)->ColorBlaster().targetSquares);
  EXPECT_EQ(Token(3, 0)->GoalTarget().type, GoalType::Can);
  // A jewel stays where it is: it neither falls nor can be swapped, unlike the donut below.
  EXPECT_TRUE(Token(3, 0)->IsIgnoreGravity());
  EXPECT_FALSE(Token(3, 0)->IsSwappable());
  EXPECT_EQ(Token(4, 0)->GoalTarget().type, GoalType::Anchor);
  EXPECT_TRUE(Token(4, 0)->IsSwappable());
  EXPECT_FALSE(Square(5, 0)->HasContent());
}

TEST_F(BoardSetup, DrawsInAFixedOrder) {
  for (int x = 0; x < 8; x++)
    for (int y = 0; y < 8; y++) Place({x, y}, SquareObjectKind::RandomPiece);
  Place({5, 5}, SquareObjectKind::RandomBlaster);
  Place({6, 6}, SquareObjectKind::Blaster, 0);  // turned by chance, but not by this one
  SetUp(7);

  // Repeats the draws with a second generator. Columns come first and rows within them, one draw
  // per piece out of the three colours of pool 0, and one out of five for the random blaster.
  // Changing this order would give other boards for the same seed.
  SeededRandom same(7);
  for (int x = 0; x < 8; x++)
    for (int y = 0; y < 8; y++) {
      if (x == 6 && y == 6) continue;
      if (x == 5 && y == 5)
        same.Next(5);
      else
        EXPECT_EQ(Token(x, y)->Face().color, context.WeightPool().pools[0][same.Next(3)]);
    }
  // Both generators must now stand at the same place, which would show even a draw whose result
  // was thrown away.
  EXPECT_EQ(context.Random().instance->Next(1000), same.Next(1000));
}

TEST_F(BoardSetup, AppliesTheTopLayerOnly) {
  Place({0, 0}, SquareObjectKind::Piece, 0);
  // Ice with 2 hit points lies under a rope with 1. The rope is on top, so it alone decides the
  // hit points, the goal and whether the token moves.
  level.tokenParams[Cell(0, 0)] = {{{}, {}, 2, {}, 1}};
  level.tokenParams[Cell(1, 0)] = {{{}, {}, 1, {}, {}}};  // on an empty square
  level.tokenParams[Cell(2, 0)] = {{2, {}, {}, {}, {}}};
  SetUp(1);

  DedoduvaEntity* token = Token(0, 0);
  EXPECT_EQ(token->HitPoints().hp, 1);
  EXPECT_EQ(token->GoalTarget().type, GoalType::RopeObstacle);
  EXPECT_TRUE(token->IsIgnoreGravity());
  EXPECT_FALSE(token->IsSwappable());

  // Taking off a layer doesn't put the next one into force; that is the separate step that
  // follows.
  RevokeLayer(context, token);
  ApplyLayer(token);
  EXPECT_EQ(token->HitPoints().hp, 2);
  EXPECT_EQ(token->GoalTarget().type, GoalType::IceObstacle);
  EXPECT_FALSE(token->IsIgnoreGravity());
  EXPECT_FALSE(token->IsSwappable());

  RevokeLayer(context, token);
  // With no layer left, the piece counts for its own colour again and a match can hurt it.
  EXPECT_EQ(token->GoalTarget().type, GoalType::Mechanical);
  EXPECT_EQ(token->Damageable().vulnerabilities, DamageType::Blaster | DamageType::Match);
  EXPECT_TRUE(token->IsSwappable());

  // A layer needs a token to lie on, so an empty square gets one that does nothing but hold it.
  EXPECT_TRUE(Token(1, 0)->IsEmptyParameterHolder());

  // The planks can be moved; what is under them waits to be revealed.
  DedoduvaEntity* planks = Token(2, 0);
  EXPECT_TRUE(planks->IsSwappable());
  EXPECT_FALSE(planks->IsEmptyParameterHolder());
  RevokeLayer(context, planks);
  EXPECT_EQ(planks->Blaster().type, BlasterType::LineBoards);
  EXPECT_FALSE(planks->IsSwappable());

  NoteLevelFeatures(context);
  // The ice on (1, 0) is still there, though the token on (0, 0) has lost its layers.
  EXPECT_TRUE(context.LevelFeatures().hasIce);
  EXPECT_TRUE(context.LevelFeatures().hasBoardSpread);
  EXPECT_FALSE(context.LevelFeatures().hasBoxes);
}

TEST_F(BoardSetup, SendsKitesPastDonuts) {
  Place({3, 3}, SquareObjectKind::Donut);
  Place({4, 2}, SquareObjectKind::Piece, 0);
  Place({6, 3}, SquareObjectKind::Donut);
  level.tokenParams[Cell(6, 3)] = {{{}, {}, 1, {}, {}}};
  SetUp(1);

  const auto target = [](DedoduvaEntity* donut) {
    return donut->SmartBlasterRetarget().getRealTarget(donut);
  };
  EXPECT_EQ(target(Token(3, 3)), Token(4, 2));  // southeast, since nothing stands south
  Square(4, 2)->RemoveContent();
  // With no token to the south or southeast, the target is the square right below the donut.
  EXPECT_EQ(target(Token(3, 3)), Square(3, 2));
  // Under ice the donut itself is what has to be hit.
  EXPECT_EQ(target(Token(6, 3)), Token(6, 3));
}

TEST_F(BoardSetup, DescribesABoardAsItsLevel) {
  level.board[Cell(0, 0)] = std::nullopt;
  Place({1, 1}, SquareObjectKind::Wall);
  Place({2, 1}, SquareObjectKind::Piece, 5);
  Place({3, 1}, SquareObjectKind::Blaster, 2);
  Place({4, 1}, SquareObjectKind::Jewel, 1);
  Place({5, 1}, SquareObjectKind::Donut, 1);
  level.tokenParams[Cell(2, 1)] = {{{}, {}, 3, {}, 2}};
  level.tokenParams[Cell(6, 1)] = {{1, {}, {}, {}, {}}};
  level.squares[Cell(3, 3)].gravity = Direction::E;
  level.squares[Cell(7, 7)] = {.spawner = Direction::E, .weightsListIndex = 1, .hasBoard = true};
  level.squares[Cell(7, 0)] = {.validPlacementPosition = false, .donutGoal = Direction::S};
  SetUp(1);

  // Each kind of cell, layer and link set above must come back just as it was given, so anything
  // new in the level format needs its way back in CreateSnapshot.
  const LevelConfig described = CreateSnapshot(context);
  EXPECT_EQ(described.board, level.board);
  EXPECT_EQ(described.squares, level.squares);
  EXPECT_EQ(described.tokenParams, level.tokenParams);

  // What comes out from under planks is no blaster that a level could have.
  RevokeLayer(context, Token(6, 1));
  Token(6, 1)->RemoveParameters();
  EXPECT_EQ(CreateSnapshot(context).board, level.board);
}

}  // namespace Vexo::Dedoduva
