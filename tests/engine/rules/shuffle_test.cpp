#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/frame/grid_helpers.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

using testing::Contains;
using testing::Not;

// Every piece stands on one square, which names it.
void ExpectWholeBoard(Play& play) {
  int standing = 0;
  for (const DedoduvaEntity* token :
       play.context.GetGroup(AllOf(DedoduvaMatcher::Token, DedoduvaMatcher::Location))) {
    EXPECT_EQ(token->Location().square->Content().sqob, token);
    ++standing;
  }
  EXPECT_EQ(standing, static_cast<int>(GetSqobs(play.context.Grid()).size()));
}

TEST(Shuffle, GivesABoardWithoutMovesOne) {
  Play play(QuietLevel());
  const ColorCounts colors = CountColors(play.context.Grid());
  const std::string rows = play.Rows();
  play.Run(3);
  EXPECT_THAT(play.calls, Contains("ShowToast OutOfMoves Shuffling"));
  EXPECT_EQ(play.Rows(), rows);
  EXPECT_TRUE(play.Rest());
  EXPECT_NE(play.Rows(), rows);
  EXPECT_EQ(CountColors(play.context.Grid()), colors);
  EXPECT_TRUE(play.context.HasHint());
  EXPECT_FALSE(HasMatch(play.context.Grid()));
  ExpectWholeBoard(play);
}

}  // namespace
}  // namespace Vexo::Dedoduva
