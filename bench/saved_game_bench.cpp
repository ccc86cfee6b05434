#include <benchmark/benchmark.h>

#include "app/life/reload_application_command.h"
#include "state/commands/cheats.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
#include "tests/support/configuration.h"
#include "tests/support/game.h"

// What the saved game costs when it is at its largest: nine locations, with every star and medal won.
namespace Vexo::Pimlo {

static void UseLongTour(Headless& app) {
  GameConfig config = BuiltInGameConfig();
  config.albums = {{.id = "album"}};
  std::vector<MapConfig> maps(9);
  for (MapConfig& map : maps) {
    map.id = "location_" + std::to_string(config.albums[0].maps.size());
    config.albums[0].maps.push_back({map.id});
    map.levels.resize(15, {.lootTableId = "loot"});
    map.levels.resize(18, {.type = MapLevelType::Challenge});
    map.keySights = {{map.id + "_first"}, {map.id + "_second"}, {map.id + "_third"}};
    map.lootTables = {{"loot"}};
    for (const CollectibleConfig& card : config.collectibles) map.lootTables[0].weights[card.id] = 1;
  }
  UseConfiguration(app, config, maps);
}

static void FinishTheTour(Game& game, benchmark::State& state) {
  game.Get<ProgressCheats>()->DebugSwitchMaps("location_8");
  game.Get<ProgressCheats>()->DebugCompleteLocation();
  game.Run(1);
  state.counters["bytes"] = static_cast<double>(game.app.device.preferences.Get("GameState").size());
}

// With the commit on the device and the upload to the embedded database.
static void TransactionAndSave(benchmark::State& state) {
  Game game({}, Game::Until::LoadingScreen, UseLongTour);
  FinishTheTour(game, state);
  const auto earn = [&] { game.Get<ResourcesStateService>()->Add(CurrencyType::Coins, 1); };
  for (auto _ : state) game.Await(game.Get<IGameStateService>()->ExecuteTransactionAndAwait(earn));
}
BENCHMARK(TransactionAndSave)->Unit(benchmark::kMillisecond);

// Only that step of the start-up is timed which loads the game and starts its services.
static void LoadTheSavedGame(benchmark::State& state) {
  Game game({}, Game::Until::LoadingScreen, UseLongTour);
  FinishTheTour(game, state);
  const auto listener = AddLogListener([&](const LogLine& line) {
    if (line.condition.ends_with(" InitStateServicesCommandAsync")) state.ResumeTiming();
    if (line.condition.ends_with(" InitStateDependentServicesCommandAsync")) state.PauseTiming();
  });
  for (auto _ : state) {
    state.PauseTiming();
    game.Create<ReloadApplicationCommand>()->Execute();
    game.AwaitStart();
    state.ResumeTiming();
  }
  RemoveLogListener(listener);
}
BENCHMARK(LoadTheSavedGame)->Unit(benchmark::kMillisecond)->Iterations(50);

}  // namespace Vexo::Pimlo
