#include <gtest/gtest.h>

#include "app/content/content_configuration.h"
#include "state/seams/navigator.h"
#include "tests/support/game.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {
namespace {

// From now on every server accepts what is asked of it, and says nothing.
void Silence(Headless& app) {
  const auto silence = [](auto&... operations) {
    (operations.Script({.isSilent = true, .isLasting = true}), ...);
  };
  EmbeddedServices& services = app.services;
  silence(services.accounts.anonymousSignIn, services.crashReports.check, services.database.read,
          services.database.write, services.database.push, services.installation.token,
          services.remoteConfig.fetch, services.socialLogin.init, services.store.init);
  const std::string server = ContentConfiguration::Load(app.content).configurationServer;
  app.server.Script(server + "/release/config_set.json.version", {{.body = "100", .stallsAfter = 0}});
}

TEST(SilentServers, LetTheGameStart) {
  Game game({}, Game::Until::FirstScreen, Silence);
  game.RunUntil([&] { return game.player.CanTap("LevelI/Body/Button"); }, 20);
}

TEST(SilentServers, HoldTheCurtainForSomeSecondsAtMost) {
  Game game({}, Game::Until::FirstScreen);
  const auto secondsOfALoad = [&] {
    const double start = game.app.clock.RealTime();
    const Task<> load = game.Get<INavigator>()->LoadMap(TransitionScreenType::IrisFade);
    game.RunUntil([&] { return !game.IsUncovered(); });
    game.RunUntil([&] { return game.IsUncovered(); }, 30);
    const double seconds = game.app.clock.RealTime() - start;
    game.Await(load, 60);
    return seconds;
  };
  const double usual = secondsOfALoad();
  Silence(game.app);
  EXPECT_LT(secondsOfALoad(), usual + 4);
}

}  // namespace
}  // namespace Vexo::Pimlo
