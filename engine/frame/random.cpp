#include "engine/frame/random.h"

namespace Vexo::Dedoduva {

namespace {

constexpr std::int64_t Modulus = 0x7fffffff;

std::int32_t Difference(std::int64_t a, std::int64_t b) {
  return static_cast<std::int32_t>(a >= b ? a - b : a - b + Modulus);
}

}  // namespace

SeededRandom::SeededRandom(std::int32_t seed) {
  const std::int64_t positive = seed < 0 ? -static_cast<std::int64_t>(seed) : seed;
  std::int32_t a = Difference(161803398, positive % Modulus), b = 1;
  // Neighbours of the first sequence are much alike, so they are laid 21 places apart and then mixed.
  for (int i = 0; i < Longer; ++i) {
    last[(21 * i + 20) % Longer] = a;
    const std::int32_t difference = Difference(a, b);
    a = b;
    b = difference;
  }
  for (int i = 0; i < 4 * Longer; ++i) Step();
}

int SeededRandom::Next(int begin, int end) {
  const double share = NextDouble();
  if (end <= begin) return begin;
  return static_cast<int>(begin + static_cast<std::int64_t>(share * (static_cast<double>(end) - begin)));
}

double SeededRandom::NextDouble() { return Step() / static_cast<double>(Modulus); }

std::int32_t SeededRandom::Step() {
  const int shorter = next + Longer - Shorter;
  const std::int32_t number = Difference(last[next], last[shorter < Longer ? shorter : shorter - Longer]);
  last[next] = number;
  next = next + 1 < Longer ? next + 1 : 0;
  return number;
}

}  // namespace Vexo::Dedoduva
