#pragma once

#include <array>
#include <utility>

#include "engine/entities/vocabulary.h"

namespace Vexo::Dedoduva {

// These functions convert between directions and vectors, and turn directions.

// Rules that look at a square's neighbours do so in this order.
inline constexpr std::array cardinals{Direction::N, Direction::E, Direction::S, Direction::W};
inline constexpr std::array allDirections{Direction::N, Direction::NE, Direction::E, Direction::SE,
                                          Direction::S, Direction::SW, Direction::W, Direction::NW};

// Returns the nearest cardinal direction. An exact diagonal counts as vertical, and (0, 0) gives south.
Direction ToCardinalDirection(Vec2 direction);
// Here any x other than 0 gives east or west, whatever y is. (0, 0) gives `None`.
Direction ToCardinalDirection(Cell direction);
// Turns by a quarter. A direction that is not cardinal gives `None`.
Direction TurnCardinalDirection(Direction direction, bool clockwise);
Direction Invert(Direction direction);
bool IsVertical(Direction direction);
// These return a step of one cell in a cardinal direction. Any other direction logs an error and gives (0,
// 0).
Vec2 ToVector2(Direction direction);
Cell ToVector2Int(Direction direction);

// Returns the two neighbouring directions on the compass. A token that cannot leave a square straight on
// tries them in this order.
std::pair<Direction, Direction> GetClosestDirections(Direction direction);
// Returns the two directions at a right angle to this one.
std::pair<Direction, Direction> GetClosestCardinalDirections(Direction direction);

// Returns the cell of a moving object. A coordinate within `tolerance` below a whole number counts as that
// number.
Cell SnapToVector2Int(Vec2 position, float tolerance);
// Returns a mask with one bit set: bit y for a vertical direction, and otherwise bit x.
int ToBit(Cell position, Direction direction);

}  // namespace Vexo::Dedoduva
