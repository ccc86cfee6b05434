#pragma once

#include <initializer_list>
#include <vector>

#include "engine/ecs/entity.h"
#include "engine/ecs/matcher.h"
#include "engine/ecs/wake.h"

namespace Vexo::Dedoduva::Ecs {

// What wakes a collector. An entity that comes to fit the matcher was added, one that ceases to fit was
// removed; when a component of one that fits is replaced, it was removed and added.
struct Trigger {
  Matcher matcher;
  bool onAdded, onRemoved;
};
constexpr Trigger Added(const Matcher& matcher) { return {matcher, true, false}; }
constexpr Trigger Removed(const Matcher& matcher) { return {matcher, false, true}; }
constexpr Trigger AddedOrRemoved(const Matcher& matcher) { return {matcher, true, true}; }

// Entities to which something happened: each once, in the order of the first event. Destroyed ones stay in it
// until it is cleared. Works from its construction on.
class BaseCollector {
 public:
  BaseCollector(BaseContext& context, std::initializer_list<Trigger> triggers);
  BaseCollector(const BaseCollector&) = delete;
  ~BaseCollector();

  bool Empty() const { return entities.empty(); }
  const std::vector<Entity*>& Entities() const { return entities; }
  void Clear();
  // Forgets what was collected and collects nothing more.
  void Deactivate();
  // Keeps `bit` set while something is collected.
  void Wake(WakeBit bit);

 private:
  friend class BaseContext;
  void Take(Entity* entity);

  BaseContext* context;
  int number;  // of its bit in every entity that it holds
  std::vector<Entity*> entities;
  WakeBit sleeper;
};

}  // namespace Vexo::Dedoduva::Ecs
