#include "app/config/reward_config.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void RewardConfig::Fields(FieldVisitor& f) {
  f("Type", type);
  f("SubType", subType);
  f("Amount", amount);
}

void RewardBundleConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Rewards", rewards);
}

void CrownRewardConfig::Fields(FieldVisitor& f) {
  f("RewardId", rewardId);
  f("Weight", weight);
}

}  // namespace Vexo::Pimlo
