/*
 * Stores how often each advertisement can still be watched, and settles its type after reading.
 */
#include "state/document/rewarded_ads_state.h"

#include "app/error/crash_reporting.h"
#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void RewardedAdState::Fields(FieldVisitor& f) {
  f("Id", id);
  f("ChargesLeft", chargesLeft);
  f("RechargeTime", rechargeTime, DropBad());
  f("Type", type, writtenAsNumber, Always());
  // A state that is being filled may still have the wrong type, which AfterRead corrects, so the
  // rewards are read for every type but written only for a chain.
  if (f.Fills() || type == RewardedAdType::Sequential) f("SelectedReward", selectedReward);
}

void RewardedAdState::AfterRead() {
  // The id is tested before the None case, so the sequence ad without a type becomes Sequential
  // and not Standard.
  if (id == RewardedAdConstant::sequenceAdId && type != RewardedAdType::Sequential) {
    CrashlyticsHelper::LogToCrashlytics("Recovered broken sequential ad state");
    type = RewardedAdType::Sequential;
  }
  if (type == RewardedAdType::None) type = RewardedAdType::Standard;
}

void RewardedAdsState::Fields(FieldVisitor& f) { f("AdStates", adStates, DropBad()); }

void RewardedAdsState::AfterRead() {
  adStates.RemoveIf([](const RewardedAdState& state) {
    if (state.type == RewardedAdType::Standard || state.type == RewardedAdType::Sequential) return false;
    CrashlyticsHelper::LogToCrashlytics("Left out the state of the ad '" + state.id +
                                        "': its type is unknown");
    return true;
  });
}

}  // namespace Vexo::Pimlo
