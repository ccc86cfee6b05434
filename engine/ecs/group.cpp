#include "engine/ecs/group.h"

#include <algorithm>

#include "platform/base/error.h"

namespace Vexo::Dedoduva::Ecs {

bool Members::Contains(const Entity* entity) const {
  if (!entity->IsAlive() || entity->place >= static_cast<int>(positions.size())) return false;
  const std::size_t position = positions[entity->place];
  return position < order.size() && order[position] == entity;
}

Entity* Members::First() const {
  if (count == 0) return nullptr;
  return *std::find_if(order.begin(), order.end(), [](const Entity* entity) { return entity != nullptr; });
}

void Members::Join(Entity* entity) {
  if (order.size() >= 32 && order.size() >= 2 * static_cast<std::size_t>(count)) {
    std::erase(order, nullptr);
    for (std::size_t i = 0; i < order.size(); ++i) positions[order[i]->place] = static_cast<int>(i);
  }
  if (entity->place >= static_cast<int>(positions.size())) positions.resize(entity->place + 64);
  positions[entity->place] = static_cast<int>(order.size());
  order.push_back(entity);
  ++count;
}

void Members::Leave(Entity* entity) {
  order[positions[entity->place]] = nullptr;
  if (--count == 0) order.clear();
}

void Members::Clear() {
  order.clear();
  count = 0;
}

void Members::AppendTo(std::vector<Entity*>& list) const {
  for (Entity* entity : order)
    if (entity) list.push_back(entity);
}

void BaseGroup::Wake(WakeBit bit) {
  sleepers.push_back(bit);
  if (!Empty()) bit.Set();
}

void BaseGroup::Join(Entity* entity) {
  members.Join(entity);
  if (Count() == 1)
    for (const WakeBit& sleeper : sleepers) sleeper.Set();
}

void BaseGroup::Leave(Entity* entity) {
  members.Leave(entity);
  if (Empty())
    for (const WakeBit& sleeper : sleepers) sleeper.Clear();
}

void BaseGroup::Clear() {
  members.Clear();
  for (const WakeBit& sleeper : sleepers) sleeper.Clear();
}

Entity* BaseGroup::Single() const {
  if (Count() > 1)
    throw Error("A single entity was asked for, but " + std::to_string(Count()) + " are there");
  return members.First();
}

}  // namespace Vexo::Dedoduva::Ecs
