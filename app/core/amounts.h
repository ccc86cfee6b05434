#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <type_traits>

#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// Helpers for counting things, such as the player's currencies and items, without overflow.

// Adds two numbers and clamps the sum to the range of `int`, so that a large amount never becomes negative.
constexpr int SaturatingAdd(std::int64_t a, std::int64_t b) {
  using Limits = std::numeric_limits<int>;
  return static_cast<int>(std::clamp<std::int64_t>(a + b, Limits::min(), Limits::max()));
}

// Holds a count for each key. A key without an entry counts as 0.
template <class Key>
using Amounts = OrderedMap<Key, int>;

template <class Key>
int GetAmount(const Amounts<Key>& amounts, const std::type_identity_t<Key>& key) {
  const int* amount = amounts.Find(key);
  return amount ? *amount : 0;
}

template <class Key>
void Increment(Amounts<Key>& amounts, const std::type_identity_t<Key>& key, int amount = 1) {
  int& count = amounts[key];
  count = SaturatingAdd(count, amount);
}

template <class Key>
void AddRange(Amounts<Key>& amounts, const Amounts<Key>& other) {
  for (const auto& [key, amount] : other) Increment(amounts, key, amount);
}

}  // namespace Vexo::Pimlo
