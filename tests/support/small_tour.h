#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <optional>

#include "engine/frame/level/level_config.h"
#include "platform/device/preferences.h"
#include "platform/device/temporary_folder.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/saving/local_game_state.h"
#include "tests/support/configuration.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

// Tests of the rules of progress run the whole game, offline, on a tour that no tuning of the real one
// changes. A test may alter `config` and `maps` before it starts the game.
//
//   "000_vnq_tutorial"  levels I to III, one challenge
//   "a"                 levels 1 to 4, two challenges with a key for the second medal, three key sights
//   "b"                 levels 5 and 6, in a second album
class SmallTourTest : public testing::Test {
 protected:
  // A saved game that stands on the first level of "a", after an introduction of one star a level.
  static constexpr const char* inA = R"({"Maps": [{"MapId": "000_vnq_tutorial"},
    {"MapId": "a", "LastPlayedLevelNumber": 0}]})";

  SmallTourTest() {
    config.albums = {
        {"intro", true, {{"000_vnq_tutorial"}}}, {"one", false, {{"a"}}}, {"two", false, {{"b"}}}};
    config.collectibles = {{"card_ticket", "global", CollectibleRarity::Common},
                           {"card_feather", "global", CollectibleRarity::Uncommon},
                           {"card_bat", "one", CollectibleRarity::Rare},
                           {"card_moon", "two", CollectibleRarity::Rare}};
    config.globalConstants.medalsDrops = ReadJson<std::vector<CollectibleRarity>>("[1, 1, 2, 4, 8]");
    config.rewardBundles.push_back({"crown", {Coins(7)}});
    config.crownRewards = {{"crown", 1}};
    config.restedBonus = {
        .restedBonus = 3, .maxStamina = 5, .refillHours = 6, .lifeRefillMinutes = 30, .maxLives = 4};
    maps = ReadJson<std::vector<MapConfig>>(R"([
      {"Id": "000_vnq_tutorial", "Levels": [{}, {}, {"LevelId": "mill", "Type": "Challenge"}, {}]},
      {"Id": "a", "NextMapRequirements": {"Keys": 2},
       "Levels": [
         {"LevelId": "l_0008", "LootTableId": "loot",
          "SecondBadgeReward": {"Type": "Currency", "SubType": "Coins", "Amount": 20}},
         {"LevelId": "c", "Type": "Challenge", "LootTableId": "loot",
          "SecondBadgeReward": {"Type": "Currency", "SubType": "Keys", "Amount": 1}},
         {"LevelId": "missing"}, {"Type": "Hard"},
         {"Type": "Challenge", "SecondBadgeReward": {"Type": "Currency", "SubType": "Keys", "Amount": 1}}, {}],
       "LootTables": [{"Id": "loot", "Weights": {"card_ticket": 5, "card_feather": 2, "card_bat": 1}}],
       "KeySights": [{"Id": "well", "Rewards": [{"Type": "Currency", "SubType": "Coins", "Amount": 100}]},
                     {"Id": "gate", "Rewards": [{"Type": "Currency", "SubType": "Coins", "Amount": 200}]},
                     {"Id": "mill"}],
       "Rewards": [{"Type": "Currency", "SubType": "Coins", "Amount": 1000}]},
      {"Id": "b", "Levels": [{}, {}]}])");
  }

  // Ends the process where it stands, and begins the next on the same device. A text replaces its saved game.
  void Start(std::string saved = {}, const Game::Prepare& prepare = {}) {
    game.reset();
    game.emplace(Game::Saved{std::move(saved)}, Game::Until::LoadingScreen,
                 HeadlessSetup{.deviceFolder = folder / "device", .serverFolder = folder / "server"},
                 [&](Headless& app) {
                   app.hasNetwork = false;
                   app.services.database.Connect(false);
                   UseConfiguration(app, config, maps);
                   if (prepare) prepare(app);
                 });
  }

  template <class Service>
  Service& Get() {
    return *game->Get<Service>();
  }
  template <class Command>
  std::shared_ptr<Command> Create() {
    return game->Create<Command>();
  }
  MapStateService& Maps() { return Get<MapStateService>(); }
  MapLevel& Level(std::size_t index) { return *Maps().CurrentMapLevels().at(index); }
  ChallengeLevel& Challenge(std::size_t index) { return *Maps().CurrentChallengeLevels().at(index); }
  template <class Kind>
  int Owned(Kind kind) {
    return Get<ResourcesStateService>().GetAmount(kind);
  }
  int OwnedCoins() { return Owned(CurrencyType::Coins); }
  static RewardConfig Coins(int amount) { return {RewardType::Currency, "Coins", amount}; }

  // Records a won attempt. The two further stars take 10 turns left and 4 blasters.
  MetaProgression Win(BaseLevel& level, int turnsLeft = 0, int blasters = 0) {
    const auto session = Create<CreateAndBindDedoduvaSessionCommand>()->Init(level).Execute();
    session->levelConfig = std::make_shared<Dedoduva::LevelConfig>(
        Dedoduva::LevelConfig{.starsConfig = {.blasterAmount = 4, .turns = 10}});
    session->dedoduvaMessages[Dedoduva::GeneralStageEvent::Turn] = turnsLeft;
    session->dedoduvaMessages[Dedoduva::BlasterType::Smart] = blasters / 2;
    session->dedoduvaMessages[Dedoduva::BlasterType::Bomb] = blasters - blasters / 2;
    session->dedoduvaMessages[Dedoduva::FaceColor::Mechanical] = 99;  // All three first values are 0.
    session->outcome = DedoduvaOutcome{Dedoduva::OutcomeType::Win, Maps().WinLevel(*session)};
    return session->outcome->metaProgression;
  }

  Preferences& Stored() { return game->app.device.preferences; }
  GameState StoredGame() { return game->StoredGame(); }
  // The non-fatal reports of this process.
  std::vector<std::string> Reports() {
    std::vector<std::string> messages;
    for (const auto& report : game->app.services.crashReports.Reports()) messages.push_back(report.message);
    return messages;
  }

  GameConfig config = BuiltInGameConfig();
  std::vector<MapConfig> maps;
  TemporaryFolder folder;
  std::optional<Game> game;
};

}  // namespace Vexo::Pimlo
