/*
 * Times the level engine without a screen: an idle tick, the set-up of a level, and thirty moves
 * played by hints. The first two read a real level from the content folder, while the third builds
 * its board in code. `StandInUI` takes the place of the interface wherever an engine is played.
 */
#include <benchmark/benchmark.h>

#include "engine/frame/engine.h"
#include "engine/frame/input/hint_player.h"
#include "engine/frame/stand_in_ui.h"
#include "platform/base/error.h"
#include "platform/device/files.h"
#include "platform/record/record.h"

// Whole levels are simulated by the thousand to balance them, and most ticks of an attempt are idle.
namespace Vexo::Dedoduva {
namespace {

std::shared_ptr<const LevelConfig> ReadLevel(const char* id) {
  const std::string path = std::string("content/levels/") + id + ".json";
  const std::optional<std::string> text = ReadFile(path);
  // The path is relative, so the benchmark depends on the working directory.
  if (!text) throw Error("There is no " + path + "; run this in the checkout");
  return std::make_shared<LevelConfig>(ReadJson<LevelConfig>(*text, path));
}

void IdleTickOfALevel(benchmark::State& state) {
  StandInUI ui;
  Engine engine({.level = ReadLevel("l_0001"), .seed = 1, .turns = 20, .ui = &ui});
  engine.BeginPlay();
  // These frames run before the timing begins, so that the start of the level is not counted as
  // idle.
  engine.RunFrame(600);
  for (auto _ : state) engine.RunFrame(1);
}
BENCHMARK(IdleTickOfALevel);

void SetUpALevel(benchmark::State& state) {
  const auto level = ReadLevel("l_0001");
  int seed = 0;
  // The engine is a temporary, so its destruction is timed too. Each iteration has a new seed, but
  // all share the level that was read once.
  for (auto _ : state) Engine({.level = level, .seed = seed++, .turns = 20});
}
BENCHMARK(SetUpALevel)->Unit(benchmark::kMicrosecond);

// On a plain board that never ends, by the shown hints.
void ThirtyMoves(benchmark::State& state) {
  const auto level = std::make_shared<LevelConfig>();
  // The pool below holds only colours and no anchor.
  level->goals = {{GoalType::Anchor, 1}};
  level->weights.emplace_back();
  for (int color = 0; color < 5; ++color) level->weights[0].pool.push_back({.subType = color, .amount = 1});
  for (int x = 0; x < 8; ++x) level->squares[{x, 7}].spawner = Direction::N;
  StandInUI ui;
  int seed = 0, ticks = 0;
  for (auto _ : state) {
    HintPlayer player;
    Engine engine({.level = level, .seed = seed++, .turns = 100, .inputProvider = &player, .ui = &ui});
    // The player and the engine need each other: the engine takes the player's address when it is
    // made, and the player gets its context only afterwards. Both steps must precede `BeginPlay`.
    player.context = &engine.contexts.dedoduva;
    engine.BeginPlay();
    for (; player.moves < 30; ++ticks) engine.RunFrame(1);
  }
  // `ticks` runs on through all iterations, and the rate divides it by the measured time, which
  // gives ticks per second.
  state.counters["ticks"] = benchmark::Counter(ticks, benchmark::Counter::kIsRate);
}
BENCHMARK(ThirtyMoves)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Vexo::Dedoduva
