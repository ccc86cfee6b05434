// The wild player runs through the whole game, from several saved games. Each test tries one seed. To hunt,
// try more: `SEEDS=2-200 game_tests --gtest_filter='*WildPlayer*'`, which also tells what was seen.

#include "tests/start/wild_player.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "debug/commands/debug_commands.h"
#include "state/commands/cheats.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"
#include "tests/support/levels.h"
#include "tests/support/shortcuts.h"

namespace Vexo::Pimlo {
namespace {

using namespace Shortcuts;

constexpr const char* hill = "000_vnq_tutorial";
constexpr const char* zandrel = "001_vnq_zandrel";

struct SavedGame {
  const char* name;
  bool hasTutorials;
  std::vector<WildPlayer::Past> pasts;
};

// gtest calls this to name a case, so a run reads
// From/WildPlayerTest.MeetsNoErrorAndNoDeadEnd/FirstStart. The name has to be unique and made of
// letters, digits or underscores.
void PrintTo(const SavedGame& saved, std::ostream* out) { *out << saved.name; }

// One level and one key sight of the location are left.
WildPlayer::Past NearTheEndOf(const char* mapId) {
  // The lambda runs long after this function has returned and holds only a copy of the pointer, so
  // `mapId` must point to text that lives on, as a string literal does.
  return [=](Game& game) {
    Progress(game, mapId, -1);
    const MapStateService& maps = *game.Get<MapStateService>();
    // Written as `i + 1 < size` because `size() - 1` would wrap around to a huge number if a map
    // had no key sights.
    for (std::size_t i = 0; i + 1 < maps.CurrentMapConfig().keySights.size(); i++) UnlockKeySight(game, i);
  };
}

WildPlayer::Past After(const char* mapId, int levels, int coins = 0) {
  return [=](Game& game) {
    Progress(game, mapId, levels);
    game.Get<ResourcesStateService>()->Add(CurrencyType::Coins, coins);
  };
}

void CompleteZandrel(Game& game) {
  Progress(game, zandrel, 0);
  game.Get<Container>()->Create<ProgressCheats>()->DebugCompleteLocation();
}

// Leaves one attempt, and no power-up.
void Tire(Game& game) {
  Progress(game, zandrel, 9);
  game.Get<Container>()->Create<EmptyStaminaDebugCommand>()->Init(1).Execute();
  auto& resources = *game.Get<ResourcesStateService>();
  using enum Dedoduva::PowerUpType;
  // Removes exactly the amount held, so each type ends at zero however many Progress left.
  for (const auto type : {Hammer, Shuffle, Glove}) resources.Remove(type, resources.GetAmount(type));
}

void TireWithLives(Game& game) {
  LevelDriver(game).UseLives();
  Tire(game);
}

void LinkAccount(Game& game) {
  OpenMap(game);
  for (const char* button : {"SettingsButton", "Facebook/Toggle", "AccountSheet/Sheet/Hedgehog"})
    game.player.Tap(button);
  game.Run(3);
}

// The position of a row goes into its random seed. A new row in the middle changes the runs of all
// rows behind it, and a seed that once found an error there no longer repeats it.
const SavedGame savedGames[] = {
    {"FirstStart", true, {nullptr}},
    {"BeforeTheWindmill", true, {After(hill, 3)}},
    {"EndOfTheIntroduction", true, {After(hill, 6)}},
    {"FirstGift", true, {After(zandrel, 0)}},
    {"FirstRecipe", true, {After(zandrel, 1)}},
    {"FirstBooster", true, {After(zandrel, 4)}},
    {"RichAtAnOffer", false, {After(zandrel, 9, 5000)}},
    {"Tired", false, {Tire}},
    {"TiredWithLives", false, {TireWithLives}},
    {"TwoDevices", true, {[](Game& game) { Progress(game, zandrel, 3), LinkAccount(game); }, LinkAccount}},
    {"LastKeySight", false, {NearTheEndOf(zandrel)}},
    {"BeforeADownload", false, {CompleteZandrel}},
    {"EndOfTheTour", false, {NearTheEndOf("008_zdm_morvessa")}},
};

class WildPlayerTest : public testing::TestWithParam<SavedGame> {};

TEST_P(WildPlayerTest, MeetsNoErrorAndNoDeadEnd) {
  constexpr int rounds = 8;
  constexpr double secondsOfRage = 20;
  int first = 1, last = 1;
  const char* seeds = std::getenv("SEEDS");
  // "2-200" fills both numbers. "7" fills only the first, so `last` follows it and one seed runs.
  // Without SEEDS, or with text that is no number, both stay 1.
  if (seeds && std::sscanf(seeds, "%d-%d", &first, &last) == 1) last = first;

  // The seed of the player is 100 * seed + index: seed 2 of the fourth row gives 203. Two rows can
  // share a number only once there are more than 100 of them.
  const auto index =
      std::ranges::find(savedGames, GetParam().name, &SavedGame::name) - std::begin(savedGames);
  std::map<std::string, int> runsByScreen;
  for (int seed = first; seed <= last; seed++) {
    if (seeds) fmt::print(stderr, "Seed {}\n", seed);  // A crash leaves no other word.
    // Each saved game has mishaps of its own.
    WildPlayer player(100 * seed + index, GetParam().hasTutorials, GetParam().pasts);
    try {
      // Eight rounds of 20 make 160 seconds of rage for each seed. An exception ends the rounds of
      // this seed only; the next seed still runs.
      for (int round = 0; round < rounds; round++) {
        player.Rage(secondsOfRage);
        player.FindWayBack();
      }
    } catch (const std::exception& error) {
      ADD_FAILURE() << "Seed " << seed << ": " << error.what() << "\n" << player.Story();
    }
    // This is reached after a caught error too, so a failed run still counts for the screens that
    // it saw.
    for (const std::string& screen : player.ScreensSeen()) runsByScreen[screen]++;
  }
  if (seeds)
    for (const auto& [screen, runs] : runsByScreen) fmt::print("Seen in {} runs: {}\n", runs, screen);
}

INSTANTIATE_TEST_SUITE_P(From, WildPlayerTest, testing::ValuesIn(savedGames),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace Vexo::Pimlo
