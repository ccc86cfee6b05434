#include "shop/sales/login_bonus_state_service.h"
#include "state/crafting/crafting_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/pursuits/daily_pursuit_state_service.h"
#include "tests/shop/shop_test.h"

namespace Vexo::Pimlo {

// The phone's clock was years ahead while the game was last open. Now it is right.
class ClockWasAhead : public ShopTest {
 protected:
  ClockWasAhead() {
    config.dailyPursuits = {.pursuits = {{"pieces", PursuitType::Pieces, "Mental", 10, 1},
                                         {"stars", PursuitType::Stars, std::nullopt, 4, 1}},
                            .rewardIds = {"crown"},
                            .pursuitCount = 1};
    config.globalConstants.recipesRefreshTimer = 24;
    catalogue.loginBonus = {.startHour = 10, .rewards = {Coins(1), Coins(10)}};
  }

  LoginBonusStateService& Gifts() { return Get<LoginBonusStateService>(); }
  void TakeGift() { Gifts().ClaimLoginBonus(*Gifts().GetLoginBonus()); }
};

TEST_F(ClockWasAhead, EveryTimerEndsAfterOnePeriodAtMost) {
  StartOnline(R"({"Maps": [{"MapId": "000_vnq_tutorial"}, {"MapId": "a", "LastPlayedLevelNumber": 0}],
    "RestedBonusState": {"StaminaRefreshTimerEnd": "2040-01-01T00:00:00Z"},
    "Crafting": {"RecipesRefreshTimerEnd": "2040-01-01T00:00:00Z"},
    "DailyPursuits": [{"Id": "pieces", "CreationDate": "2040-01-01T00:00:00Z", "RewardId": "crown"}],
    "RewardedAds": {"AdStates": [
      {"Id": "ad.shop.coins", "Type": 1, "ChargesLeft": 2, "RechargeTime": "2040-01-01T00:00:00Z"},
      {"Id": "ad.shop.leave", "Type": 1, "ChargesLeft": 0, "RechargeTime": "2040-01-01T00:00:00Z"}]}})");
  auto& ads = Get<RewardedAdsStateService>();
  EXPECT_FALSE(ads.IsRecharging(ShopAd().id)) << "two more can be watched";
  EXPECT_TRUE(ads.IsRecharging(LeaveAd().id));
  EXPECT_EQ(Get<RestedBonusStateService>().GetAmount(), 0);

  game->app.MoveClock(Span::Hours(25));
  EXPECT_FALSE(ads.IsRecharging(LeaveAd().id));
  EXPECT_EQ(Get<RestedBonusStateService>().GetAmount(), 5);
  Get<CraftingStateService>().Update();
  EXPECT_LT(Get<CraftingStateService>().RecipeDueDate(), game->app.clock.UtcNow() + Span::Days(2));
  Get<DailyPursuitStateService>().RefreshAll();
  EXPECT_EQ(Get<DailyPursuitStateService>().Pursuits()[0].config->id, "stars");
}

TEST_F(ClockWasAhead, NobodyGetsMoreGiftsByTurningIt) {
  StartOnline();
  TakeGift();
  const int today = OwnedCoins();
  const auto look = [&](int days) {
    game->app.MoveClock(Span::Days(days));
    return !Gifts().IsLoginBonusClaimed();
  };
  EXPECT_TRUE(look(3));
  EXPECT_FALSE(look(-3)) << "today's was taken, and looking ahead changes nothing";
  EXPECT_TRUE(look(1));
  EXPECT_TRUE(look(2));
  TakeGift();
  EXPECT_FALSE(look(-2)) << "a gift taken ahead counts until its day is over";
  EXPECT_FALSE(look(2));
  EXPECT_TRUE(look(1));
  EXPECT_EQ(OwnedCoins(), 11) << "one for each of two days, " << today << " on the first";
}

// The day that begins before the clocks go back has 25 hours.
TEST_F(ClockWasAhead, NobodyGetsMoreGiftsOnTheLongestDay) {
  StartOnline(inA, [](Headless& app) {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    app.clock.Turn(DateTime::Of({2026, 10, 24, 8, 30, 0}, TimeKind::Utc) - app.clock.UtcNow());
  });
  TakeGift();
  game->app.MoveClock(Span::Days(3));
  EXPECT_FALSE(Gifts().IsLoginBonusClaimed());
  game->app.MoveClock(Span::Days(-3));
  EXPECT_TRUE(Gifts().IsLoginBonusClaimed());
}

TEST_F(ClockWasAhead, NobodyGetsMoreGiftsByFlyingEast) {
  StartOnline(inA, [](Headless& app) {
    setenv("TZ", "UTC0", 1);
    app.clock.Turn(DateTime::Of({2026, 7, 1, 8, 30, 0}, TimeKind::Utc) - app.clock.UtcNow());
  });
  TakeGift();
  setenv("TZ", "JST-9", 1);
  EXPECT_TRUE(Gifts().IsLoginBonusClaimed());
}

}  // namespace Vexo::Pimlo
