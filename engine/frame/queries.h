#pragma once

#include <algorithm>
#include <vector>

#include "engine/ecs/group.h"

// Questions about the members of a group. Lists belong to the caller, who keeps them from tick to tick.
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

template <class E, class Number>
int Sum(const Ecs::Group<E>& group, Number number) {
  int sum = 0;
  for (E* entity : group) sum += number(entity);
  return sum;
}

template <class E, class Test>
int Count(const Ecs::Group<E>& group, Test test) {
  return Sum(group, [&](E* entity) { return test(entity) ? 1 : 0; });
}

template <class E, class Test>
void Where(const Ecs::Group<E>& group, Test test, std::vector<E*>& results) {
  results.clear();
  for (E* entity : group)
    if (test(entity)) results.push_back(entity);
}

// By an ascending key. Entities with the same key keep the order of the group.
template <class E, class Key>
void OrderBy(const Ecs::Group<E>& group, Key key, std::vector<E*>& results) {
  Where(
      group, [](E*) { return true; }, results);
  std::stable_sort(results.begin(), results.end(), [&](E* a, E* b) { return key(a) < key(b); });
}

template <class E, class Key>
void OrderByDescending(const Ecs::Group<E>& group, Key key, std::vector<E*>& results) {
  Where(
      group, [](E*) { return true; }, results);
  std::stable_sort(results.begin(), results.end(), [&](E* a, E* b) { return key(b) < key(a); });
}

}  // namespace Vexo::Dedoduva
