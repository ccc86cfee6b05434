/*
 * Makes random numbers by hashing a position together with a seed, so a sequence depends only on
 * its seed and on how many numbers were taken. Each thread's generator is created at its first use
 * and seeded from one generator that the whole process shares.
 */
#include "app/core/random_generator.h"

#include <limits>

#include "platform/base/per_process.h"

namespace Vexo::Pimlo {

// This generator gives the seed for each thread's own. It outlives a restart.
static PerProcess<SquirrelRandomGenerator> globalRandomGenerator;
static std::mutex globalMutex;

std::uint32_t SquirrelRandomGenerator::Squirrel3(std::uint32_t position, std::uint32_t seed) {
  std::uint32_t mangled = position * 0xB5297A4D + seed;
  mangled ^= mangled >> 8;
  mangled += 0x68E31DA4;
  mangled ^= mangled << 8;
  mangled *= 0x1B56C4E9;
  return mangled ^ (mangled >> 8);
}

void SquirrelRandomGenerator::Init(int newSeed) {
  seed = static_cast<std::uint32_t>(newSeed);
  count = 0;
}

float SquirrelRandomGenerator::Range(float min, float max) {
  return min + static_cast<float>(Double() * (max - min));
}

// The factor is 2 to the power of -32, so a hash of 0x80000000 gives 0.5 and the largest hash
// stays just below 1.
double SquirrelRandomGenerator::Double() { return Squirrel3(count++, seed) * 0x1p-32; }

SquirrelRandomGenerator& RandomGenerator::Local() {
  std::lock_guard lock(mutex);
  const auto [entry, isNew] = generators.try_emplace(std::this_thread::get_id());
  if (isNew) {
    // `mutex` guards the map of one RandomGenerator, while the seeding generator is shared by all
    // of them and needs a lock of its own.
    std::lock_guard globalLock(globalMutex);
    entry->second.Init(globalRandomGenerator->NextInt(std::numeric_limits<int>::max()));
  }
  // The reference outlives the lock, which works because a std::map leaves its elements in place
  // when other threads add theirs.
  return entry->second;
}

}  // namespace Vexo::Pimlo
