#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/enumeration.h"

namespace Vexo::Platform {
class FieldVisitor;
}

namespace Vexo::Pimlo {

// A standard advertisement pays the same each time. A sequential one is a chain with a reward for each step.
ENUMERATION(RewardedAdType, ByName | Tolerant, None = 0, Standard = 1, Sequential = 2);

// One occasion on which the player may watch an advertisement for a reward.
struct RewardedAdConfig {
  RewardedAdType type = RewardedAdType::None;
  std::string id;
  int charges = 0;            // How often it can be watched before a pause. Below 1 there is no limit.
  float rechargeMinutes = 0;  // from the last charge until all of them are back
  std::string rewardId;       // a reward bundle; for a chain, what the ids of its bundles begin with
  std::string placementId;    // Advertisements with the same placement share what is loaded.
  bool reduceChargeOnAnyResult = false;
  bool differentRewardForEachCharge = false;  // Nothing depends on it.
  bool showRewardAnimation = false;
  // Only a chain has these: for each step, the endings of bundle ids to draw from, separated by "#".
  std::vector<std::string> rewardVariationAmounts;

  void Fields(Platform::FieldVisitor& f);
  // Refuses a record that is neither standard nor sequential.
  void AfterRead();
};

namespace RewardedAdConstant {
inline constexpr std::string_view sequenceAdId = "ad.sequential";
}

}  // namespace Vexo::Pimlo
