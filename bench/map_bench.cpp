#include <benchmark/benchmark.h>

#include "platform/draw/draw_list.h"
#include "platform/world/camera.h"
#include "state/seams/navigator.h"
#include "tests/support/levels.h"
#include "tests/support/shortcuts.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {
namespace {

void OpenZandrel(Game& game) {
  Shortcuts::Progress(game, Shortcuts::zandrel, 7);
  game.Await(game.Get<INavigator>()->LoadMap(TransitionScreenType::LoadingScreen));
}

// A whole frame of the map with its interface while a finger moves the strip, but for the graphics card's
// part.
void TurnTheMap(benchmark::State& state) {
  Game game;
  OpenZandrel(game);
  game.app.Press({540, 340});
  DrawList list;
  int frame = 0;
  for (auto _ : state) {
    game.app.Move({540 + 500 * std::sin(static_cast<float>(frame++) / 30), 340});
    game.app.Step();
    PaintScreen(list);
  }
  state.counters["calls"] = static_cast<double>(list.Batches().size());
  state.counters["triangles"] = static_cast<double>(list.TriangleCount());
}
BENCHMARK(TurnTheMap)->Unit(benchmark::kMillisecond);

// All frames from the closed iris over a level to the open one over the map.
void BackFromALevel(benchmark::State& state) {
  Game game;
  OpenZandrel(game);
  LevelDriver driver(game);
  auto* transition = game.Get<TransitionScreenController>();
  for (auto _ : state) {
    state.PauseTiming();
    game.Run(1);
    driver.Play(OneMoveLevel());
    game.Await(transition->Show(TransitionScreenType::IrisFade));
    const auto firstFrame = Run::Current().FrameNumber();
    state.ResumeTiming();
    game.Get<INavigator>()->LoadMap(TransitionScreenType::IrisFade).Detach();
    game.RunUntil([&] { return transition->IsClear(); });
    state.counters["frames"] = static_cast<double>(Run::Current().FrameNumber() - firstFrame);
  }
}
BENCHMARK(BackFromALevel)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
}  // namespace Vexo::Pimlo
