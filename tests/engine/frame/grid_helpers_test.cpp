/*
 * Asks the grid helpers about tiny boards drawn as text, top row first, so that the last string is
 * row y = 0. A space leaves out the square, a dot gives a square with nothing on it, and a digit
 * puts a piece of that colour there.
 */
#include "engine/frame/grid_helpers.h"

#include <gtest/gtest.h>

#include <limits>

#include "tests/engine/frame/small_board.h"

namespace Vexo::Dedoduva {

TEST(Grid, RefusesCellsWithoutASquare) {
  const SmallBoard board({"0 .",  //
                          "000"});
  const Core::Grid& grid = board.context.Grid();
  constexpr int nowhere = std::numeric_limits<int>::min();
  for (Cell cell : {Cell{1, 1}, Cell{8, 0}, Cell{0, 8}, Cell{-1, 0}, Cell{7, 7}, Cell{nowhere, nowhere}}) {
    EXPECT_FALSE(IsValidPosition(grid, cell)) << cell.x << ", " << cell.y;
    EXPECT_FALSE(IsValidSelection(grid, cell) || IsEmptySelection(grid, cell));
  }
  EXPECT_TRUE(IsValidSelection(grid, {0, 1}));
  EXPECT_TRUE(IsEmptySelection(grid, {2, 1}));
}

TEST(Grid, GoesColumnByColumnFromTheSouth) {
  const SmallBoard board({"0 .",  //
                          "111"});
  const Core::Grid& grid = board.context.Grid();
  // The square at (2, 1) is empty and adds no token to the list.
  EXPECT_EQ(GetSqobs(grid),
            (Tokens{board.TokenAt(0, 0), board.TokenAt(0, 1), board.TokenAt(1, 0), board.TokenAt(2, 0)}));
  EXPECT_TRUE(HasMatch(grid));
  // The timer takes the middle piece out, so three of the four stay matchable.
  board.TokenAt(1, 0)->AddMatchBufferTimer(1.f);
  EXPECT_EQ(GetMatchablePieces(grid).size(), 3u);
}

TEST(Grid, ChoosesTheColorOfColorBlasters) {
  SmallBoard board({"11440"});
  DedoduvaContext& context = board.context;
  context.SetNotObfuscatedPieces(
      &context.GetGroup(AllOf(DedoduvaMatcher::Face).NoneOf(DedoduvaMatcher::Obfuscated)));
  // Two pieces of colour 1 tie with two of colour 4, and Mental wins the tie.
  EXPECT_EQ(GetMostPrevalentColorForColorBlaster(context, {}), FaceColor::Mental);
  EXPECT_EQ(GetMostPrevalentColorForColorBlaster(context, {FaceColor::Mental}), FaceColor::Physical);
  // Hiding one Mental piece leaves 1 against 2, so Physical wins.
  board.TokenAt(0, 0)->SetObfuscated(true);
  EXPECT_EQ(GetMostPrevalentColorForColorBlaster(context, {}), FaceColor::Physical);
  for (int x = 0; x < 5; ++x) board.TokenAt(x, 0)->SetObfuscated(true);
  EXPECT_EQ(GetMostPrevalentColorForColorBlaster(context, {}), FaceColor::Mental)
      << "hidden ones, if need be";
  EXPECT_EQ(GetMostPrevalentColorForColorBlaster(
                context, {FaceColor::Mechanical, FaceColor::Mental, FaceColor::Physical}),
            FaceColor::None);
}

}  // namespace Vexo::Dedoduva
