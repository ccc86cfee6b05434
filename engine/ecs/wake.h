#pragma once

#include <cstdint>

namespace Vexo::Dedoduva::Ecs {

// The bit by which a sleeping system tells its list that it has work.
struct WakeBit {
  std::uint64_t* word = nullptr;
  std::uint64_t bit = 0;

  void Set() const {
    if (word) *word |= bit;
  }
  void Clear() const {
    if (word) *word &= ~bit;
  }
};

}  // namespace Vexo::Dedoduva::Ecs
