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

// In place, so that nothing stays where it was.
template <class List>
void Derange(List& list, SeededRandom& random) {
  const int count = static_cast<int>(list.size());
  for (int i = 0; i + 1 < count; ++i) std::swap(list[i], list[random.Next(i + 1, count)]);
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

// For lists that are sets in the order of arrival.
template <class Value>
void AddOnce(std::vector<Value>& list, const Value& value) {
  if (!Includes(list, value)) list.push_back(value);
}

}  // namespace Vexo::Dedoduva
