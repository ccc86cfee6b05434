#include <gtest/gtest.h>

#include <algorithm>

#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

TEST(Gravity, FallsFasterAndFasterWithoutStopping) {
  Play play(LevelFromRows(R"(
      0 . . . . . . .
      - . . . . . . .
      - . . . . . . .
      - . . . . . . .
      - . . . . . . .
      - . . . . . . .
      - . . . . . . .
      - . . . . . . B3)"));  // there is a move: nothing is shuffled
  const DedoduvaEntity* token = play.Token({0, 7});
  if (!token) token = play.Token({0, 6});  // the first tick has run
  float y = token->Position().y, step = 0;
  while (true) {
    play.Run(1);
    const float nextStep = y - token->Position().y;
    if (!token->HasMotion()) break;
    EXPECT_GT(nextStep, step) << "at " << y;
    step = nextStep;
    y = token->Position().y;
  }
  EXPECT_EQ(token->Position().y, 0);
  EXPECT_EQ(token, play.Token({0, 0}));
  EXPECT_NEAR(play.Tick(), 40, 1) << "7 squares at 33 squares a second squared";
  for (int row = 0; row < 8; ++row) EXPECT_EQ(play.Square({0, row})->FallingMark().amount, 0);
}

// What has become of the top rows when everything has come to rest. Below them are holes.
std::string Settle(const std::string& rows) {
  std::string board = rows;
  for (auto lines = std::count(rows.begin(), rows.end(), '\n'); lines < 7; ++lines)
    board += ". . . . . . . .\n";
  Play play(LevelFromRows(board + ". . . . . . . B3"));
  EXPECT_TRUE(play.Rest());
  return play.Rows().substr(0, rows.size());
}

TEST(Gravity, FillsWhatLiesUnderAWallFromBothSides) {
  EXPECT_EQ(Settle("1 W 2 . . . . .\n"
                   "3 - 4 . . . . .\n"
                   "1 - 2 . . . . .\n"
                   "0 - 5 . . . . .\n"),
            "- W - . . . . .\n"
            "3 - 4 . . . . .\n"
            "1 2 2 . . . . .\n"
            "0 1 5 . . . . .\n");
}

TEST(Gravity, LeavesSquaresToWhatFallsIntoThem) {
  EXPECT_EQ(Settle("2 0 . . . . . .\n"
                   "3 1 . . . . . .\n"
                   "4 - . . . . . .\n"
                   "0 - . . . . . .\n"),
            "- - . . . . . .\n"
            "3 2 . . . . . .\n"
            "4 0 . . . . . .\n"
            "0 1 . . . . . .\n");
}

// It slides into a square that the piece beside it would fall into.
TEST(Gravity, LetsDonutsGoFirst) {
  EXPECT_EQ(Settle("D0 3 . . . . . .\n"
                   "1 - . . . . . .\n"),
            "- 3 . . . . . .\n"
            "1 D0 . . . . . .\n");
}

// The lower two rows lead to the east. The donut rests above them and can't get to the empty square.
TEST(Gravity, FillsASquareThatNoDonutCanReach) {
  LevelConfig level = LevelFromRows(R"(
      . . . . . . . B3
      . . . . . . . .
      . . . . . . . .
      . . . . . . . .
      . . . . . . . .
      . . D0 . . . . .
      . W 1 2 . . . .
      . 3 - . . . . .)");
  for (int x = 0; x < 4; x++)
    for (int y = 0; y < 2; y++) level.squares[{x, y}].gravity = Direction::E;
  Play play(level);
  EXPECT_TRUE(play.Rest());
  EXPECT_TRUE(play.Token({2, 0})) << play.Rows();
}

}  // namespace
}  // namespace Vexo::Dedoduva
