#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/frame/input/hint_player.h"
#include "engine/frame/level/level_check.h"
#include "tests/support/levels.h"

// A level on the real screen, with all that it costs but the drawing.
namespace Vexo::Pimlo {
namespace {

// Four colours on a full board, so that one cascade follows another, and every piece flies to the goal.
Dedoduva::LevelConfig EndlessLevel() {
  Dedoduva::LevelConfig level;
  level.turns = Dedoduva::mostCounted;
  level.goals = {{GoalType::AnyPiece, Dedoduva::mostCounted}};
  level.weights.emplace_back();
  for (int color = 0; color < 4; ++color) level.weights[0].pool.push_back({.subType = color, .amount = 1});
  for (int x = 0; x < 8; ++x) level.squares[{x, 7}].spawner = Direction::N;
  return level;
}

// Runs one frame, in which the hint is followed as soon as there is one.
void FollowHints(Game& game, LevelDriver& driver, Dedoduva::HintPlayer& hints) {
  hints.context = &driver.Context();
  driver.Puzzle().sceneRoot->input->SetCurrentInputEvent(hints.ReadCurrentEvent(driver.Tick() + 1));
  game.app.Step();
}

// Other threads decode pictures meanwhile, and that delays no frame.
double MillisecondsOfThisThread() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// What the heap holds, without the copy of the log that a headless game keeps for tests.
double KilobytesInUse(const Game& game) {
  const std::size_t used = mallinfo2().uordblks;
  const std::vector<LogLine> copy = game.app.log.Lines();
  const std::size_t ofLog = mallinfo2().uordblks - used;
  return static_cast<double>(used - ofLog) / 1024;
}

// The slowest frame counts, too: a cascade must not stutter.
void FrameOfACascade(benchmark::State& state) {
  Game game;
  LevelDriver driver(game);
  driver.Play(EndlessLevel());
  Dedoduva::HintPlayer hints;
  double slowest = 0;
  for (auto _ : state) {
    const double start = MillisecondsOfThisThread();
    FollowHints(game, driver, hints);
    slowest = std::max(slowest, MillisecondsOfThisThread() - start);
  }
  state.counters["slowest in ms"] = slowest;
  state.counters["moves"] = hints.moves;
}
BENCHMARK(FrameOfACascade)->Unit(benchmark::kMicrosecond)->Iterations(10000);

// All frames from "Play" to the first tick: the iris closes and opens, and the goals are announced. With the
// argument 0 it is the first level of the process, whose scenes must be loaded.
void FromPlayToTheFirstTick(benchmark::State& state) {
  std::optional<Game> game;
  for (auto _ : state) {
    state.PauseTiming();
    game.emplace();
    LevelDriver driver(*game);
    if (state.range(0) > 0) driver.Play(EndlessLevel());
    driver.Prepare(EndlessLevel());
    state.ResumeTiming();
    driver.Open();
    driver.AwaitFirstTick();
  }
}
BENCHMARK(FromPlayToTheFirstTick)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(10);

// Each level is played for ten seconds. The embedded analytics service keeps its latest events.
void MemoryAfterFiftyLevels(benchmark::State& state) {
  Game game;
  LevelDriver driver(game);
  for (auto _ : state)
    for (int level = 1; level <= 50; level++) {
      driver.Play(EndlessLevel());
      if (level == 5 || level == 50) {
        const std::string after = " after " + std::to_string(level);
        state.counters["KB" + after] = KilobytesInUse(game);
        state.counters["objects" + after] = static_cast<double>(game.app.Count().objects);
      }
      Dedoduva::HintPlayer hints;
      for (int frame = 0; frame < 600; frame++) FollowHints(game, driver, hints);
      game.app.sounds.clear();
    }
}
BENCHMARK(MemoryAfterFiftyLevels)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace Vexo::Pimlo
