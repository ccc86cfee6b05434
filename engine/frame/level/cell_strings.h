#pragma once

#include <string>
#include <string_view>

#include "engine/frame/level/level_config.h"

// The text form of the cells of a level definition: "R|R|T3|W|…", row by row from the bottom, 8 cells a row.
// A cell is a run of entries, each a letter with the values behind it:
//
//   board         one entry; a digit for what the letter leaves open: "T3" is a piece of colour 3
//   squares       numbers with commas: "S1,0" has a spawner in the north fed by pool 0. G gravity, S spawner,
//                 P no placed blasters, B boards, D exit of donuts
//   token params  hit points, one digit: "I2C1" is ice of 2 under a chain. P, O, I, B, C as in
//                 TokenParameterKind
//
// A text of several lines has a row in each, the top row first, so that it looks like the board. Blanks and
// letters that nobody knows are passed over. What can't be read is an error that names the cell.
namespace Vexo::Dedoduva {

std::string WriteBoard(const CellLayer<std::optional<SquareObjectConfig>>& board);
std::string WriteSquares(const CellLayer<SquareConfig>& squares);
std::string WriteTokenParams(const CellLayer<TokenParameterConfigs>& params);

// These return true: what can't be read throws with the reason.
bool ReadBoard(std::string_view text, CellLayer<std::optional<SquareObjectConfig>>& board);
bool ReadSquares(std::string_view text, CellLayer<SquareConfig>& squares);
bool ReadTokenParams(std::string_view text, CellLayer<TokenParameterConfigs>& params);

}  // namespace Vexo::Dedoduva
