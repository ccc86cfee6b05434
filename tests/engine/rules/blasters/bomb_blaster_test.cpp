#include <gtest/gtest.h>

#include "tests/engine/rules/blasters/blast_marks.h"

namespace Vexo::Dedoduva {
namespace {

std::string Explode(CheckResult result, Cell cell) {
  LevelConfig level = QuietLevel();
  Put(level, {7, 7}, "B3");
  Put(level, {0, 5}, ".");
  Play play(level);
  play.Square(cell)->AddBombBlasterProgress(result, false);
  play.Run(40);
  return BlastMarks(play);
}

TEST(BombBlaster, ClearsWhatLiesNear) {
  EXPECT_EQ(Explode(CheckResult::BombBlasterTriggered, {4, 4}),
            "........\n"
            "....#...\n"
            " ..###..\n"
            "..#####.\n"
            "...###..\n"
            "....#...\n"
            "........\n"
            "........\n");
  EXPECT_EQ(Explode(CheckResult::BombBlasterDoubleTriggered, {1, 4}),
            "........\n"
            "###.....\n"
            " ###....\n"
            "####....\n"
            "####....\n"
            "###.....\n"
            "........\n"
            "........\n");
}

TEST(BombBlaster, SweepsThreeRowsAndColumnsWithALineBlaster) {
  EXPECT_EQ(Explode(CheckResult::LineBlasterBombTriggered, {4, 4}),
            "...###..\n"
            "...###..\n"
            " #######\n"
            "########\n"
            "########\n"
            "...###..\n"
            "...###..\n"
            "...###..\n");
  EXPECT_EQ(Explode(CheckResult::LineBlasterBombTriggered, {1, 4}),
            ".##.....\n"
            ".##.....\n"
            " #######\n"
            "########\n"
            "########\n"
            "###.....\n"
            "###.....\n"
            "###.....\n")
      << "no rocket starts in a hole";
}

}  // namespace
}  // namespace Vexo::Dedoduva
