#include "state/cloud/sync_decision.h"

#include <gtest/gtest.h>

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

}  // namespace Vexo::Pimlo
