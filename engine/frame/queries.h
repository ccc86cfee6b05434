#pragma once

#include <vector>

#include "engine/ecs/group.h"

// These functions search the members of a group. `Where` fills a list of the caller's, which can be reused
// from tick to tick.
namespace Vexo::Dedoduva {

template <class E, class Test>
bool Any(const Ecs::Group<E>& group, Test test) {
  for (E* entity : group)
    if (test(entity)) return true;
  return false;
}

template <class E, class Test>
bool All(const Ecs::Group<E>& group, Test test) {
  return !Any(group, [&](E* entity) { return !test(entity); });
}

template <class E, class Test>
E* FirstOrNull(const Ecs::Group<E>& group, Test test) {
  for (E* entity : group)
    if (test(entity)) return entity;
  return nullptr;
}

template <class E, class Test>
void Where(const Ecs::Group<E>& group, Test test, std::vector<E*>& results) {
  results.clear();
  for (E* entity : group)
    if (test(entity)) results.push_back(entity);
}

}  // namespace Vexo::Dedoduva
