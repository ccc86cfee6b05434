/*
 * Reads the level files and judges them as data: the open squares are collected, flooded along the
 * ways tokens can take, and compared with what goals, pieces, donuts and exits need.
 * CanAllBePlayed runs CheckLevel on a level before its own helpers, since these index pools and
 * dereference board cells without testing them. The other tests compare boards with one another,
 * look for the pieces that tutorials rely on, and follow the order in which new things appear;
 * that last one builds an Engine to learn what a level contains. Paths are relative, so the
 * working directory has to contain content/levels.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "engine/frame/directions.h"
#include "engine/frame/engine.h"
#include "engine/frame/kinds.h"
#include "engine/frame/level/cell_strings.h"
#include "engine/frame/level/level_check.h"
#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/token_paths.h"
#include "platform/device/files.h"
#include "platform/record/record.h"

// The levels in content/levels, searched for what CheckLevel lets pass but nobody would want.
namespace Vexo::Dedoduva {
namespace {

using Cells = std::set<Cell>;

LevelConfig ReadLevel(const std::string& id) {
  return ReadJson<LevelConfig>(ReadFile("content/levels/" + id + ".json").value(), id);
}

std::map<std::string, LevelConfig> ReadAllLevels() {
  std::map<std::string, LevelConfig> levels;
  // The iterator has no fixed order, but the map sorts by id, so failures come in the same order
  // on every machine. stem() drops the extension and ReadLevel puts ".json" back, so a file of
  // another type in this folder would be looked up under the wrong name.
  for (const auto& file : std::filesystem::directory_iterator("content/levels"))
    levels[file.path().stem()] = ReadLevel(file.path().stem());
  return levels;
}

std::string PlaceOf(Cell cell) { return fmt::format("({}, {})", cell.x, cell.y); }

// Callers dereference level.board at these squares without a test, so a square may only count as
// open if it holds an object.
Cells OpenSquares(const LevelConfig& level) {
  Cells cells;
  for (int x = 0; x < 8; x++)
    for (int y = 0; y < 8; y++)
      if (IsOpenSquare(level, {x, y})) cells.insert({x, y});
  return cells;
}

// Where tokens get from these squares, by gravity and perhaps also by being swapped.
Cells Spread(const LevelConfig& level, Cells reached, bool withSwaps) {
  // A flood fill. The copy in reached is both the result and the list of visited squares: insert()
  // reports true only for a new square, so each is expanded once and the loop ends even if gravity
  // leads in a circle.
  std::vector<Cell> open(reached.begin(), reached.end());
  while (!open.empty()) {
    const Cell cell = open.back();
    open.pop_back();
    std::vector<Cell> next = NextSquares(level, cell);
    // A swap is taken to be possible towards all four sides, whether or not it would make a match,
    // so the result is the widest area that tokens could get to. Neighbours beyond the edge are
    // pushed too and left for IsOpenSquare to refuse.
    if (withSwaps)
      for (Direction side : cardinals) next.push_back(cell + ToVector2Int(side));
    for (Cell to : next)
      if (IsOpenSquare(level, to) && reached.insert(to).second) open.push_back(to);
  }
  return reached;
}

// None for a square without a spawner.
const Weights* PoolAt(const LevelConfig& level, Cell cell) {
  // Squares may share a pool through the same weightsListIndex. The pointer leads into the level
  // and lives no longer than it does.
  const SquareConfig& square = level.squares[cell];
  return square.spawner == Direction::None ? nullptr : &level.weights[square.weightsListIndex];
}

// One kind serves two goals: a Jewel with value 0 is a jewel, with any other value a can. Kinds
// that count for nothing give the zero GoalType.
GoalType GoalOf(const SquareObjectConfig& object) {
  switch (object.kind) {
    case SquareObjectKind::Jewel:
      return object.value == 0 ? GoalType::Jewel : GoalType::Can;
    case SquareObjectKind::Donut:
      return ToGoalType(static_cast<DonutFace>(object.value));
    case SquareObjectKind::Piece:
    case SquareObjectKind::GenericPiece:
      return ToGoalType(static_cast<FaceColor>(object.value));
    default:
      return {};
  }
}

std::vector<SquareObjectConfig> SpecialsOf(const Weights& pool) {
  std::vector<SquareObjectConfig> specials;
  // Both specials share one probability, so at 0 neither can appear, and a zero symbol marks a
  // slot that is not in use.
  const SpecialTokenWeightConfig& special = pool.specialTokenWeight;
  for (const TokenWeightConfig& token : {special.first, special.second})
    if (token.symbol && special.probability > 0)
      specials.push_back({static_cast<SquareObjectKind>(token.symbol), token.index});
  return specials;
}

// What counts among the tokens that a pool gives.
std::set<GoalType> GoalsFrom(const Weights& pool) {
  // A pool counts for AnyPiece whatever its colours are. The rest depends on its entries: colours,
  // specials, donuts and the obstacle laid over new tokens.
  std::set<GoalType> goals{GoalType::AnyPiece};
  for (const TokenTypeConfig& color : pool.pool)
    goals.insert(ToGoalType(static_cast<FaceColor>(color.subType)));
  for (const SquareObjectConfig& special : SpecialsOf(pool)) goals.insert(GoalOf(special));
  for (const DonutWeightConfig& donut : pool.donutsWeigh.donutConfigs)
    goals.insert(ToGoalType(donut.donutFace));
  // The definition is dereferenced unchecked, so it is looked up only if obstacles can appear; a
  // pool without them need not name a symbol.
  if (pool.parameterWeight.probability > 0)
    goals.insert(FindTokenParameterDefinition(pool.parameterWeight.obstacleSymbol)->goal);
  return goals;
}

// How much a player can collect for a goal, at most.
int CountSupply(const LevelConfig& level, GoalType goal) {
  // Blasters are not counted square by square, because moves can make them; their supply is taken
  // as unlimited.
  if (ContainsFlag(GoalType::AnyBlaster, goal)) return mostCounted;
  int count = 0;
  for (Cell cell : OpenSquares(level)) {
    // For this goal the supply is what still lacks a board: of 40 open squares with 10 covered at
    // the start, 30 can be collected.
    if (goal == GoalType::BoardSpread) {
      count += !level.squares[cell].hasBoard;
      continue;
    }
    // A square can add to the count through its object, its layers and its spawner. A layer adds 1
    // if it is there at all, whatever its hit points: an obstacle with 2 hit points is still
    // collected once.
    count += GoalOf(*level.board[cell]) == goal;
    for (const TokenParameterDefinition& layer : tokenParameterDefinitions)
      count += layer.goal == goal && level.tokenParams[cell][layer.Index()];
    // An upper bound: a spawner limited to 3 tokens adds 3 to every goal its pool can serve,
    // though all three might turn out to be something else. A refillAmount of 0 means no limit.
    if (const Weights* pool = PoolAt(level, cell); pool && GoalsFrom(*pool).contains(goal))
      count += pool->refillAmount > 0 ? pool->refillAmount : mostCounted;
  }
  return count;
}

void ExpectReachableGoals(const LevelConfig& level) {
  EXPECT_GE(level.turns, 15);
  EXPECT_FALSE(level.goals.empty()) << "it would be won at once";
  EXPECT_LE(level.goals.size(), 4u) << "the display has no room for more";
  for (const GoalConfig& goal : level.goals) {
    // Needed beside the next check, which an amount of 0 or less would pass with no supply at all.
    EXPECT_GT(goal.amount, 0);
    EXPECT_GE(CountSupply(level, goal.type), goal.amount) << NameOf(goal.type);
  }
}

void ExpectSoundObstacles(const LevelConfig& level) {
  for (Cell cell : OpenSquares(level)) {
    // A layer that is absent counts as 0 and passes. The limit is per layer, so several layers on
    // one square are compared separately.
    const TokenParameterConfigs& layers = level.tokenParams[cell];
    for (const TokenParameterDefinition& layer : tokenParameterDefinitions)
      EXPECT_LE(layers[layer.Index()].value_or(0), layer.maxHp) << PlaceOf(cell);
    // Jewels and cans are collected when their last obstacle goes, and in no other way.
    if (level.board[cell]->kind == SquareObjectKind::Jewel) {
      // A default TokenParameterConfigs has no layer set, so being equal to it means that nothing
      // covers the jewel or can.
      EXPECT_NE(layers, TokenParameterConfigs()) << "a bare jewel at " << PlaceOf(cell);
    }
  }
  // The kind Jewel includes cans, so neither may come from a pool. This goes through all pools of
  // the level, even one that no spawner uses.
  for (const Weights& pool : level.weights)
    for (const SquareObjectConfig& special : SpecialsOf(pool))
      EXPECT_NE(special.kind, SquareObjectKind::Jewel);
}

void ExpectRefill(const LevelConfig& level) {
  Cells spawners;
  for (Cell cell : OpenSquares(level))
    if (PoolAt(level, cell)) spawners.insert(cell);
  // Swaps are left out, since an emptied square has to fill up by falling and sliding alone. The
  // spawner squares themselves are part of the result.
  const Cells fed = Spread(level, spawners, false);
  for (Cell cell : OpenSquares(level)) {
    // Only squares that start with a random piece have to be fed; one that starts with anything
    // else may stay empty once it is cleared.
    if (level.board[cell]->kind != SquareObjectKind::RandomPiece) continue;
    EXPECT_TRUE(fed.contains(cell)) << "nothing takes the place of the piece at " << PlaceOf(cell);
  }
}

void ExpectExitsForDonuts(const LevelConfig& level) {
  Cells sources;
  for (Cell cell : OpenSquares(level)) {
    const Weights* pool = PoolAt(level, cell);
    // Donuts come from the start board or from a pool that lists them, so both kinds of square are
    // sources.
    if (level.board[cell]->kind == SquareObjectKind::Donut ||
        (pool && !pool->donutsWeigh.donutConfigs.empty()))
      sources.insert(cell);
  }
  // Swaps are included here, because the player can carry a donut off its path into a column
  // without an exit. A square whose gravity leads on needs no exit of its own: the open squares it
  // leads to are in the same set and are checked as well.
  for (Cell cell : Spread(level, sources, true))
    EXPECT_TRUE(!NextSquares(level, cell).empty() || level.squares[cell].donutGoal != Direction::None)
        << "a donut would stay at " << PlaceOf(cell);
}

// Exits and signs stand beside their square. The screen has no room for them left and right of the board, and
// none for exits above it.
void ExpectRoomBesideSquares(const LevelConfig& level) {
  for (Cell cell : OpenSquares(level)) {
    SCOPED_TRACE(PlaceOf(cell));
    const SquareConfig& square = level.squares[cell];
    if (square.donutGoal != Direction::None) {
      // An exit lies one step from its square, so one below the board is allowed: south of (3, 0)
      // it is at (3, -1). North of (3, 7) it would be at (3, 8) and fail.
      const Cell exit = cell + ToVector2Int(square.donutGoal);
      EXPECT_FALSE(IsOpenSquare(level, exit)) << "the exit covers a square";
      EXPECT_TRUE(exit.x >= 0 && exit.x < 8 && exit.y < 8) << "the exit is off the screen";
    }
    if (const Weights* pool = PoolAt(level, cell)) {
      // Only a pool with specials has a sign, so a spawner at the side is fine without them.
      // Height is not limited: a spawner north of (0, 7) stands at (0, 8) and passes.
      const Cell spawner = cell + ToVector2Int(square.spawner);
      EXPECT_FALSE(IsOpenSquare(level, spawner)) << "new tokens appear over a square";
      EXPECT_TRUE(SpecialsOf(*pool).empty() || (spawner.x >= 0 && spawner.x < 8))
          << "the sign is off the screen";
    }
  }
}

TEST(Levels, CanAllBePlayed) {
  const std::map<std::string, LevelConfig> levels = ReadAllLevels();
  ASSERT_FALSE(levels.empty());
  for (const auto& [id, level] : levels) {
    SCOPED_TRACE(id);
    // ASSERT leaves the whole test at the first level that is refused, as the helpers below could
    // read past a list or through an empty cell. Levels later in the order are then not looked at.
    ASSERT_NO_THROW(CheckLevel(level, id));
    ExpectReachableGoals(level);
    ExpectSoundObstacles(level);
    ExpectRefill(level);
    ExpectExitsForDonuts(level);
    ExpectRoomBesideSquares(level);
    std::set<FaceColor> colors;
    // insert() reports false for a colour that is already there, so a repeated generic colour
    // fails just as Turns does.
    for (FaceColor color : level.genericColors)
      EXPECT_TRUE(color != FaceColor::Turns && colors.insert(color).second);
  }
}

TEST(Levels, ShareNoBoard) {
  std::map<std::string, std::string> idsByBoard;
  for (const auto& [id, level] : ReadAllLevels()) {
    // Goals, turns and pools are not part of the key, so two levels that differ only in these
    // count as repeats.
    const std::string board =
        WriteBoard(level.board) + WriteSquares(level.squares) + WriteTokenParams(level.tokenParams);
    // emplace keeps the entry that is already there, so on a clash first names the earlier level
    // and id the later one.
    const auto [first, isNew] = idsByBoard.emplace(board, id);
    EXPECT_TRUE(isNew) << id << " repeats " << first->second;
  }
}

// The tutorials allow nothing else than one move that makes a match, a kite and a colour blaster.
TEST(Levels, FitTheirTutorials) {
  struct Case {
    const char* level;
    std::vector<Cell> matched;
  };
  // In the first case, swapping (1, 7) with (1, 6) puts three in a row at height 6. In the second,
  // (0, 7) moves down to (0, 6) and completes a two by two block. In the third, (4, 6) moves up
  // and closes a row of five.
  const Case cases[] = {{"l_0001", {{0, 6}, {1, 7}, {2, 6}}},
                        {"l_0002", {{0, 7}, {1, 6}, {0, 5}, {1, 5}}},
                        {"l_0004", {{2, 7}, {3, 7}, {4, 6}, {5, 7}, {6, 7}}}};
  for (const Case& tutorial : cases) {
    const LevelConfig level = ReadLevel(tutorial.level);
    const std::optional<SquareObjectConfig> piece = level.board[tutorial.matched[0]];
    // The kind has to be a piece of a set colour, because random pieces could equal one another
    // here and still come out in different colours.
    EXPECT_EQ(piece->kind, SquareObjectKind::Piece);
    for (Cell cell : tutorial.matched) EXPECT_EQ(level.board[cell], piece) << tutorial.level;
  }
}

// The things in a level that a tutorial explains to whoever has not met them.
std::set<std::string> FeaturesOf(const std::string& id) {
  // No frame is run: the flags are read as the setup of the engine left them. They are a reference
  // into the engine, so the names are copied into a set before it goes.
  Engine engine({.level = std::make_shared<LevelConfig>(ReadLevel(id)), .levelId = id, .turns = 1});
  const Core::LevelFeatures& has = engine.contexts.dedoduva.LevelFeatures();
  const std::pair<const char*, bool> all[] = {
      {"boxes", has.hasBoxes},        {"life rings", has.hasLifeRing},
      {"anchors", has.hasAnchor},     {"ice", has.hasIce},
      {"cans", has.hasCan},           {"jewels", has.hasJewel},
      {"chains", has.hasChains},      {"oil", has.hasOil},
      {"boards", has.hasBoardSpread}, {"hourglasses", has.hasTurnsPiece}};
  std::set<std::string> features;
  for (const auto& [name, isThere] : all)
    if (isThere) features.insert(name);
  return features;
}

// An attempt has room for one tutorial, so nothing is new where another one runs, nor in a challenge, which
// the player may leave out.
TEST(Levels, IntroduceOneThingAtATime) {
  const std::map<int, std::string> introductions{
      {3, "boxes"},   {5, "ice"},  {6, "boards"},  {7, "life rings"}, {9, "cans"},
      {10, "chains"}, {11, "oil"}, {15, "jewels"}, {17, "anchors"},   {18, "hourglasses"}};
  // The challenges by the level after which a player with all stars can play them.
  const std::map<int, std::string> challenges{{2, "l_1001"}, {9, "l_1002"}, {11, "l_1003"}, {14, "l_1004"}};

  std::set<std::string> known;
  // The levels are walked in order up to 18, the last introduction. At level 3 known has to become
  // exactly {"boxes"}, and at level 4 it has to stay that way.
  for (int number = 1; number <= introductions.rbegin()->first; number++) {
    const std::string id = fmt::format("l_{:04}", number);
    std::set<std::string> expected = known;
    if (introductions.contains(number)) expected.insert(introductions.at(number));
    // After merging, the sets differ both when something comes too early and when a promised
    // introduction is absent. ASSERT stops there, since known is carried on and the levels that
    // follow would fail for the same reason.
    known.merge(FeaturesOf(id));
    ASSERT_EQ(known, expected) << id;
    if (!challenges.contains(number)) continue;
    // The first challenge has three medals, l_1001_0 to l_1001_2, the others five. It opens after
    // level 2, when known is still empty, so none of the listed things may occur in it.
    for (int medal = 0; medal < (challenges.at(number) == "l_1001" ? 3 : 5); medal++) {
      const std::string medalId = fmt::format("{}_{}", challenges.at(number), medal);
      // includes needs both ranges sorted, which sets are.
      EXPECT_TRUE(std::ranges::includes(known, FeaturesOf(medalId))) << medalId;
    }
  }
}

}  // namespace
}  // namespace Vexo::Dedoduva
