#include "state/cloud/sync_decision.h"

#include <fmt/format.h>

#include "platform/base/time.h"

namespace Vexo::Pimlo {

// Stamps begin with the month, so as texts they are not in the order of time.
static std::optional<DateTime> ParseStamp(std::string_view stamp) {
  constexpr std::string_view form = "MM/dd/yyyy HH:mm:ss";
  if (stamp.size() != form.size() || stamp[2] != '/' || stamp[5] != '/') return std::nullopt;
  return DateTime::Parse(fmt::format("{}-{}-{}T{}Z", stamp.substr(6, 4), stamp.substr(0, 2),
                                     stamp.substr(3, 2), stamp.substr(11)));
}

static SyncDecision ChooseNewer(const SyncFacts& facts) {
  const std::optional<DateTime> local = ParseStamp(facts.localStamp), cloud = ParseStamp(facts.cloudStamp);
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
