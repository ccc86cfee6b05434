/*
 * Plays real and made-up levels with random input and checks that the board stays consistent,
 * comes to rest and can be replayed. A seed fixes the boosters, the input and, for made-up levels,
 * the board itself. PlayTwice first plays wildly while Watch collects digests of the state, then
 * feeds the recorded events to a second Play and compares the digests. Both runs write to the one
 * global list, so the first result has to be moved away before the second Watch.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/frame/attempt.h"
#include "engine/frame/directions.h"
#include "engine/frame/input/hint_player.h"
#include "engine/frame/random.h"
#include "engine/rules/rules.h"
#include "platform/device/files.h"
#include "platform/record/record.h"
#include "tests/engine/support/digest.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

// Limits the wild play, and then once more the wait for a won level to end.
constexpr int mostTicks = 20000;
// Checked after the wild play, where entities that pile up would show.
constexpr int mostEntities = 400;

// Does whatever comes to mind, mostly swipes, now and then what the hint says. Buys turns when none are left.
DedoduvaInputEvent DoAnything(SeededRandom& random, DedoduvaContext& context) {
  HintPlayer player;
  player.context = &context;
  if (random.Next(4) == 0) return player.ReadCurrentEvent(context.Tick().current);
  // Braced lists are evaluated from left to right, so the two draws fall in the same order with
  // any compiler. As function arguments they might not.
  const Cell cell{random.Next(8), random.Next(8)};
  const int choice = random.Next(100);
  // ExpectRest demands that these two counts agree on a resting board, so a difference means that
  // something is still under way.
  const bool isMoving = context.SafeTurns().amount != context.ProcessedTurns().amount;
  if (IsLevelLost(context) && !isMoving && choice < 10)
    return {.inputType = InputEventType::AddTurns, .value = 5, .turnsBonuses = std::vector{random.Next(5)}};
  // Of the 100 values of choice, 60 give a swap, 35 a selection, 2 a skip and 3 a power-up. On a
  // lost level with nothing moving, the first 10 buy turns instead.
  if (choice < 60)
    return {.inputType = InputEventType::Swap, .position = cell, .direction = cardinals[random.Next(4)]};
  if (choice < 95) return {.inputType = InputEventType::Selection, .position = cell};
  if (choice < 97) return {.inputType = InputEventType::Skip};
  return {.inputType = InputEventType::SelectPowerUp, .value = random.Next(-1, 3)};
}

// What keeps the board from resting.
std::string DescribeBusy(const Play& play) {
  std::string text = play.Rows();
  for (const DedoduvaEntity* entity : play.context.GetGroup(busy)) {
    text += fmt::format("#{}", entity->CreationIndex());
    if (entity->HasPosition()) text += fmt::format(" ({} {})", entity->Position().x, entity->Position().y);
    entity->Components().ForEach(
        [&](int component) { text += std::string(" ") + play.context.Kind(component).name; });
    text += '\n';
  }
  return text;
}

// Each piece stands on one square, which knows it.
void ExpectSoundBoard(const Play& play) {
  // This direction finds a square whose piece is dead or stands elsewhere; the second loop finds a
  // piece whose square holds another one.
  for (const auto& column : play.context.Grid().squares)
    for (const DedoduvaEntity* square : column) {
      if (!square || !square->HasContent()) continue;
      const DedoduvaEntity* token = square->Content().sqob;
      ASSERT_TRUE(token->IsAlive());
      ASSERT_EQ(token->Location().square, square);
    }
  for (const DedoduvaEntity* token : play.context.GetGroup(DedoduvaMatcher::Location))
    ASSERT_EQ(token->Location().square->Content().sqob, token);
}

void ExpectRest(Play& play) {
  ASSERT_TRUE(play.Rest()) << DescribeBusy(play);
  ASSERT_EQ(play.context.SafeTurns().amount, play.context.ProcessedTurns().amount);
  for (const DedoduvaEntity* square : play.context.GetGroup(DedoduvaMatcher::FallingMark))
    ASSERT_EQ(square->FallingMark().amount, 0) << DescribeBusy(play);
}

// Seed 1 brings no booster, 2 the placement, 3 the turns, 4 the smart one and the placement, and
// 12 is the first with all three.
PlaySetup SetupFor(const LevelConfig& level, int seed) {
  PlaySetup setup{.level = level, .seed = seed};
  if (seed % 3 == 0) setup.boosters.push_back(std::make_shared<TurnBoosterConfig>());
  if (seed % 4 == 0) setup.boosters.push_back(std::make_shared<SmartBoosterConfig>());
  if (seed % 2 == 0) {
    const auto placement = std::make_shared<PlacementBoosterConfig>();
    placement->blasterTypes = {BlasterType::Bomb, BlasterType::LineH};
    setup.boosters.push_back(placement);
  }
  return setup;
}

// The state after some ticks, up to the win. What has gone another way once stays different.
std::vector<std::uint64_t> digests;
// Sample number i, counted from zero, is reported as tick (i + 1) * 16. A first difference at i =
// 2 is announced as tick 48 and came up after tick 32.
constexpr int ticksPerDigest = 16;

// Has to be called before a Play runs, since it empties the shared list and hangs the sampling on
// that engine.
void Watch(Play& play) {
  digests.clear();
  play.engine.afterTick = [&context = play.context] {
    if (context.Tick().current % ticksPerDigest == 0 && !IsLevelWon(context))
      digests.push_back(Digest(context));
  };
}

void PlayWildly(Play& play, int seed) {
  SeededRandom random(seed);
  while (play.Tick() < mostTicks && !IsLevelWon(play.context)) {
    // One time in four the pause may last up to 199 ticks, otherwise up to 9, so input meets
    // boards in different stages of settling.
    play.Run(random.Next(4) == 0 ? random.Next(200) : random.Next(10));
    play.Do(DoAnything(random, play.context));
    ExpectSoundBoard(play);
    if (random.Next(50) == 0) ExpectRest(play);
    // A failed ASSERT returns from its helper alone, so the loop has to stop by itself.
    if (testing::Test::HasFatalFailure()) return;
  }
  ASSERT_LT(play.context.Count(), mostEntities);
  if (!IsLevelWon(play.context)) return;
  for (int i = 0; i < mostTicks && play.ends.empty(); ++i) play.Run(1);
  ASSERT_FALSE(play.ends.empty()) << "The level was won and doesn't end\n" << DescribeBusy(play);
}

bool Chance(SeededRandom& random, int percent) { return random.Next(100) < percent; }

SquareObjectConfig AnyObject(SeededRandom& random) {
  if (Chance(random, 70)) return {SquareObjectKind::RandomPiece};
  constexpr SquareObjectKind kinds[] = {SquareObjectKind::Null,    SquareObjectKind::Wall,
                                        SquareObjectKind::Piece,   SquareObjectKind::RandomBlaster,
                                        SquareObjectKind::Blaster, SquareObjectKind::Jewel,
                                        SquareObjectKind::Donut};
  return {kinds[random.Next(7)], random.Next(2)};
}

// Everything that a level may have, where nobody would put it.
LevelConfig AnyLevel(int seed) {
  SeededRandom random(seed);
  constexpr GoalType goals[] = {GoalType::Mechanical, GoalType::AnyBlaster,  GoalType::BoardSpread,
                                GoalType::Jewel,      GoalType::IceObstacle, GoalType::LifeRing};
  LevelConfig level;
  level.turns = 5 + random.Next(20);
  level.genericColors = {FaceColor::Mechanical, FaceColor::Cunning, FaceColor::Verbal};
  for (int i = 0; i < 3; ++i) level.goals.push_back({goals[random.Next(6)], 1 + random.Next(30)});
  level.goals.push_back({GoalType::Anchor, 5});  // spawners would bring anchors for ever without it
  // Two pools, because weightsListIndex below is drawn from 0 and 1.
  for (int i = 0; i < 2; ++i) {
    Weights& pool = level.weights.emplace_back();
    for (int color = 0; color < 7; ++color)  // with fewer than four the matches might never end
      if (color < 4 || Chance(random, 50)) pool.pool.push_back({.subType = color, .amount = 1});
    pool.refillAmount = Chance(random, 20) ? random.Next(20) : 0;
    pool.parameterWeight = {"POIBC"[random.Next(5)], 1 + random.Next(3),
                            0.1f * static_cast<float>(random.Next(3))};
    pool.specialTokenWeight = {.first = {'Q'}, .second = {"SJD"[random.Next(3)]}, .probability = 0.1f};
    pool.donutsWeigh.donutConfigs = {{DonutFace::Anchor, random.Next(3)}};
  }
  for (int x = 0; x < 8; ++x)
    for (int y = 0; y < 8; ++y) {
      const Cell cell{x, y};
      // The object is drawn even where the next line drops it again, which happens to about 5
      // cells in 100.
      level.board[cell] = AnyObject(random);
      if (Chance(random, 5)) level.board[cell].reset();
      SquareConfig& square = level.squares[cell];
      // In even rows only: then nothing slides upwards, and there is no circle.
      if (Chance(random, 10) && y % 2 == 0) square.gravity = Direction::E;
      if (y == 7 || Chance(random, 2)) square.spawner = Direction::N;
      square.weightsListIndex = random.Next(2);
      square.hasBoard = Chance(random, 5);
      if (Chance(random, y == 0 ? 30 : 2)) square.donutGoal = cardinals[random.Next(4)];
      for (std::optional<int>& layer : level.tokenParams[cell])
        if (Chance(random, 4)) layer = 1 + random.Next(3);
    }
  return level;
}

// Usually a sample from all over the tour, which takes a moment; every level when SEEDS is set.
std::vector<std::filesystem::path> LevelFiles() {
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator("content/levels")) files.push_back(entry);
  // The order of a directory is unspecified, while both the sample and the printed digest depend
  // on it.
  std::sort(files.begin(), files.end());
  if (std::getenv("SEEDS")) return files;
  constexpr std::size_t sampleSize = 12;
  std::vector<std::filesystem::path> sample;
  // Multiplying before dividing spreads the sample evenly: of 30 files it takes 0, 2, 5, 7 and so
  // on up to 27.
  for (std::size_t i = 0; i < sampleSize; i++) sample.push_back(files[i * files.size() / sampleSize]);
  return sample;
}

// SEEDS=1000 tries more than usual. What the tests print must not depend on how the program was built.
int Seeds(int usual) {
  const char* wanted = std::getenv("SEEDS");
  return wanted ? std::atoi(wanted) : usual;
}

// Whatever the player does, no rule fails, the board comes to rest, and the recording goes the same way.
// Returns a number for the whole course of the attempt.
std::uint64_t PlayTwice(const LevelConfig& level, int seed) {
  PlaySetup setup = SetupFor(level, seed);
  Play play(setup);
  Watch(play);
  PlayWildly(play, seed);
  if (testing::Test::HasFatalFailure()) return 0;

  const std::vector<std::uint64_t> expected = std::move(digests);
  setup.replay = play.recording.events;
  Play replay(setup);
  Watch(replay);
  // Runs just to the tick of the last sample, since the first play stopped sampling at the win.
  replay.Run(static_cast<int>(expected.size()) * ticksPerDigest);
  // With both ends given, mismatch also stops when the replay has fewer samples, which then counts
  // as a difference.
  const auto [one, other] = std::mismatch(expected.begin(), expected.end(), digests.begin(), digests.end());
  EXPECT_EQ(one, expected.end()) << "The replay differs by tick "
                                 << (one - expected.begin() + 1) * ticksPerDigest;
  std::uint64_t all = 0;
  // Unsigned overflow wraps, and the factor makes the order count: 2 then 3 gives 65, 3 then 2
  // gives 95.
  for (std::uint64_t digest : expected) all = all * 31 + digest;
  return all;
}

TEST(Endurance, SurvivesAnyPlayer) {
  std::uint64_t all = 0;
  for (const std::filesystem::path& file : LevelFiles()) {
    const auto level = ReadJson<LevelConfig>(*ReadFile(file), file.string());
    // After a failure no further attempt is played, neither on this level nor on the next.
    for (int seed = 1; seed <= Seeds(2) && !HasFailure(); ++seed) {
      SCOPED_TRACE(fmt::format("{} with seed {}", file.stem().string(), seed));
      all = all * 31 + PlayTwice(level, seed);
    }
  }
  std::cout << "Digest of all attempts: " << all << '\n';
}

TEST(Endurance, SurvivesAnyLevel) {
  std::uint64_t all = 0;
  for (int seed = 1; seed <= Seeds(20) && !HasFailure(); ++seed) {
    // The same seed builds the level, picks the boosters and drives the player, so this number is
    // enough to repeat an attempt.
    SCOPED_TRACE(fmt::format("seed {}", seed));
    all = all * 31 + PlayTwice(AnyLevel(seed), seed);
  }
  std::cout << "Digest of all attempts: " << all << '\n';
}

}  // namespace
}  // namespace Vexo::Dedoduva
