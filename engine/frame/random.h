#pragma once

#include <array>
#include <cstdint>

namespace Vexo::Dedoduva {

// The only random generator that the rules use. The same seed gives the same numbers on every machine, and
// every call takes exactly one step of the sequence. Recordings rely on both.
class SeededRandom {
 public:
  explicit SeededRandom(std::int32_t seed);

  // Returns a number from 0 to `end` - 1, or 0 when that range is empty.
  int Next(int end) { return Next(0, end); }
  int Next(int begin, int end);
  // Returns a number that is at least 0 and less than 1.
  double NextDouble();

 private:
  std::int32_t Step();

  // Each number is the difference of those 55 and 24 steps before it (Knuth, volume 2).
  static constexpr int Longer = 55, Shorter = 24;
  std::array<std::int32_t, Longer> last;
  int next = 0;
};

}  // namespace Vexo::Dedoduva
