#include <benchmark/benchmark.h>

#include "app/life/reload_application_command.h"
#include "app/scene/scene_controller_service.h"
#include "map/screen/map_ui_scene_controller.h"
#include "platform/headless/headless.h"
#include "start/bootstrap.h"
#include "start/game_components.h"
#include "ui/popups/popup_message_scene_controller.h"

// What the player waits for. Nothing is drawn here, so the first screen takes longer in the window.
namespace Vexo::Pimlo {

static Container& Services() { return Run::Current().Get<Container>(); }

static void AwaitTheMap(Headless& app) {
  app.RunUntil([&] {
    const auto* mapUi = HasGameStarted() ? Services().TryGet<MapUiSceneController>() : nullptr;
    return mapUi && mapUi->IsAtRest();
  });
}

static void FromNothingToTheMap(benchmark::State& state) {
  RegisterGameComponents();
  for (auto _ : state) {
    Headless app;
    app.application.Start();
    AwaitTheMap(app);
    state.counters["frames"] = static_cast<double>(Run::Current().FrameNumber());
  }
}
BENCHMARK(FromNothingToTheMap)->Unit(benchmark::kMillisecond);

static void Restart(benchmark::State& state) {
  RegisterGameComponents();
  Headless app;
  app.application.Start();
  AwaitTheMap(app);
  for (auto _ : state) {
    Services().Create<ReloadApplicationCommand>()->Execute();
    app.Step();
    AwaitTheMap(app);
    state.counters["frames"] = static_cast<double>(Run::Current().FrameNumber());
  }
}
BENCHMARK(Restart)->Unit(benchmark::kMillisecond);

static void OpenAPopupAgain(benchmark::State& state) {
  RegisterGameComponents();
  Headless app;
  app.application.Start();
  AwaitTheMap(app);
  auto* scenes = Services().Get<SceneControllerService>();
  const auto open = [&] {
    const auto load = scenes->LoadAsync<PopupMessageSceneController>();
    while (!load.IsOver()) app.Step();
  };
  open();
  for (auto _ : state) open();
}
BENCHMARK(OpenAPopupAgain)->Unit(benchmark::kMicrosecond);

}  // namespace Vexo::Pimlo
