#include "engine/frame/level/token_paths.h"

#include "engine/frame/constants.h"
#include "engine/frame/directions.h"

namespace Vexo::Dedoduva {

namespace {

using DedoduvaConstants::boardWidth;

bool IsSquare(const LevelConfig& level, Cell cell) {
  return cell.x >= 0 && cell.x < boardWidth && cell.y >= 0 && cell.y < boardWidth && level.board[cell];
}

bool IsWall(const LevelConfig& level, Cell cell) {
  return IsSquare(level, cell) && level.board[cell]->kind == SquareObjectKind::Wall;
}

// As on the real board, a diagonal neighbour is reached over the square to the north or south.
std::optional<Cell> Neighbour(const LevelConfig& level, Cell cell, Direction direction) {
  constexpr Cell steps[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
  const Cell to = cell + steps[static_cast<int>(direction)];
  if (to == cell || !IsSquare(level, to) || !IsSquare(level, {cell.x, to.y})) return {};
  return to;
}

std::optional<Cell> Below(const LevelConfig& level, Cell cell) {
  return Neighbour(level, cell, level.squares[cell].gravity);
}

// Follows all paths, depth first. A path that meets itself is a circle.
class CircleSearch {
 public:
  explicit CircleSearch(const LevelConfig& level) : level(level) {}

  std::optional<Cell> From(Cell cell) {
    if (marks[cell] == Mark::OnPath) return cell;
    if (marks[cell] == Mark::Done) return {};
    marks[cell] = Mark::OnPath;
    for (Cell next : NextSquares(level, cell))
      if (const std::optional<Cell> found = From(next)) return found;
    marks[cell] = Mark::Done;
    return {};
  }

 private:
  enum class Mark { New, OnPath, Done };

  const LevelConfig& level;
  CellLayer<Mark> marks{boardWidth};
};

}  // namespace

bool IsOpenSquare(const LevelConfig& level, Cell cell) {
  return IsSquare(level, cell) && !IsWall(level, cell);
}

std::vector<Cell> NextSquares(const LevelConfig& level, Cell cell) {
  const std::optional<Cell> below = Below(level, cell);
  if (!below) return {};  // Nothing slides off the edge of a hole.
  std::vector<Cell> next;
  if (!IsWall(level, *below)) next.push_back(*below);
  const auto [first, second] = GetClosestDirections(level.squares[cell].gravity);
  for (Direction direction : {first, second}) {
    const std::optional<Cell> side = Neighbour(level, cell, direction);
    if (!side || IsWall(level, *side) || Below(level, *side) == below) continue;
    const bool isBetweenWalls = IsWall(level, {cell.x, side->y}) && IsWall(level, {side->x, cell.y});
    if (!isBetweenWalls) next.push_back(*side);
  }
  return next;
}

std::optional<Cell> FindCircle(const LevelConfig& level) {
  CircleSearch search(level);
  for (int y = 0; y < boardWidth; y++)
    for (int x = 0; x < boardWidth; x++) {
      if (!IsOpenSquare(level, {x, y})) continue;
      if (const std::optional<Cell> found = search.From({x, y})) return found;
    }
  return {};
}

}  // namespace Vexo::Dedoduva
