#pragma once

#include <string>
#include <string_view>

#include "app/config/reward_config.h"
#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// The configuration of collectibles: the cards themselves, the loot tables that give them and the recipes
// that take them.

// A collectible has one rarity. Combinations, such as `All`, serve as filters.
ENUMERATION(CollectibleRarity, ByName | Flags, None = 0, Common = 1, Uncommon = 2, Rare = 4, Legendary = 8,
            All = 15);

constexpr bool Intersects(CollectibleRarity a, CollectibleRarity b) {
  return (static_cast<int>(a) & static_cast<int>(b)) != 0;
}

// A picture card that levels give and recipes take.
struct CollectibleConfig {
  static constexpr std::string_view globalId = "global";  // the album of cards that belong to every album

  std::string id;  // It is also the text key of the card's name and the name of its sprite.
  std::string albumId{globalId};
  CollectibleRarity rarity = CollectibleRarity::None;

  void Fields(FieldVisitor& f);
};

// The collectibles that the levels of a location give, each with its chance among the others.
struct LootTableConfig {
  std::string id;
  OrderedMap<std::string, int> weights;

  void Fields(FieldVisitor& f);
};

// Turns collectibles into a reward.
struct RecipeConfig {
  static constexpr std::size_t maxIngredients = 3;  // A recipe's card has room for no more.

  std::string id;  // It is unique in the whole game.
  RewardConfig reward;
  OrderedMap<std::string, int> ingredients;  // by collectible, in the order in which they are shown
  int limit = 0;                             // how often it can be crafted in one period

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
