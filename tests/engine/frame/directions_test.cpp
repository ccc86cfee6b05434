/*
 * Checks the helpers that turn vectors into directions, rotate and invert directions, and map
 * positions to cells and bits.
 */
#include "engine/frame/directions.h"

#include <gtest/gtest.h>

#include "platform/base/error.h"

namespace Vexo::Dedoduva {

using enum Direction;

TEST(Directions, FindTheNearestCardinal) {
  // Equal parts go to the vertical direction. A zero vector gives S as well, whereas a zero cell
  // gives None.
  EXPECT_EQ(ToCardinalDirection(Vec2{0.5f, -0.5f}), S);
  EXPECT_EQ(ToCardinalDirection(Vec2{-0.6f, 0.5f}), W);
  EXPECT_EQ(ToCardinalDirection(Vec2{0, 0}), S);
  // For cells the horizontal part decides as soon as it is not zero, even beside a larger vertical
  // one.
  EXPECT_EQ(ToCardinalDirection(Cell{1, 5}), E);
  EXPECT_EQ(ToCardinalDirection(Cell{0, -2}), S);
  EXPECT_EQ(ToCardinalDirection(Cell{0, 0}), None);
}

TEST(Directions, Turn) {
  // Diagonals have an inverse but no quarter turn, which gives None.
  const struct {
    Direction direction, clockwise, counterClockwise, inverse;
  } turns[] = {{None, None, None, None}, {N, E, W, S}, {NE, None, None, SW}, {E, S, N, W},
               {SE, None, None, NW},     {S, W, E, N}, {SW, None, None, NE}, {W, N, S, E},
               {NW, None, None, SE}};
  for (const auto& [direction, clockwise, counterClockwise, inverse] : turns) {
    EXPECT_EQ(TurnCardinalDirection(direction, true), clockwise) << NameOf(direction);
    EXPECT_EQ(TurnCardinalDirection(direction, false), counterClockwise) << NameOf(direction);
    EXPECT_EQ(Invert(direction), inverse) << NameOf(direction);
  }
  EXPECT_THROW(Invert(static_cast<Direction>(9)), OutOfRange);
  EXPECT_THROW(GetClosestCardinalDirections(NE), OutOfRange);
}

TEST(Directions, MeasureCells) {
  // 2.95 lies within 0.1 of 3 and snaps to it, while 1.2 is too far from 2 and gives 1.
  EXPECT_EQ(SnapToVector2Int({2.95f, 4}, 0.1f), (Cell{3, 4}));
  EXPECT_EQ(SnapToVector2Int({-0.5f, 1.2f}, 0.1f), (Cell{0, 1}));
  // N takes the bit of the row, 1 << 5, and E that of the column, 1 << 3.
  EXPECT_EQ(ToBit({3, 5}, N), 32);
  EXPECT_EQ(ToBit({3, 5}, E), 8);
  EXPECT_NE(ToBit({-1, 5}, W), 0) << "a rocket leaves the board";
}

}  // namespace Vexo::Dedoduva
