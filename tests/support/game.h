#pragma once

#include "app/text/localization_service.h"
#include "platform/headless/headless.h"
#include "start/game_components.h"

namespace Vexo::Pimlo {

// The started game without a window, as its player has it.
class Game {
 public:
  explicit Game(Platform::HeadlessSetup setup = {}) : app((RegisterGameComponents(), std::move(setup))) {
    app.application.Start();
    app.RunUntil([&] { return Get<LocalizationService>() && Get<LocalizationService>()->IsInitialized(); });
    app.Step();
  }

  template <class Service>
  Service* Get() {
    return Platform::Run::Current().Get<Platform::Container>().Get<Service>();
  }
  void Run(double seconds) { app.Run(seconds); }
  template <class Test>
  void RunUntil(Test test) {
    app.RunUntil(test);
  }

  Platform::Headless app;
};

}  // namespace Vexo::Pimlo
