/*
 * Times a frame of a map location, from the step of the app to the filled draw list, once for each
 * of three locations. The scene is built a single time before the loop, with all its key sights
 * highlighted, and each iteration only turns the camera rig.
 */
#include <benchmark/benchmark.h>

#include "map/diorama/map_scene_root.h"
#include "platform/headless/headless.h"
#include "platform/world/camera.h"
#include "start/game_components.h"

namespace Vexo::Pimlo {

// A whole frame while the view turns to and fro, but for the graphics card's part.
static void TurnDiorama(benchmark::State& state, const char* location) {
  RegisterGameComponents();
  Headless app;
  Object& rig = *Copy(*app.content.Get<Template>("MapCamera")).Find("Rig");
  for (const auto& sight : Copy(*app.content.Get<Template>(location)).Get<MapSceneRoot>()->keySights)
    sight->SetLook(KeySightGameView::Look::Highlighted);
  DrawList list;
  int frame = 0;
  for (auto _ : state) {
    // The sine swings the rig between -20 and 20 degrees. One full swing takes 2π · 60, or about
    // 377 frames, so successive frames differ only a little.
    rig.SetLocalAngles({15, 20 * std::sin(static_cast<float>(frame++) / 60), 0});
    app.Step();
    PaintScreen(list);
  }
  state.counters["calls"] = static_cast<double>(list.Batches().size());
  state.counters["triangles"] = static_cast<double>(list.TriangleCount());
}
BENCHMARK_CAPTURE(TurnDiorama, WindmillHill, "000_vnq_tutorial")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(TurnDiorama, Zandrel, "001_vnq_zandrel")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(TurnDiorama, Morvessa, "008_zdm_morvessa")->Unit(benchmark::kMillisecond);

}  // namespace Vexo::Pimlo
