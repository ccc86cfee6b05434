#include <benchmark/benchmark.h>

#include "platform/draw/draw_list.h"
#include "platform/world/camera.h"
#include "state/seams/navigator.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {
namespace {

// From the request to the first frame with the shop in it, over the map, when its scene is loaded already. It
// should fit into one frame.
void OpenTheShopAgain(benchmark::State& state) {
  Game game(Game::Saved(R"({"Maps": [{"MapId": "000_vnq_tutorial"},
                                     {"MapId": "001_vnq_zandrel", "LastPlayedLevelNumber": 0}]})"),
            Game::Until::FirstScreen);
  DrawList list;
  const auto open = [&] {
    const auto firstFrame = Run::Current().FrameNumber();
    const Task<> opening = game.Get<INavigator>()->OpenShop(ShopSource::Map);
    do game.app.Step();
    while (!opening.IsOver());
    PaintScreen(list);
    state.counters["frames"] = static_cast<double>(Run::Current().FrameNumber() - firstFrame);
  };
  game.Run(2);
  open();
  for (auto _ : state) {
    state.PauseTiming();
    game.player.Tap("Shop/SafeZone/CloseButton");
    game.Run(1);
    state.ResumeTiming();
    open();
  }
}
BENCHMARK(OpenTheShopAgain)->Unit(benchmark::kMillisecond)->Iterations(50);

}  // namespace
}  // namespace Vexo::Pimlo
