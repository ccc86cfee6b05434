#include "hud/crafting/inventory.h"
#include "hud/crafting/recipe_card.h"
#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_display.h"
#include "state/collectibles/collectible_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "tests/support/workshop.h"

namespace Vexo::Pimlo {

class CraftingPanelsTest : public WorkshopTest {
 protected:
  // Starts the game, and puts a template on a canvas of its own.
  template <class View>
  View& StartWith(const std::string& address) {
    Start(inA);
    game->Await(Get<CollectibleService>().LoadAssetsForAlbumId("global"));
    game->Await(Get<CollectibleService>().LoadAssetsForAlbumId("one"));
    const std::string canvas =
        R"({"name": "Sheet", "components": [{"is": "Canvas", "band": "Popups"}], "children": [{"use": ")" +
        address + "\"}]}";
    return *Copy(*game->app.PutScene("Sheet", canvas)).FindBelow<View>();
  }
  bool Sees(const Element& element) {
    game->app.Step();
    return game->player.Sees(element);
  }
};

TEST_F(CraftingPanelsTest, ARecipeCardOffersItsButtonOnlyWhileACraftIsPossible) {
  auto& view = StartWith<RecipeView>("crafting/recipe_card");
  Cards().Add("card_ticket", 1);
  Cards().Add("card_feather", 2);
  const auto card = Create<RecipeController>();
  card->Init(view, &RecipeOfA(0));
  card->onCraftingButtonClicked.Add([&](const RecipeConfig& recipe) {
    Crafting().Craft(recipe, card->TakeReward());
    card->Update();
  });
  const auto isGrey = [&](int place) {
    return view.Owner()
               .Find("Ingredients")
               ->Children()
               .at(place + 1)
               ->Get<CollectibleView>()
               ->frameImage->GetColour()
               .r < 1;
  };
  EXPECT_TRUE(Sees(Words("1/2")) && Sees(Words("2/1")) && Sees("InactiveCraftButton"));
  EXPECT_FALSE(Sees("CraftButton"));
  EXPECT_TRUE(isGrey(0));
  EXPECT_FALSE(isGrey(1));

  Cards().Add("card_ticket", 5);
  card->Update();
  EXPECT_FALSE(isGrey(0));
  game->player.Tap("CraftButton");
  EXPECT_TRUE(Sees(Words("1 of 2 left")) && Sees(Words("4/2")));
  game->player.Tap("CraftButton");
  EXPECT_TRUE(Sees("CraftedPanel"));
  EXPECT_FALSE(Sees("CraftButton") || Sees("InactiveCraftButton"));
  EXPECT_EQ(OwnedCoins(), 100);
}

TEST_F(CraftingPanelsTest, ARandomCollectibleIsTheOneThatTheCardShows) {
  auto& view = StartWith<RecipeView>("crafting/recipe_card");
  const auto card = Create<RecipeController>();
  card->Init(view, &RecipeOfA(1));
  for (int craft = 0; craft < 10; craft++) {
    const std::string shown = view.rewardDisplay->resourceImage->GetSprite().Address();
    EXPECT_EQ("cards/" + card->TakeReward().subType, shown);
  }
}

TEST_F(CraftingPanelsTest, ACardOfOwnedCopiesIsEmptyOrSingleOrAStack) {
  auto& view = StartWith<CollectibleView>("widgets/collectible_card");
  for (int owned = 0; owned <= 2; owned++, Cards().Add("card_bat", 1)) {
    Create<CollectibleController>()->Init(view, Get<CollectibleService>().GetCollectibleConfig("card_bat"),
                                          CollectibleController::Face::Owned);
    EXPECT_EQ(view.parent->IsActive(), owned > 0);
    EXPECT_EQ(view.multipleBackground->IsRunning(), owned > 1);
  }
}

TEST_F(CraftingPanelsTest, ARowOfPowerUpsForgetsThoseOfItsLastShowing) {
  auto& row = StartWith<RewardsView>("rewards/power_up_row");
  row.Show({Dedoduva::PowerUpType::Glove, Dedoduva::PowerUpType::Glove});
  row.Owner().SetActive(false);
  row.Owner().SetActive(true);
  row.Show({Dedoduva::PowerUpType::Hammer});
  std::vector<std::string> shown;
  for (const Image* icon : row.Owner().AllBelow<Image>())
    if (icon->IsRunning()) shown.push_back(icon->GetSprite().Address());
  EXPECT_THAT(shown, testing::ElementsAre("icons/hammer"));
}

TEST_F(CraftingPanelsTest, TheInventoryCountsQuickCraftsUpAndPutsItsLabelBack) {
  auto& view = StartWith<InventoryView>("crafting/inventory");
  const auto inventory = Create<InventoryController>();
  inventory->Init(view);
  const Object& label = *view.Owner().Find("Slots")->Children().at(1)->Find("UpdateLabel");
  const float home = label.AnchoredPosition().y;
  for (const RewardConfig& crafted : {Coins(1050), RewardConfig{RewardType::Collectible, "card_bat", 1},
                                      RewardConfig{RewardType::Currency, "coins", 50}}) {
    inventory->PlayUpdateAnimation(Get<RewardBundleService>().CreateReward(crafted));
    game->Run(0.3);
  }
  EXPECT_TRUE(Sees(Words("1,100")) && Sees(Words("+50")));
  game->Run(2);
  EXPECT_FALSE(label.IsActive());
  EXPECT_EQ(label.AnchoredPosition().y, home);
}

}  // namespace Vexo::Pimlo
