/*
 * Measures two costs on the same crowded screen: filling the draw list, and finding what lies
 * under a point. The scene is built and stepped once in the constructor, so neither loop includes
 * a step of the app.
 */
#include <benchmark/benchmark.h>

#include "platform/canvas/canvas.h"
#include "platform/headless/headless.h"
#include "platform/world/camera.h"
#include "platform/world/renderer.h"
#include "start/game_components.h"

namespace Vexo {

// A board with its squares, joined tiles and pieces, under a popup.
struct FullScreen {
  Headless app;

  FullScreen() {
    Pimlo::RegisterGameComponents();
    MakeObject("Camera").Add<Camera>();
    for (int i = 0; i < 600; i++) {
      Object& object = MakeObject("Piece");
      // The pieces fill an 8 by 8 grid again and again: number 70 lands on column 6, row 0, just
      // as number 6 does. With 600 pieces each square holds nine or ten.
      object.SetLocalPosition({static_cast<float>(i % 8), static_cast<float>(i / 8 % 8)});
      auto& renderer = object.Add<SpriteRenderer>();
      renderer.SetSprite(app.content.Get<Sprite>("tokens/mental"));
      // Pieces on the same square share an order, from 0 to 630 in steps of 10.
      renderer.SetOrder(i % 64 * 10);
    }
    Copy(*app.content.Get<Template>("popups/out_of_turns")).SetActive(true);
    app.Step();
  }
};

// Everything but the graphics card's part.
static void PaintFullScreen(benchmark::State& state) {
  const FullScreen screen;
  DrawList list;
  for (auto _ : state) PaintScreen(list);
  state.counters["calls"] = static_cast<double>(list.Batches().size());
  state.counters["triangles"] = static_cast<double>(list.TriangleCount());
}
BENCHMARK(PaintFullScreen)->Unit(benchmark::kMillisecond);

static void FindWhatIsTouched(benchmark::State& state) {
  const FullScreen screen;
  const Canvases& canvases = Run::Current().Get<Canvases>();
  // The result is otherwise unused, and the compiler could drop the search.
  for (auto _ : state) benchmark::DoNotOptimize(canvases.At({540, 100}));
}
BENCHMARK(FindWhatIsTouched)->Unit(benchmark::kMicrosecond);

}  // namespace Vexo
