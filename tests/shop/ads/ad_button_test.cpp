#include "app/life/game_context_service.h"
#include "platform/content/content.h"
#include "platform/scene/template.h"
#include "shop/ads/popup_shop_leave_ad_scene_controller.h"
#include "shop/ads/rewarded_ad_shop_tile.h"
#include "shop/ads/show_ad_commands.h"
#include "tests/shop/ads/ads_test.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The shop's tile stands alone on the screen.
class AdTile : public AdsTest {
 protected:
  void Open(const Game::Prepare& prepare = {}, const std::string& saved = inA) {
    tile = nullptr;
    Start(saved, prepare);
    auto* stage = game->Load<PopupMessageSceneController>();
    Object& canvas = stage->sceneRoot->Owner();
    for (Object* child : canvas.Children()) child->SetActive(false);
    canvas.SetActive(true);
    view = Copy(*game->app.content.Get<Template>("shop/ad_tile"), &canvas).Get<RewardedAdShopView>();
    view->button->SetSoundService(Get<ISoundService>());
    InitTile();
  }
  void InitTile() {
    tile = Create<RewardedAdShopController>();
    tile->Init(*view);
  }

  Handle<RewardedAdShopView> view;
  std::shared_ptr<RewardedAdShopController> tile;
};

TEST_F(AdTile, PaysWhenTheSheetHasBeenWatched) {
  Open();
  Get<GameContextService>().SwitchContext(GameContext::Map);
  TapWatch();
  game->Run(6);
  EXPECT_EQ(OwnedCoins(), 0);
  EXPECT_EQ(Get<GameContextService>().Current(), GameContext::Transition);
  game->player.PressBack();
  game->Run(1);

  EXPECT_EQ(OwnedCoins(), 5);
  EXPECT_EQ(StoredGame().rewardedAds.adStates[0].chargesLeft, 2);
  EXPECT_EQ(Get<GameContextService>().Current(), GameContext::Map);
  EXPECT_TRUE(tile->BlockLeaveAdPopup());
  const auto& events = game->app.services.analytics.Events();
  EXPECT_EQ(events[events.size() - 2].name, "rewarded_ad_rewarded");
  EXPECT_EQ(events.back()["step"], 4);
  EXPECT_EQ(events.back()["ad_id"], "ad.shop.coins");
  EXPECT_EQ(events.back()["reward_id"], "five");
  EXPECT_THAT(Funnel(), ElementsAre("Triggered", "Displayed", "Rewarded"));
}

TEST_F(AdTile, PaysNothingForASheetThatIsClosedEarlyAndCanBeTriedAgain) {
  Open();
  TapWatch();
  game->Run(3);
  game->player.Tap("AdvertisementSheet/Page/Close");
  game->player.WaitToSee(Words("Toast_Ad_Skipped"));
  EXPECT_EQ(OwnedCoins(), 0);
  EXPECT_EQ(StateOf(ShopAd()).chargesLeft, 3);
  EXPECT_THAT(Funnel(), ElementsAre("Triggered", "Skipped"));

  // A network that calls it completed is believed, whatever its reward flag says.
  Network().show.Script({.result = AdNotice::CompletedWithoutReward});
  TapWatch();
  game->Run(1);
  EXPECT_EQ(OwnedCoins(), 5);
}

TEST_F(AdTile, PausesAfterTheLastChargeAndThenHasAllOfThemAgain) {
  Open();
  for (int i = 0; i < 3; i++) Watch();
  EXPECT_TRUE(game->player.Sees("TimerLabel"));
  EXPECT_FALSE(game->player.Sees(Words("Button_RewardedAd")));
  EXPECT_FALSE(game->player.Sees(Words("x5")));

  TapWatch();
  game->Run(25);
  EXPECT_EQ(OwnedCoins(), 15);
  EXPECT_EQ(Funnel().size(), 9u);

  game->Run(5);
  EXPECT_TRUE(game->player.Sees(Words("x5")));
  Watch();
  EXPECT_EQ(OwnedCoins(), 20);
  EXPECT_EQ(StateOf(ShopAd()).chargesLeft, 2);
  EXPECT_FALSE(game->player.Sees("TimerLabel"));
}

TEST_F(AdTile, CanBeWatchedAfterTheClockWasAheadWhileItHasCharges) {
  Open({}, R"({"RewardedAds": {"AdStates": [
    {"Id": "ad.shop.coins", "Type": 1, "ChargesLeft": 2, "RechargeTime": "2040-01-01T00:00:00Z"}]}})");
  game->Run(0.1);
  EXPECT_TRUE(game->player.Sees(Words("Button_RewardedAd")));
  EXPECT_FALSE(game->player.Sees("TimerLabel"));
}

TEST_F(AdTile, WithoutChargesHasNoLimit) {
  ShopAd().charges = 0;
  Open();
  for (int i = 0; i < 4; i++) Watch();
  EXPECT_EQ(OwnedCoins(), 20);
}

TEST_F(AdTile, WithoutARewardStillSpendsItsCharge) {
  ShopAd().rewardId = "";
  ShopAd().showRewardAnimation = true;
  Open();
  Watch();
  EXPECT_EQ(StateOf(ShopAd()).chargesLeft, 2);
  EXPECT_THAT(Funnel(), ElementsAre("Triggered", "Displayed", "Rewarded"));
}

TEST_F(AdTile, AFailedShowCostsAChargeOnlyWhereThatIsConfigured) {
  for (const bool isCharged : {false, true}) {
    ShopAd().reduceChargeOnAnyResult = isCharged;
    Open();
    Network().show.Script({.result = AdNotice::ShowFailed});
    TapWatch();
    game->player.WaitToSee(Words("Toast_Ad_Error"));
    EXPECT_EQ(OwnedCoins(), 0);
    EXPECT_EQ(StateOf(ShopAd()).chargesLeft, isCharged ? 2 : 3);
    EXPECT_THAT(Funnel(), ElementsAre("Triggered", "Failed"));
  }
}

TEST_F(AdTile, AShowThatHangsIsPaidOnATapAfterTwoSeconds) {
  Open();
  Network().show.Script({.isSilent = true});
  TapWatch();
  game->player.Tap("BlockingOverlay/Button");
  game->Run(2);
  EXPECT_EQ(OwnedCoins(), 0);
  game->player.Tap("BlockingOverlay/Button");
  game->Run(1);
  EXPECT_EQ(OwnedCoins(), 5);
  EXPECT_THAT(Funnel(), ElementsAre("Triggered", "TimedOut", "Rewarded"));
  EXPECT_THAT(Reports(), ElementsAre("(silent)Ad TimeOut invoked"));
  EXPECT_TRUE(game->player.CanTap("AdButton"));
}

TEST_F(AdTile, AnInterstitialTellsNothingAndIsPaidLikeAShowThatHangs) {
  ShopAd().placementId = "Interstitial";
  Open();
  TapWatch();
  game->Run(6);
  game->player.Tap("AdvertisementSheet/Page/Close");
  game->player.Tap("BlockingOverlay/Button");
  game->Run(1);
  EXPECT_EQ(CallsOf("Advertisements.ShowInterstitial"), 1);
  EXPECT_THAT(Funnel(), ElementsAre("Triggered", "TimedOut", "Rewarded"));
}

TEST_F(AdTile, NewsOfAnotherPlacementDoesNotEndTheShow) {
  LeaveAd().placementId = "other";
  Open();
  Network().show.Script({.delay = 3});
  TapWatch();
  game->Run(1);
  Network().request.Script({.result = false});
  Get<AdService>().GetState("other");
  game->Run(1);
  EXPECT_THAT(Funnel(), ElementsAre("Triggered"));
  game->Run(2);
  EXPECT_EQ(OwnedCoins(), 5);
  EXPECT_THAT(Reports(), IsEmpty());
}

TEST_F(AdTile, WhoseCountdownEndsDoesNotEndTheShowOfAnotherButton) {
  for (const bool hasNextAd : {true, false}) {
    Open();
    Spend(ShopAd(), 3);
    InitTile();
    game->Run(28);
    const Task<bool> show = Create<TryShowRewardedAdCommand>()->Init(LeaveAd()).Execute();
    Network().request.Script({.result = hasNextAd});
    game->Run(4);
    EXPECT_EQ(OwnedCoins(), 0);
    game->player.Tap("AdvertisementSheet/Page/Close");
    EXPECT_FALSE(game->Await(show, 20));
    EXPECT_FALSE(view->button->IsLocked());
  }
}

// The state `Loading` never reaches a button from the present network.
class SkippingAdService final : public AdService {
 public:
  using AdService::SetState;

 private:
  bool IsAdLoaded(const std::string&) override { return false; }
  void Show(const std::string& placementId) override { SetState(placementId, AdState::Skipped); }
};

TEST_F(AdTile, ShowsLoadingAndPaysNothingForASkipWhereAServiceReportsThem) {
  Open();
  const auto service = Create<SkippingAdService>();
  service->Init();
  Get<Container>().BindValue<AdService>(service);
  InitTile();
  const Object& icon = *view->button->Owner().Find("Icon");
  TapWatch();
  game->player.WaitToSee(Words("Toast_Ad_Loading"));
  EXPECT_NE(icon.LocalAngles().z, 0);

  service->SetState("rewarded", AdState::Loaded);
  EXPECT_EQ(icon.LocalAngles().z, 0);
  TapWatch();
  game->player.WaitToSee(Words("Toast_Ad_Skipped"));
  EXPECT_EQ(OwnedCoins(), 0);
  EXPECT_EQ(StateOf(ShopAd()).chargesLeft, 3);
  EXPECT_THAT(Funnel(), ElementsAre("Triggered", "Skipped"));
}

TEST_F(AdTile, StopsAskingAnEmptyNetworkUntilThePlayerTries) {
  Open([](Headless& app) {
    app.services.advertisements.request.Script({.result = false, .isLasting = true});
  });
  game->Run(5);
  const int requests = CallsOf("Advertisements.Request");
  EXPECT_GE(requests, 11);
  game->Run(5);
  EXPECT_EQ(CallsOf("Advertisements.Request"), requests);
  EXPECT_TRUE(view->button->IsLocked());

  Network().request.ClearScript();
  TapWatch();
  game->player.WaitToSee(Words("Toast_Ad_NotAvailable"));
  EXPECT_THAT(Funnel(), IsEmpty());
  EXPECT_FALSE(view->button->IsLocked());
}

TEST_F(AdTile, ClosedDuringTheShowIsPaidOnceAndLeavesNoListener) {
  Open();
  Network().show.Script({.delay = 1});
  TapWatch();
  game->Run(0.5);
  tile->Dispose();
  game->Run(1);
  EXPECT_EQ(OwnedCoins(), 5);

  InitTile();
  Watch();
  EXPECT_EQ(CallsOf("Advertisements.Show"), 2);
  EXPECT_EQ(view->button->clicked.Count(), 1u);
}

class LeaveShopAd : public AdsTest {
 protected:
  Task<> Leave() { return Create<TryShowLeaveShopAdCommandAsync>()->Execute(); }
  bool IsOffered() { return !Leave().IsOver(); }
};

TEST_F(LeaveShopAd, PaysAndClosesAfterTheReveal) {
  Start(inA);
  const Task<> leaving = Leave();
  game->player.WaitToSee(Words("x5"));
  Watch();
  EXPECT_TRUE(game->player.Sees("RewardAnimation"));
  EXPECT_FALSE(leaving.IsOver());
  game->Await(leaving);
  EXPECT_EQ(OwnedCoins(), 5);
  EXPECT_EQ(StateOf(LeaveAd()).chargesLeft, 0);
}

TEST_F(LeaveShopAd, IsNotOfferedAgainSoonAfterANo) {
  Start(inA);
  const Task<> leaving = Leave();
  game->player.WaitToSee(Words("PopupShopLeaveAd_Header"));
  game->player.PressBack();
  game->Await(leaving);
  EXPECT_EQ(OwnedCoins(), 0);
  EXPECT_FALSE(IsOffered());
  game->app.MoveClock(Span::Minutes(61));
  EXPECT_TRUE(IsOffered());
}

TEST_F(LeaveShopAd, CountsNoBackKeyAsANoWhileItPlays) {
  LeaveAd().charges = 2;
  Start(inA);
  const Task<> leaving = Leave();
  game->app.services.advertisements.show.Script({.delay = 2});
  game->player.Tap("AdButton");
  game->player.PressBack();
  game->Await(leaving, 20);
  EXPECT_EQ(OwnedCoins(), 5);
  EXPECT_EQ(StateOf(LeaveAd()).chargesLeft, 1);
}

TEST_F(LeaveShopAd, NeedsItsFeatureAndCharges) {
  LeaveAd().charges = 0;
  Start(inA);
  EXPECT_FALSE(IsOffered());

  LeaveAd().charges = 1;
  config.unlocking.feature["LeaveShopAd"] = 2;
  Start(inA);
  EXPECT_FALSE(IsOffered());
}

}  // namespace
}  // namespace Vexo::Pimlo
