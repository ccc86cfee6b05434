#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/config/collectible_config.h"
#include "app/config/currency.h"
#include "app/config/pursuit_config.h"
#include "app/config/reward_config.h"
#include "app/config/rewarded_ad_config.h"
#include "engine/frame/booster_config.h"
#include "platform/base/time.h"
#include "platform/base/version.h"
#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// GameConfig, at the end of this file, is the game's configuration document. The records before it are its
// parts.

struct ContentConfig {
  int assetBundleFormatVersion = 0;  // the format of the bundles for this configuration

  void Fields(FieldVisitor& f);
};

// An amount of a booster or power-up, and its price in coins.
struct BundleConfig {
  int amount = 0;
  int coins = 0;

  void Fields(FieldVisitor& f);
};

struct GlobalConstants {
  OrderedMap<Dedoduva::BoosterType, BundleConfig> boosters;
  OrderedMap<Dedoduva::PowerUpType, BundleConfig> powerUps;
  int recipesRefreshTimer = 0;                 // in hours
  std::vector<CollectibleRarity> medalsDrops;  // the rarity of the loot of each medal
  int pushNotificationsMinLevel = 11;          // push notifications are offered from this level on
  std::string dataPolicyUrl;
  // The turns that the first advertisement after a lost level gives. Each further one gives one more.
  int loseDedoduvaAdTurns = 0;

  void Fields(FieldVisitor& f);
};

struct MapReleaseConfig {
  std::string id;
  bool isActive = true;

  void Fields(FieldVisitor& f);
};

// A set of maps that are released together.
struct AlbumConfig {
  std::string id;
  bool isIntro = false;
  std::vector<MapReleaseConfig> maps;

  void Fields(FieldVisitor& f);
};

// The level at which each feature and tutorial is unlocked.
struct UnlockingConfig {
  OrderedMap<std::string, int> feature, tutorial, dedoduvaTutorial;

  void Fields(FieldVisitor& f);
};

struct UpdateNoteConfig {
  std::optional<Version> version;
  std::string rewardId;

  void Fields(FieldVisitor& f);
};

// A seasonal theme. It is active every year from the day of `start` to that of `end`.
struct UIThemeConfig {
  std::string id;
  DateTime start, end;

  void Fields(FieldVisitor& f);
};

// The settings of stamina, and of lives, which replace it in an A/B test.
struct RestedBonusConfig {
  int refillCost = 0;   // in coins
  int restedBonus = 0;  // turns that only a rested player has
  int maxStamina = 0;
  int refillHours = 0;        // until all stamina is back
  int lifeRefillMinutes = 0;  // until one more life is back
  int maxLives = 0;

  void Fields(FieldVisitor& f);
};

// The id is also the name of the remote parameter that holds the player's group.
struct ABTestConfig {
  std::string id;
  bool active = false;  // turns the feature on for everybody, whatever their group

  void Fields(FieldVisitor& f);
};

// What is on offer when the turns have run out. Each purchase in an attempt takes the next entry.
struct ExtraTurnsConfig {
  int turns = 0;
  CurrencyResource cost;
  std::vector<Dedoduva::BlasterType> bonuses;  // placed on the board along with the turns

  void Fields(FieldVisitor& f);
};

// This record is read, but the game does not use it.
struct TutorialConfig {
  std::optional<RewardConfig> dailyLogin;

  void Fields(FieldVisitor& f);
};

// The settings that apply to the whole game. Those of a single map are in its MapConfig.
struct GameConfig {
  ContentConfig content;
  PursuitConfigs dailyPursuits;
  GlobalConstants globalConstants;
  std::vector<AlbumConfig> albums;
  std::vector<CollectibleConfig> collectibles;
  UnlockingConfig unlocking;
  TutorialConfig tutorial;
  std::vector<RewardBundleConfig> rewardBundles;
  std::vector<RewardedAdConfig> rewardedAds;
  UpdateNoteConfig updateNote;
  std::vector<ExtraTurnsConfig> extraTurns;
  std::vector<UIThemeConfig> themes;
  std::optional<RestedBonusConfig> restedBonus;
  std::vector<ABTestConfig> abTests;
  std::optional<Dedoduva::BoostersConfig> boostersConfig;
  std::vector<CrownRewardConfig> crownRewards;

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
