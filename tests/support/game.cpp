#include "tests/support/game.h"

#include "platform/device/preferences.h"
#include "start/bootstrap.h"
#include "state/saving/local_game_state.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

using namespace Platform;

static constexpr double startLimit = 60;  // in seconds; a start may sit out the time-outs of several services
static constexpr std::string_view stayArgument = "--loading-screen";

static HeadlessSetup With(HeadlessSetup setup, Game::Until until) {
  if (until == Game::Until::LoadingScreen) setup.phone.arguments.emplace_back(stayArgument);
  return setup;
}

Game::Game(HeadlessSetup setup, Until until, const Prepare& prepare, Place place)
    : Game(Saved(""), until, std::move(setup), prepare, place) {}

Game::Game(const Saved& saved, Until until, HeadlessSetup setup, const Prepare& prepare, Place place)
    : app(With(std::move(setup), until)) {
  RegisterGameComponents();
  if (!saved.text.empty()) app.device.preferences.Set(LocalGameState::gameStateKey, saved.text);
  if (prepare) prepare(app);
  app.application.Start();
  if (until != Until::Launch) AwaitStart(place);
}

void Game::AwaitStart(Place place) {
  const bool stays = app.device.phone.facts.HasArgument(stayArgument);
  RunUntil([&] { return HasGameStarted() && (stays || Get<TransitionScreenController>()->IsClear()); },
           startLimit, place);
  app.Step();
}

}  // namespace Vexo::Pimlo
