/*
 * Adds crafting to the small tour by writing slots, recipes and the refresh timer into its
 * configuration, and gives tests short ways to the crafting and card services.
 */
#pragma once

#include "state/collectibles/collectible_state_service.h"
#include "state/crafting/crafting_state_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

// The small tour with a crafting slot in "a", which has two recipes, and one in "b".
class WorkshopTest : public SmallTourTest {
 protected:
  WorkshopTest() {
    config.globalConstants.recipesRefreshTimer = 24;
    // Index 1 is the map "a" and index 2 is "b"; the entry at 0 gets no slot here.
    maps[1].hasCraftingSlot = maps[2].hasCraftingSlot = true;
    maps[1].recipes = ReadJson<std::vector<RecipeConfig>>(R"([
      {"Id": "a1", "Limit": 2, "Ingredients": {"card_ticket": 2, "card_feather": 1},
       "Reward": {"Type": "Currency", "SubType": "Coins", "Amount": 50}},
      {"Id": "a2", "Limit": 30, "Ingredients": {"card_bat": 1},
       "Reward": {"Type": "RandomCollectible", "SubType": "All", "Amount": 1}}])");
    maps[2].recipes = ReadJson<std::vector<RecipeConfig>>(R"([
      {"Id": "b1", "Limit": 1, "Ingredients": {"card_moon": 1},
       "Reward": {"Type": "PowerUp", "SubType": "Glove", "Amount": 1}}])");
  }

  CraftingStateService& Crafting() { return Get<CraftingStateService>(); }
  CollectibleStateService& Cards() { return Get<CollectibleStateService>(); }
  // Asks the map's controller rather than `maps`. With the two recipes above, `at` throws for an
  // index over 1.
  const RecipeConfig& RecipeOfA(std::size_t index) {
    return Maps().FindController("a")->Config().recipes.at(index);
  }
};

}  // namespace Vexo::Pimlo
