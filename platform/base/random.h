#pragma once

#include <array>
#include <cstdint>
#include <random>
#include <string>

namespace Vexo::Platform {

// Chance for what has no bearing on play. The puzzle's rules have a seeded generator of their own.
class Random {
 public:
  explicit Random(std::uint64_t seed) : generator(seed) {}

  // From 0 up to but without `end`; 0 when there is nothing to choose from.
  int Next(int end) { return Next(0, end); }
  int Next(int begin, int end);
  // From `low` to `high`, both included.
  float Range(float low, float high);

 private:
  std::mt19937_64 generator;
};

// The one source for appearance only: where a spark flies, which idle gesture comes next.
Random& CosmeticRandom();
void SeedCosmeticRandom(std::uint64_t seed);

// 128 random bits; all zero means none.
struct Id {
  std::array<std::uint64_t, 2> bits{};

  explicit operator bool() const { return bits[0] != 0 || bits[1] != 0; }
  bool operator==(const Id&) const = default;
  auto operator<=>(const Id&) const = default;
  // "0f8fad5b-d9cb-469f-a165-70867728950e"
  std::string Text() const;
};

Id NewId();

}  // namespace Vexo::Platform
