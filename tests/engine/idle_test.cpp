#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

#include "tests/engine/support/play.h"

static std::size_t allocations = 0;

void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
// The sanitizers bring one of their own otherwise, which doesn't go together with these.
void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
  ++allocations;
  return std::malloc(size);
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace Vexo::Dedoduva {

// Most ticks of an attempt are idle, and levels are simulated by the thousand.
TEST(IdleTick, AllocatesNothing) {
  LevelConfig level = QuietLevel();
  Put(level, {7, 7}, "B3");
  Play play(level);
  ASSERT_TRUE(play.Rest());
  play.Run(10);
  const std::size_t before = allocations;
  play.Run(1000);
  EXPECT_EQ(allocations, before);
}

}  // namespace Vexo::Dedoduva
