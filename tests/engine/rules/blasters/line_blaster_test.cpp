#include <gtest/gtest.h>

#include "engine/frame/directions.h"
#include "engine/rules/rules.h"
#include "tests/engine/rules/blasters/blast_marks.h"

namespace Vexo::Dedoduva {
namespace {

LevelConfig LevelWith(std::string_view blaster, Cell cell = {3, 3}) {
  LevelConfig level = QuietLevel();
  Put(level, {7, 7}, "B3");
  Put(level, cell, blaster);
  return level;
}

std::string Directions(const Play& play) {
  std::string directions;
  for (const DedoduvaEntity* rocket : play.context.GetGroup(DedoduvaMatcher::LineBlaster))
    directions += NameOf(rocket->LineBlaster().direction);
  return directions;
}

TEST(LineBlaster, FiresAcrossTheRocketThatHitIt) {
  const struct {
    const char* blaster;
    DestructionType destruction;
    const char* directions;
  } hits[] = {{"B1", DestructionType::DestroyedByBomb, "NS"},
              {"B1", DestructionType::LineBlasterH, "NS"},
              {"B1", DestructionType::LineBlasterV, "EW"},
              {"B2", DestructionType::LineBlasterV, "EW"},
              {"B2", DestructionType::LineBlasterH, "NSEW"}};
  for (const auto& [blaster, destruction, directions] : hits) {
    Play play(LevelWith(blaster));
    DedoduvaEntity* token = play.Token({3, 3});
    TriggerBlaster(token, token->Blaster().type, play.context, false, destruction);
    EXPECT_EQ(Directions(play), directions) << blaster << NameOf(destruction);
    EXPECT_TRUE(token->HasResolved());
  }
}

TEST(Rocket, FliesFasterAndFasterUpToTheFirstHole) {
  LevelConfig level = LevelWith("B2");
  Put(level, {6, 3}, ".");
  Play play(level);
  play.Token({3, 3})->AddGroup(CheckResult::LineBlasterHTriggered, 0);
  play.Run(21);
  DedoduvaEntity* west = play.context.GetGroup(DedoduvaMatcher::LineBlaster).List()[1];
  EXPECT_EQ(west->Position().x, 3) << "it is still charging";

  float x = 3;
  for (float step : {0.45f, 0.5f, 0.55f, 0.6f, 0.65f, 0.7f}) {
    play.Run(1);
    x -= step;
    EXPECT_NEAR(west->Position().x, x, 0.0001f);
  }
  play.Run(1);
  EXPECT_FALSE(west->HasResolved()) << "it has just left the board";
  play.Run(1);
  EXPECT_TRUE(west->HasResolved());
  EXPECT_EQ(BlastMarks(play),
            "........\n"
            "........\n"
            "........\n"
            "........\n"
            "###### .\n"
            "........\n"
            "........\n"
            "........\n");
}

TEST(Rocket, CarriesBoardsOnFromTheFirstSquareThatHasThem) {
  LevelConfig level = LevelWith("B2", {0, 3});
  Put(level, {2, 3}, "-");
  level.squares[{2, 3}].hasBoard = true;
  Put(level, {4, 3}, "1/I2");
  Put(level, {5, 3}, "W");
  Play play(level);
  play.Token({0, 3})->AddGroup(CheckResult::LineBlasterHTriggered, 0);
  play.Run(60);
  const bool covered[] = {false, false, true, true, false, false, true, true};
  for (int x = 0; x < 8; ++x) EXPECT_EQ(play.Square({x, 3})->IsBoards(), covered[x]) << x;
}

}  // namespace
}  // namespace Vexo::Dedoduva
