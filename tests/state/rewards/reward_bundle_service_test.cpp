/*
 * Tests how reward configurations become rewards that can be shown and claimed. Making a reward
 * pays nothing; the coins, cards or power-ups arrive with the claim. The later tests damage a
 * bundle in different ways, to show when the whole call fails and when a single reward is left
 * out.
 */
#include "state/rewards/reward_bundle_service.h"

#include "state/collectibles/collectible_state_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

class RewardTest : public SmallTourTest {
 protected:
  RewardBundleService& Rewards() { return Get<RewardBundleService>(); }
};

TEST_F(RewardTest, HasItsNameAndPicture) {
  Start(inA);
  // The picture of coins depends on the amount, and 24 and 25 lie on either side of a step. Keys
  // have a name but no picture.
  const struct {
    RewardConfig config;
    const char *textKey, *sprite;
  } cases[] = {
      {{RewardType::Booster, "smart", 2}, "Booster_Smart", "icons/booster_smart"},
      {{RewardType::PowerUp, "Rocket", 1}, "PowerUp_Glove", "icons/glove"},
      {{RewardType::Currency, "Stamina", 1}, "Currency_Stamina", "icons/stamina"},
      {{RewardType::Currency, "Keys", 1}, "Currency_Keys", ""},
      {Coins(24), "Currency_Coins", "goods/reward_coins_1"},
      {Coins(25), "Currency_Coins", "goods/reward_coins_2"},
      {Coins(12345), "Currency_Coins", "goods/reward_coins_5"},
  };
  for (const auto& c : cases) {
    const Reward reward = Rewards().CreateReward(c.config);
    EXPECT_EQ(reward.ToTextKey(), c.textKey);
    EXPECT_EQ(reward.sprite.Address(), c.sprite);
  }
  EXPECT_EQ(Rewards().CreateReward(Coins(12345)).formattedAmount, "12,345");

  // The sub-type lists the rarities to draw from, and the amount goes to the one card drawn.
  const Reward card = Rewards().CreateReward({RewardType::RandomCollectible, "Rare, Legendary", 2});
  EXPECT_EQ(card.ToTextKey(), "card_bat");
  EXPECT_EQ(card.rarityFrame.Address(), "cards/frame_rare");
  card.Claim();
  EXPECT_EQ(Get<CollectibleStateService>().GetAmount("card_bat"), 2);
}

TEST_F(RewardTest, PaysOnceHoweverItIsCopied) {
  Start(inA);
  const std::vector<Reward> rewards = Rewards().CreateRewards("crown");
  // Copied before the claim, so a copy has to share the mark that it is paid. Otherwise the 7
  // coins would come twice.
  const Reward copy = rewards.at(0);
  EXPECT_EQ(OwnedCoins(), 0);
  ClaimAll(rewards);
  copy.Claim();
  EXPECT_EQ(OwnedCoins(), 7);
}

TEST_F(RewardTest, ABundleThatCannotBeMadePaysNothing) {
  Start(inA);
  EXPECT_THROW(Rewards().CreateAndClaimRewards("unknown"), NotFound);
  // "crown" holds one reward, so index 1 is past its end.
  EXPECT_THROW(Rewards().GetReward("crown", 1), OutOfRange);
  EXPECT_THROW(Rewards().CreateAndClaimReward(RewardConfig()), OutOfRange);
  EXPECT_EQ(OwnedCoins(), 0);
}

TEST_F(RewardTest, AnUnknownTypeCostsOnlyThatReward) {
  config.rewardBundles.push_back(ReadJson<RewardBundleConfig>(
      R"({"Id": "typo", "Rewards": [{"Type": "Curency", "SubType": "Keys", "Amount": 1},
                                       {"Type": "Currency", "SubType": "Coins", "Amount": 5}]})"));
  Start(inA);
  EXPECT_EQ(Rewards().CreateAndClaimRewards("typo").size(), 1u);
  // The misspelt entry is gone from the bundle, so the coins have moved up to index 0.
  EXPECT_EQ(Rewards().GetReward("typo", 0).amount, 5);
  EXPECT_EQ(OwnedCoins(), 5);
  // One report, although the bundle was used twice.
  EXPECT_THAT(Reports(), testing::ElementsAre(testing::HasSubstr("The reward 'Keys' is of an unknown type")));
}

TEST_F(RewardTest, ADrawThatFindsNoCardCostsOnlyThatReward) {
  config.collectibles.clear();
  config.rewardBundles.push_back(
      {"cards",
       {{RewardType::RandomCollectible, "Rare", 1}, {RewardType::RandomCollectible, "Epic", 1}, Coins(5)}});
  Start(inA);
  // Neither card can be drawn without collectibles. The coins behind them are still made and paid.
  EXPECT_EQ(Rewards().CreateAndClaimRewards("cards").size(), 1u);
  EXPECT_TRUE(Get<CollectibleStateService>().GetCollectibles().IsEmpty());
  EXPECT_THAT(Reports(), testing::Contains(testing::HasSubstr("Invalid collectible Id! Epic")));
}

}  // namespace Vexo::Pimlo
