/*
 * Follows recipes through their life: offered by a location, crafted until their limit is used up,
 * replaced after a day, and restored from a save. Offers and BadgeNow turn the workshop's state
 * into short texts. Offers also changes that state, because looking at the recipes takes away the
 * highlight and the badge, so the order of the two calls matters.
 */
#include "state/rewards/reward_bundle_service.h"
#include "tests/support/badge.h"
#include "tests/support/workshop.h"

namespace Vexo::Pimlo {

class CraftingTest : public WorkshopTest {
 protected:
  // Opens the workshop: "one:a1x2 two:b1x1 new" are album, recipe and crafts left, and the highlight.
  std::string Offers() {
    const AvailableRecipes available = Crafting().GetAvailableRecipesGroupedByAlbum();
    std::string text;
    for (const AlbumRecipes& album : available.albums)
      for (const auto& [map, recipe] : album.recipes)
        if (recipe)
          text += album.albumId + ":" + recipe->id + "x" +
                  std::to_string(Crafting().GetRecipeAvailableAmount(*recipe)) + " ";
    return text + (available.highLightLastRecipe ? "new" : "seen");
  }
  void Craft(const RecipeConfig& recipe) {
    Crafting().Craft(recipe, Get<RewardBundleService>().CreateReward(recipe.reward));
  }
  std::string BadgeNow() {
    FakeBadge badge;
    Get<NotificationService>().Register(NotificationType::Crafting, &badge);
    Crafting().Update();
    return badge.shown;
  }
};

TEST_F(CraftingTest, ARecipeLastsForItsLimitAndItsPeriod) {
  Start(inA);
  // The badge appears for a new recipe even when the cards suffice for none, hence the 0. Once the
  // recipes have been seen, it stays hidden until one can be crafted.
  EXPECT_EQ(BadgeNow(), "0");
  EXPECT_EQ(Offers(), "one:a1x2 new");
  EXPECT_EQ(BadgeNow(), "hidden");
  Cards().Add("card_ticket", 6);
  Cards().Add("card_feather", 3);
  EXPECT_EQ(BadgeNow(), "1");
  EXPECT_TRUE(Crafting().CanCraftAnyRecipeWithReward(RewardType::Currency));
  EXPECT_FALSE(Crafting().CanCraftAnyRecipeWithReward(RewardType::Booster));
  Craft(RecipeOfA(0));
  Craft(RecipeOfA(0));
  EXPECT_EQ(game->app.services.analytics.Events("recipe_used").at(1)["coins"], Json(50));

  game->Run(0.1);
  Start();
  EXPECT_EQ(OwnedCoins(), 100);
  // Each craft takes 2 tickets and 1 feather and gives 50 coins: 6 - 4 = 2 and 3 - 2 = 1 are left.
  // The recipe is still listed with 0 crafts.
  EXPECT_EQ(Cards().GetAmount("card_ticket"), 2);
  EXPECT_EQ(Cards().GetAmount("card_feather"), 1);
  EXPECT_EQ(Offers(), "one:a1x0 seen");
  EXPECT_EQ(BadgeNow(), "hidden");

  for (const char* next : {"one:a2x30 seen", "one:a1x2 seen", "one:a2x30 seen", "one:a1x2 seen"}) {
    // A little more than a day ends the period. The location's two recipes take turns, and each
    // comes back with its full limit.
    game->app.MoveClock(Span::Hours(24.1));
    EXPECT_EQ(Offers(), next);
  }
}

TEST_F(CraftingTest, ANewLocationAddsItsRecipeAndLeavesTheOthers) {
  // With a single recipe in a, a refresh can only renew a1 and not replace it.
  maps[1].recipes.resize(1);
  Start();
  EXPECT_EQ(Offers(), "new");
  Maps().SwitchMaps("a");
  Cards().Add("card_ticket", 2);
  Cards().Add("card_feather", 1);
  EXPECT_TRUE(Crafting().CanCraftAnyRecipe());
  EXPECT_EQ(Offers(), "one:a1x2 new");
  Craft(RecipeOfA(0));

  Maps().SwitchMaps("b");
  EXPECT_EQ(BadgeNow(), "0");
  // The craft already used stays used when b is reached: a1 has 1 left and gets its 2 back only
  // with the refresh.
  EXPECT_EQ(Offers(), "one:a1x1 two:b1x1 new");
  game->app.MoveClock(Span::Hours(25));
  EXPECT_EQ(Offers(), "one:a1x2 two:b1x1 seen");
}

TEST_F(CraftingTest, ARecipeWhoseRewardCannotBeGivenIsNeverOffered) {
  for (const RewardConfig& reward : {RewardConfig{RewardType::None, "Coins", 50}, Coins(-50)}) {
    // The first reward has no type and the second a negative amount. In both rounds the next
    // recipe takes the slot.
    maps[1].recipes[0].reward = reward;
    Start(inA);
    EXPECT_EQ(Offers(), "one:a2x30 new");
    EXPECT_THAT(Reports(), testing::Contains(testing::HasSubstr("The reward of the recipe 'a1'")));
  }
}

TEST_F(CraftingTest, ALostRecipeIsDroppedAndASlotWithNoRecipeOfItsOwnStaysLocked) {
  // Both locations now have a recipe a2. It fills the slot of a, with the 7 crafts from the save
  // and not its limit of 30, and b is left with none of its own.
  maps[2].recipes[0].id = "a2";
  Start(
      R"({"Maps": [{"MapId": "000_vnq_tutorial"}, {"MapId": "a"}, {"MapId": "b", "LastPlayedLevelNumber": 0}],
            "Crafting": {"RecipesAvailableAmount": {"gone": 3, "a2": 7, "a1": 1}, "Notify": false,
                         "RecipesRefreshTimerEnd": "2030-01-01T00:00:00Z"}})");
  EXPECT_EQ(Offers(), "one:a2x7 seen");
  EXPECT_FALSE(StoredGame().crafting.recipesAvailableAmount.Has("gone"));
}

}  // namespace Vexo::Pimlo
