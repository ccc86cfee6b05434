#pragma once

#include <source_location>
#include <string>

#include "app/scene/scene_controller_service.h"
#include "app/text/localization_service.h"
#include "platform/headless/headless.h"
#include "start/game_components.h"
#include "tests/support/player.h"

namespace Vexo::Pimlo {

struct GameState;

// The started game without a window, with a player in front of it. Tests and tools share this class. Every
// wait throws when its time is up, and names the line that called it.
//
//   Game game(Game::Saved{WriteJson(state)}, Game::Until::FirstScreen);
//   game.player.Tap(Words("General_Button_Ok"));
class Game {
 public:
  using Place = std::source_location;

  enum class Until {
    Launch,         // nothing is waited for, so that a test can take part in the start-up
    LoadingScreen,  // the start-up has ended and opens no screen, so that a test has the stage to itself
    FirstScreen,    // the game has gone on as it does for a player, and nothing covers it any more
  };
  // The saved game that the device has at the start, as JSON.
  struct Saved {
    explicit Saved(std::string text) : text(std::move(text)) {}
    std::string text;
  };

  // Prepares the device and scripts the services before the game starts.
  using Prepare = std::function<void(Headless&)>;

  explicit Game(HeadlessSetup setup = {}, Until until = Until::LoadingScreen, const Prepare& prepare = {},
                Place place = Place::current());
  explicit Game(const Saved& saved, Until until = Until::LoadingScreen, HeadlessSetup setup = {},
                const Prepare& prepare = {}, Place place = Place::current());

  // Waits for the end of the start-up, also of the one after a restart.
  void AwaitStart(Place place = Place::current());
  // Neither a transition nor a download hides the game. The loading screen also makes way for a download.
  bool IsUncovered();

  template <class Service>
  Service* Get() {
    return Run::Current().Get<Container>().Get<Service>();
  }
  // Makes a command, or any other object that needs services.
  template <class T>
  std::shared_ptr<T> Create() {
    return Get<Container>()->Create<T>();
  }
  // The analytics events of this name, from the first to the last.
  auto Events(std::string_view name) const { return app.services.analytics.Events(name); }
  // The saved game that the next start would find.
  GameState StoredGame();

  void Run(double seconds) { app.Run(seconds); }
  void RunUntil(const std::function<bool()>& test, double limit = 10, Place place = Place::current()) {
    app.RunUntil(test, limit, place);
  }
  // Runs until the task is over, and gives its result or throws its error.
  template <class T>
  T Await(const Task<T>& task, double limit = 10, Place place = Place::current()) {
    RunUntil([&] { return task.IsOver(); }, limit, place);
    return task.Take();
  }
  template <class Controller>
  Controller* Load(Place place = Place::current()) {
    return Await(Get<SceneControllerService>()->LoadAsync<Controller>(), 10, place);
  }

  Headless app;
  Player player{app};
};

// A `Game` leaves the tutorials out, unless its setup has gone through this function.
HeadlessSetup WithTutorials(HeadlessSetup setup = {});

// Lets a test or an exhibit alter the configuration of a game that is running.
template <class Config>
Config& Writable(const Config& config) {
  return const_cast<Config&>(config);
}

}  // namespace Vexo::Pimlo
