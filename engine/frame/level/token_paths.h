#pragma once

#include <optional>
#include <vector>

#include "engine/frame/level/level_config.h"

// These functions tell where tokens can go on a level's board, from its definition alone. They ignore
// obstacles, since those can be cleared away.
namespace Vexo::Dedoduva {

// Whether tokens can stand in the cell: it is on the board, and neither a hole nor a wall.
bool IsOpenSquare(const LevelConfig& level, Cell cell);

// Returns the squares to which a token can fall or slide from an open square. The list is empty if it cannot
// leave.
std::vector<Cell> NextSquares(const LevelConfig& level, Cell cell);

// Finds a square to which a token can return by falling and sliding, if there is one.
std::optional<Cell> FindCircle(const LevelConfig& level);

}  // namespace Vexo::Dedoduva
