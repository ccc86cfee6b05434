#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <optional>

#include "app/config/config_service.h"
#include "platform/canvas/touches.h"
#include "platform/device/temporary_folder.h"
#include "state/player/game_state_info_service.h"
#include "state/seams/tutorial_service.h"
#include "tests/support/shortcuts.h"

namespace Vexo::Pimlo {

// The real tour with its tutorials, standing at the loading screen.
class TutorialTest : public testing::Test {
 protected:
  TutorialTest() { Start(); }

  // Ends the process where it stands, and begins the next on the same device.
  void Start() {
    game.reset();
    game.emplace(WithTutorials({.deviceFolder = folder / "device", .serverFolder = folder / "server"}));
  }

  Player& ThePlayer() { return game->player; }
  GameConfig& Config() { return Writable(game->Get<IConfigService>()->GetConfig()); }
  ITutorialService& Tutorials() { return *game->Get<ITutorialService>(); }
  std::vector<std::string> Played() { return game->Get<GameStateInfoService>()->GetPlayedTutorials(); }

  // Waits for the step that says this.
  void AwaitStep(std::string_view textKey, Game::Place place = Game::Place::current()) {
    game->RunUntil([&] { return ThePlayer().SeesTutorial() && ThePlayer().Sees(Words(textKey)); }, 20, place);
  }
  void AwaitEnd(Game::Place place = Game::Place::current()) {
    game->RunUntil([&] { return !Tutorials().HasCurrentTutorial(); }, 2, place);
  }
  // Nothing of the overlay is seen, and nothing of it keeps a touch away.
  bool IsOverlayOutOfTheWay() {
    const Object& overlay = *game->app.Find("Tutorial");
    return Run::Current().Get<Touches>().IsOpen() &&
           std::ranges::none_of(overlay.Children(), &Object::IsActive);
  }

  TemporaryFolder folder;
  std::optional<Game> game;
};

}  // namespace Vexo::Pimlo
