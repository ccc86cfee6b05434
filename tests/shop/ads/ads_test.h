#pragma once

#include "shop/ads/rewarded_ads_state_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

// The small tour with advertisements of its own. Each of their bundles pays another number of coins.
class AdsTest : public SmallTourTest {
 protected:
  AdsTest() {
    config.rewardedAds = ReadJson<std::vector<RewardedAdConfig>>(R"([
      {"Type": "Standard", "Id": "ad.shop.coins", "Charges": 3, "RechargeMinutes": 0.5, "RewardId": "five",
       "PlacementId": "rewarded"},
      {"Type": "Standard", "Id": "ad.shop.leave", "Charges": 1, "RechargeMinutes": 60, "RewardId": "five",
       "PlacementId": "rewarded", "ShowRewardAnimation": true},
      {"Type": "Sequential", "Id": "ad.sequential", "Charges": 3, "RechargeMinutes": 60, "RewardId": "seq_",
       "PlacementId": "rewarded", "RewardVariationAmounts": ["a#b", "c", "chest"]}])");
    config.rewardBundles.insert(config.rewardBundles.end(), {{"five", {Coins(5)}},
                                                             {"seq_a", {Coins(1)}},
                                                             {"seq_b", {Coins(2)}},
                                                             {"seq_c", {Coins(10)}},
                                                             {"seq_chest", {Coins(100)}}});
    config.unlocking.feature["LeaveShopAd"] = 1;
  }

  RewardedAdConfig& ShopAd() { return config.rewardedAds[0]; }
  RewardedAdConfig& LeaveAd() { return config.rewardedAds[1]; }
  RewardedAdConfig& Chain() { return config.rewardedAds[2]; }

  LocalAdvertisements& Network() { return game->app.services.advertisements; }
  const RewardedAdState& StateOf(const RewardedAdConfig& ad) {
    return *Get<RewardedAdsStateService>().GetState(ad.id);
  }
  void Spend(const RewardedAdConfig& ad, int charges) {
    while (charges-- > 0) Get<RewardedAdsStateService>().TryReduceChargeAndSetTimer(ad.id);
  }
  // The steps that analytics has been told of.
  std::vector<std::string> Funnel() {
    std::vector<std::string> steps;
    for (const auto& event : game->app.services.analytics.Events("rewarded_ad_funnel"))
      steps.push_back(*event["step_name"].AsText());
    return steps;
  }
  int CallsOf(std::string_view operation) {
    return static_cast<int>(
        std::ranges::count_if(game->app.services.common.Calls(),
                              [&](const std::string& call) { return call.starts_with(operation); }));
  }
  void TapWatch() { game->player.Tap("AdButton"); }
  // The advertisement is over at once, without its sheet.
  void Watch() {
    Network().show.Script({});
    TapWatch();
    game->Run(1);
  }
};

}  // namespace Vexo::Pimlo
