#include "state/cloud/sync_decision.h"

#include <gtest/gtest.h>

#include <optional>

namespace Vexo::Pimlo {

TEST(SyncDecision, FollowsTheStampsFirstAndThenTheProgress) {
  using enum SyncDecision;
  using enum CloudContent;
  const std::string december = "12/31/2026 23:00:00", january = "01/01/2027 01:00:00";
  const ProgressKeys none, some{7, 100, 12};
  const std::pair<SyncFacts, SyncDecision> cases[] = {
      {{Unknown, "", "", none, none}, WorkOffline},
      {{NoGame, december, "", some, none}, CloudIsEmpty},
      {{Game, "", january, none, some}, DeviceIsNew},
      // What was played before the first upload is not given up unasked.
      {{Game, "", january, {1, 5, 0}, some}, AskPlayer},
      {{Game, "", "", {1, 5, 0}, some}, AskPlayer},
      {{Game, "", january, some, some}, EqualButStampIsMissing},
      // The last coins were spent here; the cloud's older game must not bring them back.
      {{Game, december, december, none, {1, 5, 0}}, CloudIsUnchanged},
      // Two accounts may have been saved in the same second.
      {{Game, december, december, some, {8, 100, 12}, true}, AskPlayer},
      {{Game, december, january, none, some}, NoLocalProgress},
      {{Game, december, january, some, some}, EqualButCloudIsNewer},
      {{Game, january, december, some, some}, EqualButLocalIsNewer},
      {{Game, december, "13/45/2027 01:00:00", some, some}, EqualButStampIsMissing},
      {{Game, december, january, some, {8, 100, 12}}, AskPlayer},
      {{Game, december, january, some, {7, 99, 12}}, AskPlayer},
      {{Game, december, january, some, {7, 100, 13}}, AskPlayer},
      {{Game, december, january, some, none}, AskPlayer},
      // A blank document is never worth a restart.
      {{Game, "", "", none, none}, EqualButStampIsMissing},
      {{Game, december, "", none, none}, EqualButStampIsMissing},
  };
  for (const auto& test : cases) EXPECT_EQ(DecideSync(test.first), test.second) << "case " << &test - cases;
}

TEST(SyncDecision, ComparesWhatGamesWithEqualProgressHoldBesides) {
  using enum SyncDecision;
  const Possessions none, hammer{{"Hammer", 1}}, hammers{{"Hammer", 3}}, both{{"Hammer", 3}, {"Medal", 1}},
      medal{{"Medal", 1}};
  struct Case {
    std::optional<Possessions> settled;  // absent when an older version has stored the stamp
    Possessions local, cloud;
    SyncDecision expected;
    bool isOfOtherAccount = false;
  };
  const Case cases[] = {
      {std::nullopt, hammers, none, EqualButCloudIsNewer},
      {hammers, hammers, hammers, EqualButCloudIsNewer},
      // Only one was played. It may have used things.
      {hammers, both, hammers, EqualButLocalIsAhead},
      {hammers, hammer, hammers, EqualButLocalIsAhead},
      {hammers, hammers, hammer, EqualButCloudIsAhead},
      // Both were played.
      {hammer, both, hammers, EqualButLocalIsAhead},
      {hammer, hammers, both, EqualButCloudIsAhead},
      {hammer, hammers, medal, AskPlayer},
      {hammer, both, both, EqualButCloudIsNewer},
      // What another account's game held says nothing about this one.
      {hammers, hammers, none, EqualButLocalIsAhead, true},
      {std::nullopt, hammers, medal, AskPlayer, true},
  };
  for (const Case& test : cases) {
    const SyncFacts facts{.cloudContent = CloudContent::Game,
                          .localStamp = "12/26/2026 08:00:00",
                          .cloudStamp = "12/26/2026 09:00:00",
                          .local = {7, 100, 12},
                          .cloud = {7, 100, 12},
                          .isOfOtherAccount = test.isOfOtherAccount,
                          .settledFingerprint = test.settled ? FingerprintOf(*test.settled) : "",
                          .localPossessions = test.local,
                          .cloudPossessions = test.cloud};
    EXPECT_EQ(DecideSync(facts), test.expected) << "case " << &test - cases;
  }
}

}  // namespace Vexo::Pimlo
