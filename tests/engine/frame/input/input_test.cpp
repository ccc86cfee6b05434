/*
 * Plays taps, swipes, power-ups and bought turns on a small level and looks at what they leave
 * behind: the turns, the selected square, the calls to the view and the recorded events. Each test
 * begins on a board that has come to rest with 10 turns, so a change in that number tells whether
 * an input was taken as a move. The last tests put a tutorial or a replay between the player and
 * the board.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

using testing::Contains;
using testing::Not;

constexpr Cell nowhere{INT32_MIN, INT32_MIN};

// A board at rest with a bomb in a corner, a hole and a wall.
class Input : public testing::Test {
 protected:
  static LevelConfig Level() {
    LevelConfig level = QuietLevel();
    Put(level, {7, 7}, "B3");
    Put(level, {0, 0}, ".");
    Put(level, {4, 0}, "W");
    return level;
  }
  // Moves are judged from a settled board; if it never rests, the assertion ends the test before
  // its body.
  void SetUp() override { ASSERT_TRUE(play.Rest()); }

  int Turns() const { return play.context.SafeTurns().amount; }
  PowerUpType PowerUp() const { return play.engine.contexts.input.PowerUp().powerUpType; }

  Play play{Level()};
};

TEST_F(Input, ThatFitsNothingChangesNothing) {
  const std::string before = play.Rows();
  for (Cell cell : {Cell{8, 0}, Cell{-1, 3}, nowhere, Cell{0, 0}, Cell{4, 0}}) {
    play.Tap(cell);
    play.Swipe(cell, Direction::N);
  }
  // West of column 0 there is no square, and south of (0, 1) lies the hole.
  play.Swipe({0, 3}, Direction::W);
  play.Swipe({3, 3}, Direction::None);
  play.Swipe({0, 1}, Direction::S);
  EXPECT_EQ(Turns(), 10);
  EXPECT_EQ(play.Rows(), before);
  EXPECT_TRUE(play.context.GetGroup(DedoduvaMatcher::Selected).Empty());
  EXPECT_EQ(play.engine.contexts.input.GetGroup(InputMatcher::SelectionInput).Count(), 0);
}

TEST_F(Input, TwoTapsAreASwipe) {
  play.Tap({2, 2});
  EXPECT_TRUE(play.Square({2, 2})->IsSelected());
  // Three columns away is no neighbour, so the selection moves there instead of a swap being made.
  play.Tap({5, 2});
  EXPECT_TRUE(play.Square({5, 2})->IsSelected() && !play.Square({2, 2})->IsSelected());
  play.Tap({5, 3});
  EXPECT_EQ(Turns(), 9);
  EXPECT_FALSE(play.Square({5, 2})->IsSelected());
  EXPECT_EQ(play.context.GetGroup(DedoduvaMatcher::Swap).Count(), 2);
}

TEST_F(Input, FiresABlasterTappedTwiceInTwoSeconds) {
  play.Tap({7, 7});
  // 121 ticks at 60 a second are just over two seconds, so the selection has lapsed and the next
  // tap only selects again. The 115 ticks further down are about 1.9 seconds, and the tap after
  // them fires.
  play.Run(121);
  EXPECT_FALSE(play.Square({7, 7})->IsSelected());
  play.Tap({7, 7});
  EXPECT_EQ(Turns(), 10);
  play.Run(115);
  play.Tap({7, 7});
  EXPECT_EQ(Turns(), 9);
  EXPECT_EQ(play.context.ProcessedTurns().amount, 9);
}

TEST_F(Input, AimsPowerUps) {
  play.Select(PowerUpType::Hammer);
  play.Swipe({2, 2}, Direction::N);
  EXPECT_EQ(Turns(), 10) << "a hammer isn't swung sideways";
  // Aiming at the hole cancels the hammer, and the view is told once.
  play.Tap({0, 0});
  EXPECT_EQ(PowerUp(), PowerUpType::None);
  EXPECT_EQ(std::count(play.calls.begin(), play.calls.end(), "OnPowerUpCancelled"), 1);

  play.Select(PowerUpType::Hammer);
  play.Tap({2, 2});
  EXPECT_TRUE(play.Token({2, 2})->IsHammerPowerUp());
  EXPECT_EQ(PowerUp(), PowerUpType::None);

  play.Select(PowerUpType::Glove);
  play.Tap({5, 5});
  play.Tap({5, 6});
  // The first tap picks the token and the second its target; no turn is spent.
  EXPECT_EQ(play.Token({5, 5})->GlovePowerUp().targetSquare, play.Square({5, 6}));
  EXPECT_THAT(play.calls, Contains("PlayPowerUpAnimation Glove 5 5 5 6"));
  EXPECT_EQ(Turns(), 10);
}

TEST_F(Input, IsRestrictedByTutorials) {
  InputContext& input = play.engine.contexts.input;
  const DedoduvaInputEvent allowed{
      .inputType = InputEventType::Swap, .position = {3, 4}, .direction = Direction::E};
  // Just this event passes, compared with its cell and direction. What is turned away must not be
  // recorded either, or a replay would differ.
  input.SetOverrideInput(false, std::vector{allowed});
  play.Swipe({3, 4}, Direction::W);
  play.Tap({3, 4});
  play.Select(PowerUpType::Hammer);
  play.Do({.inputType = InputEventType::Skip});
  EXPECT_FALSE(input.IsSkipPostPuzzlePhase());
  EXPECT_TRUE(play.recording.events.empty());
  play.Do(allowed);
  EXPECT_EQ(Turns(), 9);
  ASSERT_EQ(play.recording.events.size(), 1u);
  EXPECT_EQ(play.recording.events[0].tick, play.Tick());
  play.Do({.inputType = InputEventType::AddTurns, .value = 5});
  EXPECT_EQ(Turns(), 14) << "turns that were bought always arrive";
}

TEST_F(Input, AddsTurnsAndBlasters) {
  play.context.ReplaceSafeTurns(0);
  play.context.ReplaceProcessedTurns(0);
  play.Swipe({3, 4}, Direction::E);
  EXPECT_EQ(Turns(), 0);
  play.context.ReplaceSessionOutcome(OutcomeType::OutOfTurns);
  play.Do({.inputType = InputEventType::AddTurns, .value = 5, .turnsBonuses = {{3, 1}}});
  EXPECT_EQ(Turns(), 5);
  EXPECT_EQ(play.context.ProcessedTurns().amount, 5);
  EXPECT_EQ(play.context.SessionOutcome().outcome, OutcomeType{});
  // The swipe that found no turns left is recorded as well as the purchase.
  EXPECT_EQ(play.recording.events.size(), 2u);
}

TEST_F(Input, IsTakenFromAReplayInPlaceOfThePlayers) {
  const DedoduvaInputEvent swipe{
      .inputType = InputEventType::Swap, .position = {2, 2}, .direction = Direction::E};
  Play replay(PlaySetup{.level = Level(), .replay = {{20, swipe}}});
  replay.Run(18);
  replay.Tap({5, 5});
  // One tick from building the engine, 18 run here and one for the tap: the tap meets the swipe of
  // the replay at tick 20 and is dropped.
  EXPECT_EQ(replay.Tick(), 20);
  EXPECT_FALSE(replay.Square({5, 5})->IsSelected());
  EXPECT_EQ(replay.context.SafeTurns().amount, 9);
  EXPECT_EQ(replay.recording.events.at(0).event, swipe);
}

}  // namespace
}  // namespace Vexo::Dedoduva
