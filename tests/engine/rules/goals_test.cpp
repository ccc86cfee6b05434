#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

int Collected(const Play& play, int goal) {
  return play.context.AllGoals().goals[goal]->GoalProgress().collected;
}

// The latest event of a kind that the stage was told, or -1.
int StageEvent(const Play& play, const std::string& key) {
  const DedoduvaMessage* event = play.context.StageEvents().events.Find(key);
  return event ? event->parameter : -1;
}

TEST(Goals, CountUpToTheirTarget) {
  LevelConfig level = LevelWithMove();
  level.goals = {{GoalType::Mechanical, 2}, {GoalType::AnyPiece, 9}, {GoalType::Mental, 1}};
  Play play(level);
  play.Rest();
  play.Swipe({1, 2}, Direction::S);
  ASSERT_TRUE(play.Rest());
  EXPECT_EQ(Collected(play, 0), 2) << "of three";
  EXPECT_EQ(Collected(play, 1), 3);
  EXPECT_EQ(Collected(play, 2), 0);
  EXPECT_EQ(StageEvent(play, "GoalTypeMechanical"), 0);
  EXPECT_EQ(StageEvent(play, "GoalTypeAnyPiece"), 6);
  EXPECT_EQ(StageEvent(play, "GeneralStageEventGoalComplete"), static_cast<int>(GoalType::Mechanical));
  EXPECT_EQ(StageEvent(play, "GeneralStageEventAllGoal"), 7);

  const auto& totals = play.context.MessagesCollector().values;
  EXPECT_EQ(*totals.Find(FaceColor::Mechanical), 3);
  EXPECT_EQ(*totals.Find(GeneralStageEvent::Turn), 9);
  EXPECT_TRUE(play.context.Messages().queue.empty()) << "of this tick";
}

TEST(Goals, TellHowManyBlastersHaveFired) {
  LevelConfig level = QuietLevel();
  Put(level, {3, 3}, "B1");
  Put(level, {3, 5}, "-/P1");  // The rocket sets off what lies under these planks.
  Put(level, {7, 7}, "B3");
  Play play(level);
  play.Rest();
  play.Tap({3, 3});
  play.Tap({3, 3});
  ASSERT_TRUE(play.Rest());
  EXPECT_EQ(std::count(play.calls.begin(), play.calls.end(), "IncrementBlasterStar"), 2);
  for (const BlasterType type : {BlasterType::LineV, BlasterType::LineBoards})
    EXPECT_EQ(*play.context.MessagesCollector().values.Find(type), 1);
}

TEST(ExtraTurns, AreAddedAtOnceAndShownWhenTheyArrive) {
  LevelConfig level = LevelWithMove();
  for (const Cell cell : {Cell{0, 1}, Cell{1, 2}, Cell{2, 1}}) Put(level, cell, "6");
  Play play(level);
  play.Rest();
  play.calls.clear();
  play.Swipe({1, 2}, Direction::S);
  play.Run(15);
  EXPECT_EQ(play.context.SafeTurns().amount, 12);
  EXPECT_EQ(play.context.ProcessedTurns().amount, 12);
  EXPECT_THAT(play.calls, Contains("DeregisterTurnsListener"));
  EXPECT_THAT(play.calls, Contains("RegisterTurnsListener 1.200"));
}

// A donut beside its exit, with or without a match that keeps it there.
TEST(Donuts, LeaveWhenTheSwapIsAccepted) {
  for (const bool matches : {true, false}) {
    LevelConfig level = LevelWithMove();
    level.goals = {{GoalType::LifeRing, 1}, {GoalType::Verbal, 1}};
    Put(level, {1, 1}, "D");
    if (!matches) Put(level, {2, 1}, "3");
    level.squares[{1, 2}].donutGoal = Direction::W;
    Play play(level);
    play.Rest();
    play.Swipe({1, 2}, Direction::S);
    EXPECT_TRUE(play.Rest());
    EXPECT_EQ(Collected(play, 0), matches ? 1 : 0);
    EXPECT_EQ(play.context.GetGroup(DedoduvaMatcher::Donut).Count(), matches ? 0 : 1);
    EXPECT_EQ(play.context.SafeTurns().amount, matches ? 9 : 10);
  }
}

// What the glove has moved stays there, also where no other token was.
TEST(Donuts, LeaveWhenTheGloveBringsThem) {
  LevelConfig level = LevelFromRows(R"(
      - - - - - - - -   - - - - - - - -   - - - - - - - -   - - - - - - - -
      - - - - - - - -   - - - - - - - -   - - - - - - - -   - - - D - - - B3)");
  level.goals = {{GoalType::LifeRing, 1}, {GoalType::Verbal, 1}};
  level.squares[{4, 0}].donutGoal = Direction::S;
  Play play(level);
  ASSERT_TRUE(play.Rest());
  play.Select(PowerUpType::Glove);
  play.Swipe({3, 0}, Direction::E);
  EXPECT_TRUE(play.Rest());
  EXPECT_EQ(Collected(play, 0), 1);
}

TEST(Donuts, FallToTheirExits) {
  LevelConfig level = LevelWithMove();
  level.goals = {{GoalType::Anchor, 1}, {GoalType::Verbal, 1}};
  Put(level, {5, 5}, "D1");
  for (int y = 0; y < 5; ++y) Put(level, {5, y}, "-");
  level.squares[{5, 0}].donutGoal = Direction::S;
  Play play(level);
  EXPECT_TRUE(play.Rest());
  EXPECT_EQ(Collected(play, 0), 1);
}

}  // namespace
}  // namespace Vexo::Dedoduva
