#pragma once

#include <string>
#include <vector>

#include "app/config/rewarded_ad_config.h"
#include "platform/base/time.h"
#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// RewardedAdsState is the saved state of the advertisements that pay a reward.

// How often one advertisement can still be watched.
struct RewardedAdState {
  std::string id;
  int chargesLeft = 0;  // It can fall below 0.
  // While charges are left, this is when they were last refilled. When all are spent, it is when they return.
  DateTime rechargeTime;
  RewardedAdType type = RewardedAdType::Standard;
  std::vector<std::string> selectedReward;  // Only a chain has these: the reward bundle of each step.

  void Fields(FieldVisitor& f);
  // Gives the right type to a state that an older version saved without it.
  void AfterRead();
};

struct RewardedAdsState {
  StableList<RewardedAdState> adStates;

  void Fields(FieldVisitor& f);
  // Drops and reports the states of an unknown type.
  void AfterRead();
};

}  // namespace Vexo::Pimlo
