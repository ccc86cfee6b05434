#pragma once

#include <string>
#include <string_view>

#include "engine/entities/contexts.h"
#include "engine/frame/level/level_config.h"

namespace Vexo::Dedoduva {

// Boards as a player sees them, the top row first, eight cells a row with blanks between them:
//
//   0 to 6     a piece of that colour        -  a square with nothing on it
//   B3, J1, W  as in level definitions       .  a hole
//   3/I1C2     a piece of colour 3 under ice of 1 hit point and a chain of 2
//
// The level has no spawners, and one goal that none of the usual pieces count for. Tests write what else they
// need into it: level.squares[{0, 7}].spawner = Direction::N.
LevelConfig LevelFromRows(std::string_view rows);
void Put(LevelConfig& level, Cell cell, std::string_view text);

// Pieces everywhere, but nothing matches and no swap makes a match. Left alone it is shuffled, so put a
// blaster on it where it must rest: Put(level, {7, 7}, "B3").
LevelConfig QuietLevel();
// The same with a single move: the piece on (1, 2) goes south and matches two others of colour 0.
LevelConfig LevelWithMove();

// What stands on the board now.
std::string BoardRows(const DedoduvaContext& context);

}  // namespace Vexo::Dedoduva
