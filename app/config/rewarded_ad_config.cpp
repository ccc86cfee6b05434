#include "app/config/rewarded_ad_config.h"

#include "platform/base/error.h"
#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void RewardedAdConfig::Fields(FieldVisitor& f) {
  f("Type", type);
  f("Id", id);
  f("Charges", charges);
  f("RechargeMinutes", rechargeMinutes);
  f("RewardId", rewardId);
  f("PlacementId", placementId);
  f("ReduceChargeOnAnyResult", reduceChargeOnAnyResult);
  f("DifferentRewardForEachCharge", differentRewardForEachCharge);
  f("ShowRewardAnimation", showRewardAnimation);
  f("RewardVariationAmounts", rewardVariationAmounts);
}

void RewardedAdConfig::AfterRead() {
  if (type != RewardedAdType::Standard && type != RewardedAdType::Sequential)
    throw Error("the advertisement \"" + id + "\" has no known \"Type\"");
}

}  // namespace Vexo::Pimlo
