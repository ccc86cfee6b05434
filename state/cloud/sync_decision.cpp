#include "state/cloud/sync_decision.h"

#include "state/saving/local_game_state.h"

namespace Vexo::Pimlo {

static SyncDecision ChooseNewer(const SyncFacts& facts) {
  const std::optional<DateTime> local = ParseSaveStamp(facts.localStamp),
                                cloud = ParseSaveStamp(facts.cloudStamp);
  if (!local || !cloud) return SyncDecision::EqualButStampIsMissing;
  return *local < *cloud ? SyncDecision::EqualButCloudIsNewer : SyncDecision::EqualButLocalIsNewer;
}

static SyncDecision ChooseBetweenEquals(const SyncFacts& facts) {
  using enum SyncDecision;
  const SyncDecision newer = ChooseNewer(facts);
  const bool isComparable = !facts.settledFingerprint.empty() || facts.isOfOtherAccount;
  if (newer == EqualButStampIsMissing || !isComparable) return newer;

  const Possessions &local = facts.localPossessions, &cloud = facts.cloudPossessions;
  if (local == cloud) return newer;
  if (!facts.isOfOtherAccount) {
    if (FingerprintOf(cloud) == facts.settledFingerprint) return EqualButLocalIsAhead;
    if (FingerprintOf(local) == facts.settledFingerprint) return EqualButCloudIsAhead;
  }
  if (HoldsAllOf(local, cloud)) return EqualButLocalIsAhead;
  return HoldsAllOf(cloud, local) ? EqualButCloudIsAhead : AskPlayer;
}

SyncDecision DecideSync(const SyncFacts& facts) {
  using enum SyncDecision;
  if (facts.cloudContent == CloudContent::Unknown) return WorkOffline;
  if (facts.cloudContent == CloudContent::NoGame) return CloudIsEmpty;

  // A document such as "{}" would leave the device as new as it was, and be taken again after each restart.
  const bool isCloudBlank = facts.cloudStamp.empty() && facts.cloud.IsNone();
  if (facts.local.IsNone() && isCloudBlank) return EqualButStampIsMissing;

  // An empty local stamp does not prove that the device is new. The player may have installed the game
  // without a network and played twenty levels before the first synchronisation. Those are compared like any
  // progress.
  if (facts.localStamp.empty()) {
    if (facts.local.IsNone()) return DeviceIsNew;
  } else if (facts.cloudStamp == facts.localStamp && !facts.isOfOtherAccount) {
    return CloudIsUnchanged;
  }
  if (facts.local.IsNone()) return NoLocalProgress;
  return facts.local == facts.cloud ? ChooseBetweenEquals(facts) : AskPlayer;
}

}  // namespace Vexo::Pimlo
