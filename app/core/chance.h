#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <utility>

#include "app/core/random_generator.h"
#include "platform/base/random.h"
#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// These functions choose and shuffle at random. Without a generator they use CosmeticRandom, which is only
// for looks. Pass the game's generator when the result matters to the player; each draw takes one number from
// it.

// For an empty list it returns nothing and draws no number.
template <class List>
auto PickRandom(const List& list, IRandomGenerator* generator = nullptr) {
  using Element = std::optional<std::decay_t<decltype(*list.begin())>>;
  const int count = static_cast<int>(list.size());
  if (count == 0) return Element();
  return Element(*(list.begin() + (generator ? generator->Range(0, count) : CosmeticRandom().Next(count))));
}

template <class List>
void Shuffle(List& list, IRandomGenerator* generator = nullptr) {
  const int count = static_cast<int>(list.size());
  for (int i = 0; i + 1 < count; i++) {
    const int other = generator ? generator->Range(i, count) : CosmeticRandom().Next(i, count);
    std::swap(*(list.begin() + i), *(list.begin() + other));
  }
}

// Shuffles the list so that no element keeps its place.
template <class List>
void Derange(List& list) {
  const int count = static_cast<int>(list.size());
  for (int i = 0; i + 1 < count; i++)
    std::swap(*(list.begin() + i), *(list.begin() + CosmeticRandom().Next(i + 1, count)));
}

// Removes a random element from the list and returns it. Returns nothing when the list is empty.
template <class List>
std::optional<typename List::value_type> Pluck(List& list) {
  if (list.empty()) return std::nullopt;
  const auto chosen = list.begin() + CosmeticRandom().Next(static_cast<int>(list.size()));
  std::optional<typename List::value_type> element(std::move(*chosen));
  list.erase(chosen);
  return element;
}

// Picks a key by its weight, among those that `accepts` allows. It always draws one number. If all weights
// are 0 it returns the last key, and if no key is allowed it returns nothing.
template <class Key>
std::optional<Key> PickWeightedRandom(const OrderedMap<Key, int>& weights, IRandomGenerator& generator,
                                      const std::function<bool(const Key&)>& accepts = {}) {
  int total = 0;
  for (const auto& [key, weight] : weights)
    if (!accepts || accepts(key)) total += weight;
  const int drawn = generator.NextInt(total);
  std::optional<Key> last;
  int sum = 0;
  for (const auto& [key, weight] : weights) {
    if (accepts && !accepts(key)) continue;
    last = key;
    sum += weight;
    if (sum > drawn) break;
  }
  return last;
}

}  // namespace Vexo::Pimlo
