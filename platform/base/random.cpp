#include "platform/base/random.h"

#include <fmt/format.h>

namespace Vexo {

int Random::Next(int begin, int end) {
  if (end <= begin) return begin;
  return std::uniform_int_distribution<int>(begin, end - 1)(generator);
}

float Random::Range(float low, float high) {
  const float share = static_cast<float>(generator() >> 40) / static_cast<float>((1 << 24) - 1);
  return low + (high - low) * share;
}

Random& CosmeticRandom() {
  static Random looks(std::random_device{}());
  return looks;
}

void SeedCosmeticRandom(std::uint64_t seed) { CosmeticRandom() = Random(seed); }

std::string Id::Text() const {
  return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:012x}", bits[0] >> 32, bits[0] >> 16 & 0xffff,
                     bits[0] & 0xffff, bits[1] >> 48, bits[1] & 0xffffffffffff);
}

Id NewId() {
  static std::random_device device;
  Id id;
  while (!id)
    for (std::uint64_t& half : id.bits) half = static_cast<std::uint64_t>(device()) << 32 | device();
  return id;
}

}  // namespace Vexo
