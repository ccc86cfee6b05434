#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/frame/random.h"

// The order and number of draws is part of what a recording relies on.
namespace Vexo::Dedoduva {

// In place, with one draw less than there are elements.
template <class List>
void Shuffle(List& list, SeededRandom& random) {
  const int count = static_cast<int>(list.size());
  for (int i = 0; i + 1 < count; ++i) std::swap(list[i], list[random.Next(i, count)]);
}

// Any element; the default value, without a draw, when there is none.
template <class List>
auto Pick(const List& list, SeededRandom& random) {
  using Element = typename List::value_type;
  return list.empty() ? Element() : list[random.Next(static_cast<int>(list.size()))];
}

// The element at an index, or the nearest one.
template <class List>
auto Clamp(const List& list, int index) {
  using Element = typename List::value_type;
  return list.empty() ? Element() : list[std::clamp(index, 0, static_cast<int>(list.size()) - 1)];
}

template <class List, class Value>
bool Includes(const List& list, const Value& value) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

}  // namespace Vexo::Dedoduva
