#pragma once

#include <array>
#include <cstdint>
#include <random>
#include <string>

namespace Vexo {

// Random numbers for things that do not affect play. The puzzle's rules have a seeded generator of their own.
class Random {
 public:
  explicit Random(std::uint64_t seed) : generator(seed) {}

  // Returns a number from 0 to `end` - 1, or 0 when that range is empty.
  int Next(int end) { return Next(0, end); }
  int Next(int begin, int end);
  // Returns a number from `low` to `high`, both included.
  float Range(float low, float high);

 private:
  std::mt19937_64 generator;
};

// The shared generator for visual effects, such as where a spark flies or which idle gesture comes next.
Random& CosmeticRandom();
void SeedCosmeticRandom(std::uint64_t seed);

// A unique id of 128 random bits. All zeros mean "no id".
struct Id {
  std::array<std::uint64_t, 2> bits{};

  explicit operator bool() const { return bits[0] != 0 || bits[1] != 0; }
  bool operator==(const Id&) const = default;
  auto operator<=>(const Id&) const = default;
  // Returns the form "0f8fad5b-d9cb-469f-a165-70867728950e".
  std::string Text() const;
};

Id NewId();

}  // namespace Vexo
