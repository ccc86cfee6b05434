#pragma once

#include <algorithm>

#include "platform/base/error.h"

namespace Vexo::Pimlo {

// Small helpers for standard lists.

// Adds the element unless the list has it already. Returns true when it was added.
template <class List>
bool TryAddSingle(List& list, const typename List::value_type& element) {
  if (std::find(list.begin(), list.end(), element) != list.end()) return false;
  list.push_back(element);
  return true;
}

// Takes the element at one index out and puts it in again at the other.
template <class List>
void Move(List& list, int oldIndex, int newIndex) {
  if (std::min(oldIndex, newIndex) < 0 || std::max(oldIndex, newIndex) >= std::ssize(list))
    throw OutOfRange("index");
  auto element = std::move(*(list.begin() + oldIndex));
  list.erase(list.begin() + oldIndex);
  list.insert(list.begin() + newIndex, std::move(element));
}

// Takes a standard map of lists, and removes the first such value from the key's list. Returns whether it was
// found.
template <class Map>
bool RemoveFromList(Map& lists, const typename Map::key_type& key,
                    const typename Map::mapped_type::value_type& value) {
  const auto entry = lists.find(key);
  if (entry == lists.end()) return false;
  const auto found = std::ranges::find(entry->second, value);
  if (found == entry->second.end()) return false;
  entry->second.erase(found);
  return true;
}

}  // namespace Vexo::Pimlo
