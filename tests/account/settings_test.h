#pragma once

#include <gmock/gmock.h>

#include <optional>

#include "app/account/authentication_service.h"
#include "app/life/game_context_service.h"
#include "map/screen/map_ui_scene_controller.h"
#include "platform/device/temporary_folder.h"
#include "state/player/resources_state_service.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

// The whole game on the map, on one of several devices that share a server.
class SettingsTest : public testing::Test {
 protected:
  // A saved game on the first level after the introduction.
  static std::string Traveller(int coins) {
    return R"({"Maps": [{"MapId": "000_vnq_tutorial"}, {"MapId": "001_vnq_zandrel", "LastPlayedLevelNumber": 0}],
      "Resources": {"Currencies": {"Coins": )" +
           std::to_string(coins) + "}}}";
  }

  // Ends the running process, and begins the next one an hour later. A text replaces the device's saved game.
  void Start(const std::string& device, std::string saved = {}, const Game::Prepare& prepare = {}) {
    setup.deviceFolder = folder / device;
    setup.serverFolder = folder / "server";
    setup.start = setup.start + Span::Hours(1);
    game.reset();
    game.emplace(Game::Saved{std::move(saved)}, Game::Until::FirstScreen, setup, prepare);
  }
  void OpenSettings() {
    Tap("SettingsButton");
    game->RunUntil([&] { return game->player.CanTap("SupportButton"); });
  }
  void StartInSettings(const Game::Prepare& prepare = {}) {
    Start("phone", Traveller(700), prepare);
    OpenSettings();
  }
  void AwaitRestart() {
    game->RunUntil([&] { return !Events("session_end").empty(); });
    game->Run(0.1);
    game->AwaitStart();
    game->RunUntil([&] { return game->player.CanTap("SettingsButton"); });
  }

  void Tap(const Element& element, Player::Place place = Player::Place::current()) {
    game->player.Tap(element, place);
  }
  bool Sees(const Element& element) { return game->player.Sees(element); }
  EmbeddedServices& Services() { return game->app.services; }
  std::vector<AnalyticsEvent> Events(std::string_view name) { return Services().analytics.Events(name); }
  std::string UserId() { return game->Get<IAuthenticationService>()->GetUserId(); }
  int Coins() { return game->Get<ResourcesStateService>()->GetAmount(CurrencyType::Coins); }
  std::vector<std::string> Reports() {
    std::vector<std::string> messages;
    for (const auto& report : Services().crashReports.Reports()) messages.push_back(report.message);
    return messages;
  }
  // What the help desk was given with its latest page.
  Json SentToSupport() { return Services().supportDesk.LastSent(); }

  HeadlessSetup setup;
  TemporaryFolder folder;
  std::optional<Game> game;
};

}  // namespace Vexo::Pimlo
