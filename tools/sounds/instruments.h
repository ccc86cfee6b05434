#pragma once

#include <string_view>
#include <vector>

#include "score.h"

inline constexpr int sampleRate = 32000;  // nothing here reaches higher than half of it
using Samples = std::vector<float>;

bool IsInstrument(std::string_view name);

// Adds one note to what is there, at its time, and makes room for its dying away.
void Play(std::string_view instrument, const Note& note, double loudness, Samples& to);
