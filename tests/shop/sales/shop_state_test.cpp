#include "shop/sales/context_sensitive_offers_service.h"
#include "shop/sales/login_bonus_state_service.h"
#include "shop/sales/map_shop_notification_controller.h"
#include "tests/shop/shop_test.h"
#include "tests/support/badge.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;

class ShopStock : public ShopTest {
 protected:
  // The game starts at 09:00 on 2 March 2026.
  void StartWith(const std::string& shopState) {
    Json saved = Json::Parse(inA);
    saved["Shop"] = Json::Parse(shopState);
    StartOnline(saved.Text());
  }
};

TEST_F(ShopStock, LimitsHoldForAllButStandingOffers) {
  catalogue.shop = {};
  for (const auto& [id, limit] :
       {std::pair{"twice", 2}, {"once", 1}, {"often", 0}, {"withdrawn", 0}, {"back", 0}}) {
    catalogue.shop.push_back(Product(id, ShopCategory::Bundle));
    catalogue.shop.back().limit = limit;
  }
  catalogue.shop[3].isAvailable = false;
  catalogue.shop[4].isShopfront = false;
  catalogue.shop.push_back(Product("standing", ShopCategory::Offer));
  catalogue.shop.back().limit = 1;
  StartWith(R"({"History": [{"Id": "twice"}, {"Id": "once"}, {"Id": "often"}, {"Id": "standing"}]})");

  EXPECT_THAT(IdsOf(Shop().GetAvailableProducts(ShopCategory::Bundle, false)),
              ElementsAre("twice", "often", "back"));
  EXPECT_THAT(IdsOf(Shop().GetAvailableProducts(ShopCategory::Bundle, true)), ElementsAre("twice", "often"));
  ASSERT_THAT(IdsOf(Shop().GetAvailableOffers()), ElementsAre("standing"));
  EXPECT_FALSE(Shop().IsSoldOut(Shop().GetAvailableOffers()[0]));
}

TEST_F(ShopStock, TimedOffersFollowTheStandingOnesUntilTheyExpire) {
  AddLevelOffer("long", 50);
  AddLevelOffer("short", 60);
  catalogue.shop.push_back(Product("standing", ShopCategory::Offer));
  StartOnline();
  EXPECT_FALSE(Shop().AddOffer("unknown", 1, 5));
  EXPECT_TRUE(Shop().AddOffer("long", 1, 5));
  EXPECT_TRUE(Shop().AddOffer("short", 1, 2));
  EXPECT_FALSE(Shop().AddOffer("short", 1, 2));
  EXPECT_THAT(IdsOf(Shop().GetAvailableOffers()), ElementsAre("standing", "long", "short"));
  EXPECT_EQ(Shop().NextOfferToExpire()->id, "short");

  game->app.MoveClock(Span::Hours(2));
  EXPECT_THAT(IdsOf(Shop().GetAvailableOffers()), ElementsAre("standing", "long"));
  EXPECT_TRUE(Shop().AddOffer("short", 1, 999'999'999));
  game->Run(0.1);
  EXPECT_EQ(StoredGame().shop.offers.Count(), 3u);
}

TEST_F(ShopStock, AStartPutsTheSavedOffersRight) {
  AddLevelOffer("p", 50);
  AddLevelOffer("new", 60);
  StartWith(R"({
    "History": [{"Id": "p", "Date": "2026-03-02T06:00:00Z"}, {"Id": "p", "Date": "2026-03-02T08:00:00Z"}],
    "Offers": [{"Id": "gone", "ExpireDate": "2026-03-09T00:00:00Z", "MaxAmount": 1},
      {"Id": "p", "StartDate": "2026-03-02T07:00:00Z", "ExpireDate": "2026-03-03T07:00:00Z", "MaxAmount": 2}],
    "ConSenOffers": [{"Id": "at_p"}, {"Id": "at_p", "CanActivateCount": 1}]})");

  ASSERT_THAT(IdsOf(Shop().GetAvailableOffers()), ElementsAre("p"));
  EXPECT_EQ(Shop().GetAvailableOffers()[0].state->currentAmount, 1);
  EXPECT_EQ(WriteJson(StoredGame().shop.contextSensitiveOffers),
            R"([{"Id":"at_p"},{"Id":"at_new","CanActivateCount":1}])");
  EXPECT_EQ(Reports().size(), 1u);
}

class DailyGift : public ShopTest {
 protected:
  DailyGift() { catalogue.loginBonus = {.startHour = 10, .rewards = {Coins(1), Coins(10), Coins(100)}}; }

  LoginBonusStateService& Gifts() { return Get<LoginBonusStateService>(); }
  void Claim() { Gifts().ClaimLoginBonus(*Gifts().GetLoginBonus()); }
  void StartWith(const std::string& loginBonus) {
    Json saved = Json::Parse(inA);
    saved["LoginBonus"] = Json::Parse(loginBonus);
    StartOnline(saved.Text());
  }
};

TEST_F(DailyGift, ComesOnceADayAndEachOnceARound) {
  StartOnline();
  for (int round = 1; round <= 2; round++) {
    for (int day = 0; day < 3; day++) {
      EXPECT_FALSE(Gifts().IsLoginBonusClaimed());
      EXPECT_EQ(Gifts().LoginBonusId() == "0", day == 2);
      Claim();
      Claim();
      game->app.MoveClock(Span::Days(1));
    }
    EXPECT_EQ(OwnedCoins(), round * 111);
  }
}

TEST_F(DailyGift, ADayEndsAtTheStartHourAndALongAbsenceSkipsOneGift) {
  StartWith(R"({"Queue": [7, 9, 2, 1, 0], "Expiration": "2026-03-09T00:00:00Z", "IsClaimed": true})");
  EXPECT_EQ(Gifts().LoginBonusId(), "2");
  Claim();
  game->Run(0.1);
  StartAgain();
  game->app.MoveClock(Span::Minutes(59));
  EXPECT_TRUE(Gifts().IsLoginBonusClaimed());
  game->app.MoveClock(Span::Minutes(2));
  EXPECT_FALSE(Gifts().IsLoginBonusClaimed());
  EXPECT_EQ(Gifts().LoginBonusId(), "1");
  game->app.MoveClock(Span::Days(5));
  EXPECT_EQ(Gifts().LoginBonusId(), "0");
}

TEST_F(DailyGift, ComesOnceAlsoWithAStartHourThatNoDayHas) {
  catalogue.loginBonus.startHour = -20;
  StartOnline();
  Claim();
  EXPECT_TRUE(Gifts().IsLoginBonusClaimed());
  EXPECT_THAT(Reports(), ElementsAre(testing::HasSubstr("start hour '-20'")));
}

TEST_F(DailyGift, AForcedOneLastsForItsDay) {
  StartWith(R"({"Queue": [2, 1, 0], "Expiration": "2026-03-02T10:00:00Z", "IsClaimed": true})");
  Gifts().ForceReward(Coins(7));
  game->Run(0.1);
  StartAgain();
  Gifts().Update();
  EXPECT_EQ(Gifts().LoginBonusId(), "Forced");
  Claim();
  EXPECT_EQ(OwnedCoins(), 7);
  game->app.MoveClock(Span::Hours(2));
  Gifts().Update();
  EXPECT_EQ(Gifts().LoginBonusId(), "1");
}

TEST_F(DailyGift, AForcedOneInASavedGameLastsUntilItsOwnEnd) {
  StartWith(R"({"Queue": [2, 1, 0], "Expiration": "2026-03-05T12:00:00Z",
                "LastClaimed": "2026-03-02T08:00:00Z",
                "ForcedConfig": {"Type": "Currency", "SubType": "Coins", "Amount": 7}})");
  for (int day = 0; day < 3; day++) {
    Gifts().Update();
    EXPECT_EQ(Gifts().LoginBonusId(), "Forced");
    EXPECT_FALSE(Gifts().IsLoginBonusClaimed());
    game->app.MoveClock(Span::Days(1));
  }
  Claim();
  EXPECT_EQ(OwnedCoins(), 7);
  game->app.MoveClock(Span::Hours(4));
  Gifts().Update();
  EXPECT_EQ(Gifts().LoginBonusId(), "1");
  EXPECT_FALSE(Gifts().IsLoginBonusClaimed());
}

TEST_F(DailyGift, TheBadgeCountsOffersWhileAGiftOrAnOfferWaits) {
  AddLevelOffer("p", 50);
  catalogue.shop.push_back(Product("cheap", ShopCategory::UnitOffer));
  StartOnline();
  FakeBadge badge;
  Get<NotificationService>().Register(NotificationType::Shop, &badge);
  const auto shown = [&] {
    Create<MapShopNotificationController>()->Update();
    return badge.shown;
  };
  EXPECT_EQ(shown(), "1");
  Claim();
  EXPECT_EQ(shown(), "hidden");
  Shop().AddOffer("p", 1, 1);
  EXPECT_EQ(shown(), "2");
}

}  // namespace
}  // namespace Vexo::Pimlo
