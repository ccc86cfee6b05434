#pragma once

#include <array>
#include <cstdint>

namespace Vexo::Dedoduva {

// The one source of chance in the rules. The same seed gives the same numbers on every machine, and every
// call takes exactly one step of the sequence, whatever it asks for: recordings rely on both.
class SeededRandom {
 public:
  explicit SeededRandom(std::int32_t seed);

  // From 0 up to but without `end`; 0 when there is nothing to choose from.
  int Next(int end) { return Next(0, end); }
  int Next(int begin, int end);
  // From 0 up to but without 1.
  double NextDouble();

 private:
  std::int32_t Step();

  // Each number is the difference of those 55 and 24 steps before it (Knuth, volume 2).
  static constexpr int Longer = 55, Shorter = 24;
  std::array<std::int32_t, Longer> last;
  int next = 0;
};

}  // namespace Vexo::Dedoduva
