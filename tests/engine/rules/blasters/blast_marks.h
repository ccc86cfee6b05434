#pragma once

#include <string>

#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {

// The squares that have been blasted so far, as a picture of the board with the top row first.
inline std::string BlastMarks(const Play& play) {
  std::string rows;
  for (int y = 7; y >= 0; --y) {
    for (int x = 0; x < 8; ++x) {
      const DedoduvaEntity* square = play.Square({x, y});
      rows += !square ? ' ' : square->NeedsBlasterMark() ? '#' : '.';
    }
    rows += '\n';
  }
  return rows;
}

}  // namespace Vexo::Dedoduva
