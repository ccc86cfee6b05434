#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

using testing::Contains;
using testing::Not;

LevelConfig LevelWithBlasters() {
  LevelConfig level = QuietLevel();
  Put(level, {3, 3}, "B2");
  Put(level, {4, 3}, "B3");
  return level;
}

TEST(PowerUps, TheHammerFiresABlasterForNoTurn) {
  Play play(LevelWithBlasters());
  ASSERT_TRUE(play.Rest());
  play.Select(PowerUpType::Hammer);
  play.Tap({4, 3});
  play.Run(65);
  EXPECT_THAT(play.calls, Not(Contains("OnPowerUpUsed Hammer"))) << "it is still in the air";
  play.Run(1);
  EXPECT_THAT(play.calls, Contains("OnPowerUpUsed Hammer"));
  play.Run(2);
  EXPECT_THAT(play.calls, Contains("Play BlasterBombExplode"));
  EXPECT_EQ(play.context.ProcessedTurns().amount, 10);
}

TEST(PowerUps, TheGloveMovesBlastersWithoutFiringThem) {
  Play play(LevelWithBlasters());
  ASSERT_TRUE(play.Rest());
  play.Select(PowerUpType::Glove);
  play.Swipe({3, 3}, Direction::E);
  ASSERT_TRUE(play.Rest());
  EXPECT_EQ(play.Token({3, 3})->Blaster().type, BlasterType::Bomb);
  EXPECT_EQ(play.Token({4, 3})->Blaster().type, BlasterType::LineH);
  play.Select(PowerUpType::Glove);
  play.Swipe({4, 3}, Direction::N);
  ASSERT_TRUE(play.Rest());
  EXPECT_EQ(play.Token({4, 4})->Blaster().type, BlasterType::LineH);
  EXPECT_EQ(play.context.ProcessedTurns().amount, 10);
  EXPECT_THAT(play.calls, Contains("OnPowerUpUsed Glove").Times(2));

  // From now on it is a blaster like any other.
  play.Tap({4, 4});
  play.Tap({4, 4});
  play.Run(60);
  EXPECT_FALSE(play.Token({4, 4}) && play.Token({4, 4})->HasBlaster());
}

TEST(PowerUps, TheGloveLetsGoWhenItsAimIsJustBeingMatched) {
  LevelConfig level = QuietLevel();
  Put(level, {3, 3}, "B2");
  Put(level, {4, 3}, "1");
  Put(level, {6, 4}, "1");
  Play play(level);
  ASSERT_TRUE(play.Rest());
  play.Select(PowerUpType::Glove);
  play.Swipe({3, 3}, Direction::E);
  play.Run(75);
  play.Swipe({6, 4}, Direction::S);
  ASSERT_TRUE(play.Rest());
  EXPECT_THAT(play.calls, Contains("OnPowerUpCancelled"));
  EXPECT_THAT(play.calls, Not(Contains("OnPowerUpUsed Glove")));
  EXPECT_EQ(play.Token({3, 3})->Blaster().type, BlasterType::LineH);
}

TEST(PowerUps, TheGloveKeepsAnEmptySquareForItsToken) {
  for (int ticks : {95, 96, 97}) {
    Play play(LevelFromRows(R"(
        - - - - - - - -   - - - - - - - -   - - - - - - - -   - - - - - - - -
        - - - - - - - -   - - - - - - - -   - - - - - - - -   - - - 1 - 2 - B3)"));
    ASSERT_TRUE(play.Rest());
    play.Select(PowerUpType::Glove);
    play.Swipe({3, 0}, Direction::E);
    play.Run(ticks);
    play.Swipe({5, 0}, Direction::W);
    ASSERT_TRUE(play.Rest());
    EXPECT_EQ(play.Rows().substr(7 * 16), "- - - - 1 2 - B3\n") << ticks;
  }
}

TEST(PowerUps, AnotherMayBeChosenWhileTheGloveIsAtWork) {
  Play play(LevelWithBlasters());
  ASSERT_TRUE(play.Rest());
  play.Select(PowerUpType::Glove);
  play.Swipe({3, 3}, Direction::N);
  play.Select(PowerUpType::Hammer);
  play.Run(100);
  EXPECT_EQ(play.Token({3, 4})->Blaster().type, BlasterType::LineH);
}

}  // namespace
}  // namespace Vexo::Dedoduva
