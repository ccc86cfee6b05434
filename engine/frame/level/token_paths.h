#pragma once

#include <optional>
#include <vector>

#include "engine/frame/level/level_config.h"

// Where tokens can go on the board of a level, read from its definition alone. Obstacles don't count, since
// they can be cleared away.
namespace Vexo::Dedoduva {

// Whether tokens can stand in the cell: it is on the board, and neither a hole nor a wall.
bool IsOpenSquare(const LevelConfig& level, Cell cell);

// The squares to which a token can fall or slide from an open square. Empty where it stays for good.
std::vector<Cell> NextSquares(const LevelConfig& level, Cell cell);

// A square to which a token can come back by falling and sliding, if there is one.
std::optional<Cell> FindCircle(const LevelConfig& level);

}  // namespace Vexo::Dedoduva
