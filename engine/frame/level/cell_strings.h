#pragma once

#include <string>
#include <string_view>

#include "engine/frame/level/level_config.h"

// These functions read and write the text form of a level's cells, such as "R|R|T3|W|…". It goes row by row
// from the bottom, with 8 cells per row. A cell is a run of entries, each a letter followed by its values:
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

// These always return true. They throw an error with the reason when the text cannot be read.
bool ReadBoard(std::string_view text, CellLayer<std::optional<SquareObjectConfig>>& board);
bool ReadSquares(std::string_view text, CellLayer<SquareConfig>& squares);
bool ReadTokenParams(std::string_view text, CellLayer<TokenParameterConfigs>& params);

}  // namespace Vexo::Dedoduva
