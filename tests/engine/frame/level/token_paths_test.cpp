/*
 * Checks how squares lead to one another under gravity, on boards drawn as text. WithGravity turns
 * a drawing into a LevelConfig, which goes to FindCircle to look for paths that return to
 * themselves, or to NextSquares for the ways out of one square.
 */
#include "engine/frame/level/token_paths.h"

#include <gtest/gtest.h>

namespace Vexo::Dedoduva {

// Draws the top rows of a board: arrows are squares with that gravity, '#' is a wall, and the rest are holes.
static LevelConfig WithGravity(const std::vector<std::string_view>& rows) {
  LevelConfig level;
  // All cells start without an object, so spaces and whatever lies outside the drawing are holes.
  level.board = CellLayer<std::optional<SquareObjectConfig>>(8);
  int y = 7;
  for (std::string_view row : rows) {
    for (int x = 0; x < std::ssize(row); x++) {
      if (row[x] == ' ') continue;
      level.board[{x, y}] = {row[x] == '#' ? SquareObjectKind::Wall : SquareObjectKind::RandomPiece};
      // The values of the four sides are two apart: '^' becomes 1, '>' 3, 'v' 5 and '<' 7.
      if (const std::size_t arrow = std::string_view("^>v<").find(row[x]); arrow != std::string_view::npos)
        level.squares[{x, y}].gravity = static_cast<Direction>(1 + 2 * arrow);
    }
    y--;
  }
  return level;
}

TEST(TokenPaths, FindsCirclesByFallingAndBySliding) {
  struct Case {
    const char* name;
    std::vector<std::string_view> rows;
    bool hasCircle;
  };
  const Case cases[] = {
      {"two that face each other", {"><"}, true},
      {"a ring", {">>v", "^ v", "^<<"}, true},
      {"down beside up", {"v^", "v^", "v^"}, true},
      {"down and up with walls between", {"v#^", "v#^", "v#^"}, false},
      {"a corner", {"vv  ", "vv  ", "v>>>", ">>>>"}, false},
      {"a turn around a wall", {"v#^", "v#^", ">>^"}, false},
      {"away from each other", {"<<>>", "<<>>"}, false},
      {"towards a wall from both sides", {">#<", ">#<"}, false},
      {"around a short wall from both sides", {"><<", ">#<"}, true},
  };
  for (const Case& board : cases)
    EXPECT_EQ(FindCircle(WithGravity(board.rows)).has_value(), board.hasCircle) << board.name;
}

TEST(TokenPaths, LeadAroundWallsButNotAroundHoles) {
  const LevelConfig level = WithGravity({"vvvv#v", "v#v v#"});
  // Below (1, 7) is a wall, so tokens slide past it to both sides, and the order of the result
  // counts. Below (3, 7) is a hole, which stops them although (2, 6) and (4, 6) are open.
  EXPECT_EQ(NextSquares(level, {1, 7}), (std::vector<Cell>{{2, 6}, {0, 6}}));
  EXPECT_TRUE(NextSquares(level, {3, 7}).empty());
  EXPECT_TRUE(NextSquares(level, {5, 7}).empty()) << "two walls touch at their corners";
}

}  // namespace Vexo::Dedoduva
