#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/enumeration.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// A RewardedAdConfig describes one occasion on which the player may watch an advertisement for a reward.

// A standard advertisement pays the same each time. A sequential one is a chain with a reward for each step.
ENUMERATION(RewardedAdType, ByName | Tolerant, None = 0, Standard = 1, Sequential = 2);

struct RewardedAdConfig {
  RewardedAdType type = RewardedAdType::None;
  std::string id;
  int charges = 0;            // How often it can be watched before a pause. Below 1 there is no limit.
  float rechargeMinutes = 0;  // from the last charge until all of them are back
  std::string rewardId;       // the id of a reward bundle; for a chain, the prefix of its bundles' ids
  std::string placementId;    // Advertisements with the same placement share what is loaded.
  bool reduceChargeOnAnyResult = false;
  bool differentRewardForEachCharge = false;  // The game does not use this.
  bool showRewardAnimation = false;
  // Only a chain has these. Each entry is one step: the suffixes of the bundle ids to draw from, separated by
  // "#".
  std::vector<std::string> rewardVariationAmounts;

  void Fields(FieldVisitor& f);
  // Refuses a record that is neither standard nor sequential.
  void AfterRead();
};

namespace RewardedAdConstant {
inline constexpr std::string_view sequenceAdId = "ad.sequential";
}

}  // namespace Vexo::Pimlo
