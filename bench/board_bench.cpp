#include <benchmark/benchmark.h>

#include "engine/frame/input/hint_player.h"
#include "platform/headless/headless.h"
#include "puzzle/scene/shown_attempt.h"
#include "start/game_components.h"

namespace Vexo::Pimlo {
namespace {

using namespace Platform;

// All that a frame costs but the drawing, on a full board where the hints are followed without a pause. The
// slowest frame counts: a cascade must not stutter.
void FrameOfACascade(benchmark::State& state) {
  RegisterGameComponents();
  Headless app;
  const Task<Handle<Scene>> loading = Run::Current().Get<Scenes>().Load("Dedoduva");
  app.RunUntil([&] { return loading.IsOver(); });
  auto& root = *loading.Take()->Roots().front()->Get<DedoduvaSceneRoot>();

  const auto level = std::make_shared<Dedoduva::LevelConfig>();
  level->goals = {{GoalType::AnyPiece, 1000000}};
  level->weights.emplace_back();
  for (int color = 0; color < 4; ++color) level->weights[0].pool.push_back({.subType = color, .amount = 1});
  for (int x = 0; x < 8; ++x) level->squares[{x, 7}].spawner = Direction::N;
  Dedoduva::HintPlayer player;
  ShownAttempt attempt(root, {.level = level, .seed = 1, .turns = 1000000, .inputProvider = &player});
  player.context = &attempt.engine->contexts.dedoduva;
  attempt.engine->BeginPlay();

  double slowest = 0;
  for (auto _ : state) {
    const std::clock_t start = std::clock();
    attempt.engine->Frame(1.f / 60);
    app.Step();
    slowest = std::max(slowest, static_cast<double>(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
  }
  state.counters["slowest in ms"] = slowest;
}
BENCHMARK(FrameOfACascade)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Vexo::Pimlo
