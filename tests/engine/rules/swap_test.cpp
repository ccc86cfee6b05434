#include <gtest/gtest.h>

#include "engine/frame/square_helpers.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

class Swapping : public testing::Test {
 protected:
  Swapping() { play.Rest(); }

  // Turns left by either count.
  std::pair<int, int> Turns() const {
    return {play.context.SafeTurns().amount, play.context.ProcessedTurns().amount};
  }

  Play play{LevelWithMove()};
};

TEST_F(Swapping, TakesBackWhatLeadsToNothing) {
  const std::string before = play.Rows();
  const DedoduvaEntity* token = play.Token({4, 4});
  play.Swipe({4, 4}, Direction::E);
  EXPECT_EQ(play.Token({5, 4}), token) << "at once";
  EXPECT_EQ(Turns(), std::pair(9, 10));
  play.Run(13);
  EXPECT_EQ(play.Token({5, 4}), token);
  play.Run(1);
  EXPECT_EQ(play.Token({4, 4}), token);
  EXPECT_EQ(Turns(), std::pair(10, 10));
  EXPECT_FALSE(play.context.GetGroup(DedoduvaMatcher::Unswap).Empty());
  play.Run(13);
  EXPECT_TRUE(play.context.GetGroup(DedoduvaMatcher::Unswap).Empty());
  EXPECT_TRUE(play.Rest(10));
  EXPECT_EQ(play.Rows(), before);
}

TEST_F(Swapping, CostsOneTurnWhoeverMatched) {
  for (const auto& [from, to] : {std::pair(Cell{1, 2}, Direction::S), std::pair(Cell{1, 1}, Direction::N)}) {
    Play attempt(LevelWithMove());
    attempt.Rest();
    attempt.Swipe(from, to);
    attempt.Run(13);
    EXPECT_EQ(attempt.context.ProcessedTurns().amount, 10);
    attempt.Run(1);
    EXPECT_EQ(attempt.context.ProcessedTurns().amount, 9);
    EXPECT_TRUE(attempt.Rest());
    EXPECT_EQ(attempt.context.SafeTurns().amount, 9);
    EXPECT_EQ(attempt.context.MessagesCollector().values[GeneralStageEvent::TurnsPlayed], 1);
  }
}

TEST_F(Swapping, ClosesTheSquareThatIsLeftEmpty) {
  LevelConfig level = LevelWithMove();
  Put(level, {5, 7}, "-");
  Play attempt(level);
  ASSERT_TRUE(attempt.Rest());
  const DedoduvaEntity* token = attempt.Token({6, 7});
  attempt.Swipe({6, 7}, Direction::W);
  EXPECT_EQ(attempt.Token({5, 7}), token);
  EXPECT_FALSE(attempt.Token({6, 7}));
  EXPECT_TRUE(attempt.Square({6, 7})->HasMainTimer());
  ASSERT_TRUE(attempt.Rest());
  EXPECT_EQ(attempt.Token({6, 7}), token);
  EXPECT_FALSE(attempt.Token({5, 7}));
  EXPECT_EQ(attempt.context.SafeTurns().amount, 10);
}

TEST_F(Swapping, OfTheGloveIsFreeAndStays) {
  const DedoduvaEntity* token = play.Token({4, 4});
  SwapContent(play.Square({4, 4}), play.Square({5, 4}), true);
  EXPECT_TRUE(play.Rest());
  EXPECT_EQ(play.Token({5, 4}), token);
  EXPECT_EQ(Turns(), std::pair(10, 10));
}

}  // namespace
}  // namespace Vexo::Dedoduva
