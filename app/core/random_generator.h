#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <thread>

namespace Vexo::Pimlo {

// Random numbers that matter to the player outside of a level, such as rewards and the day's pursuits. Each
// call takes exactly one number of the sequence.
class IRandomGenerator {
 public:
  virtual ~IRandomGenerator() = default;
  // Begins the sequence of this seed.
  virtual void Init(int seed) = 0;
  // Returns a number from 0 to `max` - 1.
  virtual int NextInt(int max) = 0;
  // Returns a number from 0 to 1, both included.
  virtual float NextFloat() = 0;
  // The version for integers never returns `max`; the one for floats may.
  virtual int Range(int min, int max) = 0;
  virtual float Range(float min, float max) = 0;
};

// The published Squirrel3 noise, read at one position after the other.
class SquirrelRandomGenerator final : public IRandomGenerator {
 public:
  static std::uint32_t Squirrel3(std::uint32_t position, std::uint32_t seed);

  void Init(int newSeed) override;
  int NextInt(int max) override { return static_cast<int>(Double() * max); }
  float NextFloat() override { return static_cast<float>(Double()); }
  int Range(int min, int max) override { return min + NextInt(max - min); }
  float Range(float min, float max) override;

 private:
  // Returns a number that is at least 0 and less than 1.
  double Double();

  std::uint32_t seed = 0;
  std::uint32_t count = 0;  // the next position
};

// Gives each thread a sequence of its own. They are the same at every start of the process, until `Init`
// begins another one for the calling thread, as the start-up does.
class RandomGenerator final : public IRandomGenerator {
 public:
  void Init(int seed) override { Local().Init(seed); }
  int NextInt(int max) override { return Local().NextInt(max); }
  float NextFloat() override { return Local().NextFloat(); }
  int Range(int min, int max) override { return Local().Range(min, max); }
  float Range(float min, float max) override { return Local().Range(min, max); }

 private:
  SquirrelRandomGenerator& Local();

  std::mutex mutex;
  std::map<std::thread::id, SquirrelRandomGenerator> generators;
};

}  // namespace Vexo::Pimlo
