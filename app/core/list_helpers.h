#pragma once

#include <algorithm>

namespace Vexo::Pimlo {

// Adds the element unless the list has it already. True when it was added.
template <class List>
bool TryAddSingle(List& list, const typename List::value_type& element) {
  if (std::find(list.begin(), list.end(), element) != list.end()) return false;
  list.push_back(element);
  return true;
}

}  // namespace Vexo::Pimlo
