/*
 * Runs the commands that pay for wins, key sights and purchases, and the cheats that skip ahead,
 * and checks what the player then owns. Most tests bend the configuration first and start the game
 * afterwards, since the start reads it. Pay then plays a win through to the claimed rewards, and
 * Unlock opens a key sight of the current location. Coins add up over a whole test, so the totals
 * at the end cover the calls before them, and a second Start shows what was saved.
 */
#include "state/commands/cheats.h"
#include "state/commands/try_purchase_reward_command.h"
#include "state/commands/unlock_key_sight_command.h"
#include "state/commands/win_level_rewards_command.h"
#include "state/rewards/reward_bundle_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

class PayingTest : public SmallTourTest {
 protected:
  // What the win pays: the sub-types of the level's rewards, then those of the crown's.
  std::vector<std::string> Pay(BaseLevel& level, int turnsLeft = 0, int blasters = 0) {
    // Win changes the level first and returns what is new in it. The command pays for that
    // difference alone, which is why the same win pays nothing a second time.
    const MetaProgression progression = Win(level, turnsLeft, blasters);
    const WinRewards rewards = Create<WinLevelRewardsCommand>()->Init(progression, level).Execute();
    ClaimWinRewards(rewards, progression, level);
    std::vector<std::string> names;
    for (const Reward& reward : rewards.levelRewards) names.push_back(reward.subType);
    for (const Reward& reward : rewards.crownRewards) names.push_back("crown " + reward.subType);
    return names;
  }
  UnlockKeySightResult Unlock(std::size_t keySight) {
    return Create<UnlockKeySightCommand>()->Init(Maps().CurrentMapConfig().keySights.at(keySight)).Execute();
  }
};

TEST_F(PayingTest, EachNewStarPaysByItsPlaceAndTheCrownOnce) {
  Start(inA);
  EXPECT_THAT(Pay(Level(0), 0, 4), ElementsAre(StartsWith("card_"), "Coins"));
  EXPECT_THAT(Pay(Level(0), 0, 4), IsEmpty());
  // This win brings the star for turns, the last of the three, but no crown. The crown needs the
  // turns and the blasters in a single win, as on the next line.
  EXPECT_THAT(Pay(Level(0), 10, 0), ElementsAre(StartsWith("card_")));
  EXPECT_THAT(Pay(Level(0), 10, 4), ElementsAre("crown Coins"));
  EXPECT_THAT(Pay(Level(0), 10, 4), IsEmpty());
  EXPECT_THAT(Pay(Level(1)), IsEmpty()) << "it has no loot table";
  // The star's 20 coins and the crown's 7, each paid once.
  EXPECT_EQ(OwnedCoins(), 27);
  EXPECT_THAT(Reports(), IsEmpty());
}

TEST_F(PayingTest, EachMedalPaysItsRarity) {
  Start(inA);
  for (const char* name : {"card_ticket", "Keys", "card_feather", "card_bat"})
    EXPECT_THAT(Pay(Challenge(0)), ElementsAre(name));
  // The fifth medal is won, but the loot table has no card of its rarity, so it pays nothing and
  // is reported. The sixth win brings no medal, hence 5 events for 6 wins.
  EXPECT_THAT(Pay(Challenge(0)), IsEmpty());
  EXPECT_THAT(Pay(Challenge(0)), IsEmpty());
  EXPECT_THAT(Reports(), ElementsAre(HasSubstr("LootTable 'loot' doesn't contain rarity: 'Legendary'")));
  EXPECT_EQ(game->app.services.analytics.Events("medal").size(), 5u);
}

TEST_F(PayingTest, TheTestWithoutKeysPaysCardsAndAtLastTwoPowerUps) {
  // The test group has to be on the server, and the network up, before the game starts and asks
  // for it.
  Start(inA, [](Headless& app) {
    app.hasNetwork = true;
    app.services.database.Connect(true);
    app.services.remoteConfig.SetOnServer({{"ZeroNotesTest", "B"}});
  });
  for (const char* name : {"card_ticket", "card_ticket", "card_feather", "card_bat"})
    EXPECT_THAT(Pay(Challenge(0)), ElementsAre(name));
  const std::vector<std::string> last = Pay(Challenge(0));
  ASSERT_EQ(last.size(), 2u);
  // Each name in the set can be matched only once, so the two power-ups must also differ from each
  // other.
  EXPECT_THAT(last, testing::IsSubsetOf({"Glove", "Hammer", "Shuffle"}));
}

TEST_F(PayingTest, AGapInTheConfigurationCostsOnlyItsOwnReward) {
  config.globalConstants.medalsDrops.clear();
  config.crownRewards = {{"unknown", 1}};
  // If the unknown card took part in the draw, its weight of 1000 against 1 would make it come up
  // nearly always. Getting card_bat each time shows that it is left out beforehand.
  maps[1].lootTables[0].weights = ReadJson<Amounts<std::string>>(R"({"card_gone": 1000, "card_bat": 1})");
  Start(inA);
  EXPECT_THAT(Pay(Level(0), 10, 4), ElementsAre("card_bat", "Coins", "card_bat"));
  // The crown itself is won, although its reward bundle is unknown and pays nothing.
  EXPECT_TRUE(Level(0).IsCrownUnlocked());
  EXPECT_THAT(Pay(Challenge(0)), ElementsAre("card_bat"));
}

TEST_F(PayingTest, AnUnknownRewardLocksNothing) {
  const auto typo = ReadJson<RewardConfig>(R"({"Type": "Curency", "SubType": "Stamina", "Amount": 5})");
  config.rewardBundles.back().rewards.push_back(typo);
  maps[1].keySights[0].rewards.push_back(typo);
  Start(inA);
  EXPECT_THAT(Pay(Level(0), 10, 4),
              ElementsAre(StartsWith("card_"), "Coins", StartsWith("card_"), "crown Coins"));
  // The valid reward beside the mistyped one is still given. The bundle and the key sight cause
  // one report each.
  EXPECT_EQ(Unlock(0).rewards.size(), 1u);
  EXPECT_EQ(Reports().size(), 2u);
}

TEST_F(PayingTest, AMistypedMinusTakesNothing) {
  config.rewardBundles.back().rewards = {Coins(-7)};
  maps[1].levels[0].badgeRewards[1] = Coins(-20);
  maps[1].keySights[0].rewards = {Coins(-100)};
  maps[1].rewards = {Coins(-1000)};
  Start(inA);
  // With 5000 coins in hand, a negative reward would show as a loss instead of being hidden by an
  // empty purse. Only the second key sight keeps its proper reward, so the end is 5000 + 200.
  Get<ResourcesStateService>().Add(CurrencyType::Coins, 5000);
  EXPECT_THAT(Pay(Level(0), 10, 4), ElementsAre(StartsWith("card_"), StartsWith("card_")));
  for (std::size_t keySight : {0, 1, 2}) Unlock(keySight);
  EXPECT_EQ(OwnedCoins(), 5200);
}

TEST_F(PayingTest, TheLastKeySightBringsTheLocationsRewardsOnce) {
  // The saved id belongs to no key sight of the location. Counting ids would give three after two
  // unlocks and pay the location's rewards too early.
  Start(R"({"Maps": [{"MapId": "a", "LastPlayedLevelNumber": 0, "UnlockedKeySightIds": ["torn_down"]}]})");
  EXPECT_EQ(Unlock(1).rewards.size(), 1u);
  EXPECT_THAT(Unlock(0).mapCompleteRewards, IsEmpty());
  EXPECT_EQ(Unlock(2).mapCompleteRewards.size(), 1u) << "although it has no rewards of its own";
  // Unlocking it again adds neither coins nor an event.
  Unlock(0);
  EXPECT_EQ(game->app.services.analytics.Events("scene_unlock").size(), 3u);
  game->app.Step();

  Start();
  EXPECT_EQ(OwnedCoins(), 1300);
  Get<ProgressCheats>().DebugSwitchMaps("b");
  // The location's own rewards are not paid again. The jump adds one star's 20 coins and four
  // crowns of 7, which makes 1348.
  EXPECT_EQ(OwnedCoins(), 1300 + 20 + 4 * 7) << "only the skipped levels pay";
}

TEST_F(PayingTest, APurchaseTakesItsPriceOrChangesNothing) {
  Start(R"({"Resources": {"Currencies": {"Coins": 100}}})");
  const auto buy = [&](int price, int amount = 3) {
    const Reward hammers = Get<RewardBundleService>().CreateReward({RewardType::PowerUp, "Hammer", amount});
    return Create<TryPurchaseRewardCommand>()->Init({CurrencyType::Coins, price}, hammers).Execute();
  };
  // One coin short, a negative price and a negative amount are refused without a trace: afterwards
  // there is a single event, and the 100 coins are still there to be spent.
  EXPECT_FALSE(buy(101));
  EXPECT_FALSE(buy(-100)) << "a mistyped minus";
  EXPECT_FALSE(buy(100, -3));
  EXPECT_TRUE(buy(100));
  game->app.Step();
  const auto events = game->app.services.analytics.Events("transaction");
  ASSERT_EQ(events.size(), 1u);
  EXPECT_EQ(events[0].parameters.Text(), R"({"coins":100,"item_type":"PowerUp","item_sub_type":"Hammer",)"
                                         R"("amount":3,"price":100,"config_version":100000})");
  Start();
  EXPECT_EQ(OwnedCoins(), 0);
  EXPECT_EQ(Owned(Dedoduva::PowerUpType::Hammer), 3);
}

using CheatTest = SmallTourTest;

TEST_F(CheatTest, WinsAsManyBadgesAsItIsAskedFor) {
  Start(inA);
  for (int stars : {1, 2, 3}) {
    // Each number of stars gets a level of its own, so badges from an earlier round cannot count.
    // Only all three bring the crown.
    MapLevel& level = Level(static_cast<std::size_t>(stars - 1));
    Create<CheatWinDedoduvaCommand>()->Init(level, stars).Execute();
    EXPECT_EQ(level.Badges(), stars);
    EXPECT_EQ(level.IsCrownUnlocked(), stars == 3);
  }
  Create<CheatWinDedoduvaCommand>()->Init(Challenge(0)).Execute();
  // Without a number, the cheat wins all five medals. Just one of them pays a key.
  EXPECT_EQ(Challenge(0).Medals(), 5);
  EXPECT_EQ(Owned(CurrencyType::Keys), 1);
}

TEST_F(CheatTest, AJumpCompletesWhatItSkipsAndAWrongOneTouchesNothing) {
  maps[0].rewards = {Coins(10000)};
  Start();
  // The unknown location has to be noticed before anything is completed on the way to it.
  EXPECT_THROW(Get<ProgressCheats>().DebugSwitchMaps("nowhere"), NotFound);
  EXPECT_EQ(Maps().GlobalStarAmount(), 0);

  Get<ProgressCheats>().DebugCompleteLocation();
  Get<ProgressCheats>().DebugSwitchMaps("b");
  Get<ProgressCheats>().DebugSetCurrentLevel(1);
  EXPECT_EQ(GetCurrentDedoduvaSession(Get<Container>()), nullptr);
  game->app.Step();
  Start();
  EXPECT_EQ(Maps().LatestGlobalLevelNumber(), 6);
  EXPECT_EQ(Maps().GlobalStarAmount(), 3 * 8);
  EXPECT_EQ(Maps().FindController("a")->GetKeysAmount(), 2);
  // The first location pays 10000, a pays 1300 for its key sights and its completion, one star
  // pays 20, and the eight completed levels pay 7 each for their crowns: 11376.
  EXPECT_EQ(OwnedCoins(), 10000 + 1300 + 20 + 8 * 7);
}

}  // namespace Vexo::Pimlo
