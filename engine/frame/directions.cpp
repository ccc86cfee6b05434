#include "engine/frame/directions.h"

#include <cmath>

#include "platform/base/error.h"
#include "platform/base/log.h"

namespace Vexo::Dedoduva {

namespace {

Direction Turn(Direction direction, int eighths) {
  return static_cast<Direction>((static_cast<int>(direction) - 1 + eighths + 8) % 8 + 1);
}

void CheckIsDirection(Direction direction) {
  if (direction < Direction::None || direction > Direction::NW) throw OutOfRange("direction");
}

}  // namespace

Direction ToCardinalDirection(Vec2 direction) {
  if (std::abs(direction.x) > std::abs(direction.y)) return direction.x > 0 ? Direction::E : Direction::W;
  return direction.y > 0 ? Direction::N : Direction::S;
}

Direction ToCardinalDirection(Cell direction) {
  if (direction.x != 0) return direction.x > 0 ? Direction::E : Direction::W;
  if (direction.y != 0) return direction.y > 0 ? Direction::N : Direction::S;
  return Direction::None;
}

Direction TurnCardinalDirection(Direction direction, bool clockwise) {
  for (Direction cardinal : cardinals)
    if (direction == cardinal) return Turn(direction, clockwise ? 2 : -2);
  return Direction::None;
}

Direction Invert(Direction direction) {
  CheckIsDirection(direction);
  return direction == Direction::None ? direction : Turn(direction, 4);
}

bool IsVertical(Direction direction) { return direction == Direction::N || direction == Direction::S; }

Vec2 ToVector2(Direction direction) {
  const Cell cell = ToVector2Int(direction);
  return {static_cast<float>(cell.x), static_cast<float>(cell.y)};
}

Cell ToVector2Int(Direction direction) {
  switch (direction) {
    case Direction::N:
      return {0, 1};
    case Direction::E:
      return {1, 0};
    case Direction::S:
      return {0, -1};
    case Direction::W:
      return {-1, 0};
    default:
      LogError("Not a valid direction!");
      return {0, 0};
  }
}

std::pair<Direction, Direction> GetClosestDirections(Direction direction) {
  using enum Direction;
  CheckIsDirection(direction);
  static constexpr std::pair<Direction, Direction> closest[] = {
      {None, None}, {NW, NE}, {N, E}, {NE, SE}, {S, E}, {SE, SW}, {S, W}, {NW, SW}, {N, W}};
  return closest[static_cast<int>(direction)];
}

std::pair<Direction, Direction> GetClosestCardinalDirections(Direction direction) {
  if (IsVertical(direction)) return {Direction::E, Direction::W};
  if (direction == Direction::E || direction == Direction::W) return {Direction::N, Direction::S};
  throw OutOfRange("Not a cardinal direction!" + NameOf(direction));
}

Cell SnapToVector2Int(Vec2 position, float tolerance) {
  return {static_cast<int>(position.x + tolerance), static_cast<int>(position.y + tolerance)};
}

int ToBit(Cell position, Direction direction) {
  // A cell may lie just beyond the board.
  const unsigned place = static_cast<unsigned>(IsVertical(direction) ? position.y : position.x);
  return static_cast<int>(1u << (place & 31));
}

}  // namespace Vexo::Dedoduva
