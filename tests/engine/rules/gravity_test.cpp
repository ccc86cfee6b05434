#include <gtest/gtest.h>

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

}  // namespace
}  // namespace Vexo::Dedoduva
