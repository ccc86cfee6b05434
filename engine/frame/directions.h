#pragma once

#include <array>
#include <utility>

#include "engine/entities/vocabulary.h"

namespace Vexo::Dedoduva {

// Rules that look around do so in this order.
inline constexpr std::array cardinals{Direction::N, Direction::E, Direction::S, Direction::W};
inline constexpr std::array allDirections{Direction::N, Direction::NE, Direction::E, Direction::SE,
                                          Direction::S, Direction::SW, Direction::W, Direction::NW};

// The nearest of the four; one halfway between two is vertical, and (0, 0) is south.
Direction ToCardinalDirection(Vec2 direction);
// Here x decides, whatever y is, and (0, 0) is none.
Direction ToCardinalDirection(Cell direction);
// A quarter turn. None for what is not cardinal.
Direction TurnCardinalDirection(Direction direction, bool clockwise);
Direction Invert(Direction direction);
bool IsVertical(Direction direction);
// One cell that way. Only the four cardinal directions have one: others are an error line in the log and (0,
// 0).
Vec2 ToVector2(Direction direction);
Cell ToVector2Int(Direction direction);

// The two beside it on the compass. A token that can't leave a square straight on tries them in this order.
std::pair<Direction, Direction> GetClosestDirections(Direction direction);
// The two across it.
std::pair<Direction, Direction> GetClosestCardinalDirections(Direction direction);

// The cell of a moving thing: one just below a whole number counts as there already.
Cell SnapToVector2Int(Vec2 position, float tolerance);
// A bit for the cell's place on the line that leads in a direction.
int ToBit(Cell position, Direction direction);

}  // namespace Vexo::Dedoduva
