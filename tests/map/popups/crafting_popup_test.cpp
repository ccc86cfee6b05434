#include "app/core/time_service.h"
#include "hud/crafting/recipe_card.h"
#include "state/collectibles/collectible_state_service.h"
#include "tests/map/map_test.h"
#include "tests/support/shortcuts.h"

namespace Vexo::Pimlo {
namespace {

// Zandrel and Velmora are in different albums, and both of their recipes take tickets.
class CraftingPopupTest : public MapTest {
 protected:
  CraftingPopupTest() {
    maps[1].hasCraftingSlot = maps[2].hasCraftingSlot = true;
    maps[1].recipes = ReadJson<std::vector<RecipeConfig>>(R"([
      {"Id": "old", "Limit": 5, "Ingredients": {"card_ticket": 3},
       "Reward": {"Type": "PowerUp", "SubType": "Glove", "Amount": 1}}])");
    maps[2].recipes = ReadJson<std::vector<RecipeConfig>>(R"([
      {"Id": "new", "Limit": 2, "Ingredients": {"card_ticket": 2, "card_feather": 1},
       "Reward": {"Type": "Currency", "SubType": "Coins", "Amount": 50}}])");
  }

  void ArriveInVelmora() {
    StartInZandrel(0);
    Maps().SwitchMaps(velmora);
    Get<CollectibleStateService>().Add(
        ReadJson<Amounts<std::string>>(R"({"card_ticket": 4, "card_feather": 2})"));
    Arrive();
  }
  // From the top down.
  std::vector<RecipeView*> Cards() {
    std::vector<RecipeView*> cards = game->app.Find("PopupCrafting")->AllBelow<RecipeView>();
    std::erase_if(cards, [](const RecipeView* card) { return !card->Owner().IsActive(); });
    return cards;
  }
  void Open() {
    game->player.Tap("CraftingButton");
    game->RunUntil([&] { return Get<PopupStackService>().StackTop() != nullptr; });
  }
  void Close() {
    game->player.Tap("PopupCrafting/AnimationTarget/CloseButton");
    game->Run(1);
  }
};

TEST_F(CraftingPopupTest, ACraftIsSavedFirstAndEveryAlbumLearnsOfIt) {
  ArriveInVelmora();
  Open();
  const std::vector<RecipeView*> cards = Cards();
  ASSERT_EQ(cards.size(), 2u);
  EXPECT_EQ(cards[0]->limitText->GetText(), "2 of 2 left");
  EXPECT_TRUE(cards[1]->craftButton->Owner().IsActive());

  game->player.Tap(*cards[0]->craftButton);
  EXPECT_EQ(*StoredGame().crafting.collectibles.Find("card_ticket"), 2);
  EXPECT_FALSE(cards[1]->craftButton->Owner().IsActive());
  EXPECT_FALSE(IsGateOpen());
  game->player.WaitToSee("RewardAnimation/ContinueButton");
  EXPECT_FALSE(game->player.Sees(Words("+50")));
  game->player.WaitToSee(Words("+50"));

  game->player.Tap(*cards[0]->craftButton);
  game->Run(10);
  EXPECT_EQ(OwnedCoins(), 100);
  EXPECT_TRUE(game->player.Sees(*cards[0]->craftedPanel));
  EXPECT_EQ(game->app.services.analytics.Events("recipe_used").size(), 2u);
  game->player.Tap(Words("::two::"));
  EXPECT_EQ(Cards().size(), 1u);
  Close();
  EXPECT_TRUE(game->player.CanTap("CraftingButton"));
}

TEST_F(CraftingPopupTest, ANewRecipeIsPointedOutOnceAndTheTutorialsHearOfTheFirstCard) {
  ArriveInVelmora();
  Open();
  game->Run(0.5);  // The page has come down by now.
  EXPECT_EQ(Cards().at(0)->Owner().LocalScale().x, 0);
  EXPECT_EQ(Cards().at(1)->Owner().LocalScale().x, 1);
  game->RunUntil([&] { return !tutorials.recipes.empty(); }, 1);
  EXPECT_EQ(Cards()[0]->Owner().LocalScale().x, 1);
  EXPECT_EQ(tutorials.recipes[0].globalLevelNumber, 5);
  EXPECT_EQ(tutorials.recipes[0].button, Cards()[0]->craftButton);
  EXPECT_TRUE(tutorials.recipes[0].ingredients.Has("card_feather"));
  Close();

  // A period that ends just before an opening is renewed before the countdown is set.
  Get<TimeService>().AddTimeOffset(25 * 60);
  Open();
  ASSERT_EQ(Cards().size(), 2u);
  EXPECT_EQ(Cards()[0]->Owner().LocalScale().x, 1);
  game->player.WaitToSee(Words("New recipes in 23h 59min"));
}

TEST(CraftingPopup, OpensOnANewRecipeAtTheEndOfALongAlbum) {
  Game game;
  Shortcuts::Progress(game, "005_vnq_catacombs", 1);
  Shortcuts::OpenMap(game);
  game.player.Tap("CraftingButton");
  game.Run(2);
  std::vector<RecipeView*> cards = game.app.Find("PopupCrafting")->AllBelow<RecipeView>();
  std::erase_if(cards, [](const RecipeView* card) { return !card->Owner().IsActive(); });
  EXPECT_FALSE(game.player.Sees(*cards.front()->limitText));
  EXPECT_TRUE(game.player.Sees(*cards.back()->limitText));
}

TEST_F(CraftingPopupTest, WithoutAnyRecipeItIsEmptyAndOffersNoTutorial) {
  maps[1].hasCraftingSlot = maps[2].hasCraftingSlot = false;
  ArriveInVelmora();
  Open();
  game->Run(1);
  EXPECT_FALSE(game->player.Sees("AlbumButton"));
  EXPECT_TRUE(tutorials.recipes.empty());
  Close();
}

TEST_F(CraftingPopupTest, TakenAwayDuringACraftItKeepsTheRewardAndOpensWhole) {
  ArriveInVelmora();
  Open();
  game->player.Tap(*Cards().at(0)->craftButton);
  Arrive();
  EXPECT_EQ(OwnedCoins(), 50);
  EXPECT_EQ(Get<PopupStackService>().StackTop(), nullptr);
  Open();
  game->Run(1);
  EXPECT_TRUE(game->player.CanTap(*Cards().at(0)->craftButton));
}

}  // namespace
}  // namespace Vexo::Pimlo
