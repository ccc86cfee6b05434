#include "tests/faults/session.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <numeric>

#include "platform/record/record.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/commands/cheats.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"
#include "tests/support/traveller.h"

namespace Vexo::Pimlo {

namespace {

HeadlessSetup SetupOf(const std::filesystem::path& folder, int hour) {
  HeadlessSetup setup{.deviceFolder = folder / "device", .serverFolder = folder / "server"};
  setup.start = setup.start + Span::Hours(hour);
  return setup;
}

class Session {
 public:
  Session(const std::filesystem::path& folder, int hour)
      : game(SetupOf(folder, hour), Game::Until::FirstScreen) {
    game.player.patience = 60;  // The end of a level can be long.
    Rest();
    Note();
  }

  void BuyCoins(int amount) {
    game.player.Tap("Tickets/ShopButton");
    seen.coinsUnderWay = amount;
    Print();
    game.player.Tap(Element("BuyButton").Near("x" + game.Get<LocalizationService>()->GroupDigits(amount)));
    game.player.Tap(Words("System_Button_Confirm"));
    SeeCoins(seen.coins + amount);
    Note(true);  // The day's gift may follow.
    Rest();
    Note();
  }

  void WinLevel() {
    const MapLevel* level = *std::ranges::find_if_not(Maps().CurrentMapLevels(), &MapLevel::IsWon);
    const Element button = "Level" + level->moniker + "/Body/Button";
    seen.isWinUnderWay = true;
    Print();
    game.player.ScrollTo(button);
    game.player.Tap(button);
    do {
      game.RunUntil(
          [this] {
            game.player.TryGoOn();
            return game.player.CanMove();
          },
          60);
    } while (!game.player.PlayLevel());
    game.player.WaitToSee("PopupWinDedoduva/TapToContinueLabel");
    Note(true);  // More may follow on the map.
    game.player.LeaveWonLevel();
    Rest();
    Note();
  }

 private:
  // Answers what comes by itself until the map rests.
  void Rest() {
    Traveller(game).Travel([] { return true; });
  }

  void SeeCoins(int coins) {
    game.player.WaitToSee(Words(game.Get<LocalizationService>()->GroupDigits(coins)));
  }

  void Note(bool isWinUnderWay = false) {
    const auto& cards = game.Get<CollectibleStateService>()->GetCollectibles();
    seen = {.coins = game.Get<ResourcesStateService>()->GetAmount(CurrencyType::Coins),
            .stars = Maps().GlobalStarAmount(),
            .cards = std::accumulate(cards.begin(), cards.end(), 0,
                                     [](int sum, const auto& card) { return sum + card.second; }),
            .isWinUnderWay = isWinUnderWay};
    Print();
  }

  void Print() const {
    std::puts(WriteJson(seen).c_str());
    std::fflush(stdout);
  }

  MapStateService& Maps() { return *game.Get<MapStateService>(); }

  Game game;
  Seen seen;
};

}  // namespace

void Prepare(const std::filesystem::path& folder) {
  {
    Game game(SetupOf(folder, 0));
    const auto cheats = game.Create<ProgressCheats>();
    cheats->DebugSwitchMaps("001_vnq_zandrel");
    cheats->DebugSetCurrentLevel(3);
    game.Run(1);
  }
  Session(folder, 1);
}

void Play(const std::filesystem::path& folder) {
  Session session(folder, 2);
  session.BuyCoins(300);
  session.WinLevel();
  session.BuyCoins(1700);
}

void Look(const std::filesystem::path& folder) { Session(folder, 4); }

}  // namespace Vexo::Pimlo
