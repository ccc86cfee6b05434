#pragma once

#include "app/text/localization_service.h"
#include "platform/headless/headless.h"
#include "start/game_components.h"

namespace Vexo::Pimlo {

// The started game without a window, as its player has it. It stays at the loading screen, so that a test has
// the stage to itself, or goes on to the first level.
class Game {
 public:
  enum class Until { LoadingScreen, FirstLevel };

  explicit Game(Platform::HeadlessSetup setup = {}, Until until = Until::LoadingScreen)
      : app((RegisterGameComponents(), With(std::move(setup), until))) {
    app.application.Start();
    app.RunUntil([&] { return Get<LocalizationService>() && Get<LocalizationService>()->IsInitialized(); });
    app.Step();
  }

  template <class Service>
  Service* Get() {
    return Platform::Run::Current().Get<Platform::Container>().TryGet<Service>();
  }
  void Run(double seconds) { app.Run(seconds); }
  template <class Test>
  void RunUntil(Test test) {
    app.RunUntil(test);
  }

  Platform::Headless app;

 private:
  static Platform::HeadlessSetup With(Platform::HeadlessSetup setup, Until until) {
    if (until == Until::LoadingScreen) setup.phone.arguments.push_back("--loading-screen");
    return setup;
  }
};

}  // namespace Vexo::Pimlo
