#pragma once

#include "instruments.h"
#include "score.h"

// One side for most sounds, two for those in which something stands to the left or right.
struct Recording {
  std::vector<Samples> sides;
  std::size_t Frames() const { return sides[0].size(); }
};

// Plays a sound in a small wooden room and brings it to the loudness that all of them share.
Recording Record(const Sound& sound);
