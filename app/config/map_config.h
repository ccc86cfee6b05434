#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "app/config/collectible_config.h"
#include "app/config/reward_config.h"
#include "engine/entities/vocabulary.h"

namespace Vexo::Pimlo {

// `Generic` are all levels on the way through a place; challenges stand beside it.
ENUMERATION(MapLevelType, ByName | Tolerant | Flags, Normal = 1, Hard = 2, Tough = 4, Generic = 7,
            Challenge = 8);

struct MapLevelConfig {
  std::string levelId;  // A challenge has one definition for each medal: this id and "_0", "_1" and so on.
  std::string stageId;
  std::string lootTableId;
  std::string enforcedHint;
  MapLevelType type = MapLevelType::Normal;
  Dedoduva::BoosterType recommendedBooster = Dedoduva::BoosterType::None;
  // What the first to fifth star or medal gives instead of loot. Most are of the type `None`.
  std::array<RewardConfig, 5> badgeRewards;
  std::string levelIdAb, hintId;  // Nothing depends on these two.

  bool IsGeneric() const;
  // Badges count from 1. Null when the badge gives loot.
  const RewardConfig* TryGetForcedBadgeReward(int badgeIndex) const;
  void Fields(Platform::FieldVisitor& f);
};

// A landmark of a place, which the player's stars unlock.
struct KeySightConfig {
  std::string id;
  std::vector<RewardConfig> rewards;
  bool displayRatingsPopup = false;  // After it is unlocked, the player is asked to rate the game.
  int requiredStars = 0;             // of all places together

  void Fields(Platform::FieldVisitor& f);
};

struct MapRequirements {
  int keys = 0;

  void Fields(Platform::FieldVisitor& f);
};

// One place on the map: a document of its own in the configuration set.
struct MapConfig {
  std::string id;
  std::vector<MapLevelConfig> levels;  // normal ones and challenges, in the order of the strip
  std::vector<KeySightConfig> keySights;
  std::vector<LootTableConfig> lootTables;
  std::vector<RecipeConfig> recipes;
  std::vector<RewardConfig> rewards;              // for unlocking all key sights
  std::vector<std::vector<std::string>> buckets;  // Nothing depends on them.
  bool hasCraftingSlot = false;
  MapRequirements nextMapRequirements;  // what must be won here before the next place opens

  // Null without such a table.
  const LootTableConfig* FindLootTable(std::string_view lootTableId) const;
  int CountGenericLevels() const;

  void Fields(Platform::FieldVisitor& f);
  // Refuses two loot tables with one id. Drops, with a report, the recipes that a card cannot show.
  void AfterRead();

  // These follow from the albums: AlbumConfigService sets them at the start.
  std::string albumId;
  bool isIntro = false;
  bool isActive = false;  // A place that the player has unlocked is active, whatever its album says.
  int index = 0;          // among all places
  int firstGlobalLevelNumber = 0, firstChallengeLevelNumber = 0;
};

}  // namespace Vexo::Pimlo
