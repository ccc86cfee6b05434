#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/record/record.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

BoostersConfig SomeConfig() {
  return ReadJson<BoostersConfig>(R"({
      "PlacementBoosterConfig": ["Bomb"],
      "SmartBoosterConfig": {"SingleAmount": 2, "CombinationAmount": 5},
      "TurnBoosterConfig": {"Amount": 3},
      "RestedBonusConfig": {"Amount": 4, "IsRestedBonus": true}})",
                                  "test");
}

TEST(Boosters, PlayOneAfterTheOtherWhileThePlayerWaits) {
  PlaySetup setup{QuietLevel()};
  Put(setup.level, {7, 7}, "B3");
  setup.level.turns = 20;
  setup.boosters = BoosterFactory::CreateBoosters(
      {BoosterType::Smart, BoosterType::Placement, BoosterType::Turns}, SomeConfig(), true);
  Play play(setup);
  play.Run(483);
  play.Swipe({7, 7}, Direction::W);
  EXPECT_EQ(play.context.SafeTurns().amount, 27) << "the player can't move yet";
  std::vector<std::string> intros;
  for (const std::string& call : play.calls)
    if (call.find("Booster") != std::string::npos) intros.push_back(call);
  EXPECT_THAT(intros, ElementsAre("PlayTurnBoosterAnimation 24 20", "PlayTurnBoosterAnimation 27 24",
                                  HasSubstr("PlayPlacementBoosterSfx"), "PlaySmartBoosterAnimation",
                                  "BoosterAnimationsFinished"));
  play.Swipe({7, 7}, Direction::W);
  EXPECT_EQ(play.context.SafeTurns().amount, 26);

  const auto& blasters = play.context.GetGroup(DedoduvaMatcher::Blaster);
  ASSERT_EQ(blasters.Count(), 2);
  EXPECT_EQ(blasters.List()[1]->Blaster().type, BlasterType::Bomb);
}

TEST(Boosters, GiveSmartBlastersMoreKites) {
  for (const auto& [result, kites] : {std::pair(CheckResult::SmartBlasterTriggered, 2),
                                      std::pair(CheckResult::SmartBlasterDoubleTriggered, 5)}) {
    PlaySetup setup{QuietLevel()};
    Put(setup.level, {3, 3}, "B0");
    setup.boosters = BoosterFactory::CreateBoosters({BoosterType::Smart}, SomeConfig(), false);
    Play play(setup);
    play.Run(1);
    play.Token({3, 3})->AddGroup(result, 0);
    play.Run(1);
    EXPECT_EQ(play.context.GetGroup(DedoduvaMatcher::SmartBlaster).Count(), kites);
  }
}

TEST(Boosters, PlaceNothingWhereThereIsNoPlainPiece) {
  PlaySetup setup{LevelFromRows(R"(
      W W W W W W W W   W W W W W W W W   W W W W W W W W   W W W W W W W W
      W W W W W W W W   W W W W W W W W   W W W W W W W W   B3 1/I1 W W W W W W)")};
  setup.boosters = BoosterFactory::CreateBoosters({BoosterType::Placement}, SomeConfig(), false);
  Play play(setup);
  EXPECT_THAT(play.calls, Not(Contains("BoosterAnimationsFinished")));
  play.Run(1);
  EXPECT_THAT(play.calls, Contains("BoosterAnimationsFinished"));
  EXPECT_THAT(play.calls, Not(Contains(HasSubstr("PlayPlacementBoosterSfx"))));
}

}  // namespace
}  // namespace Vexo::Dedoduva
