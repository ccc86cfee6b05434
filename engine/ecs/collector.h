#pragma once

#include <initializer_list>
#include <vector>

#include "engine/ecs/entity.h"
#include "engine/ecs/matcher.h"
#include "engine/ecs/wake.h"

namespace Vexo::Dedoduva::Ecs {

// A collector gathers the entities whose components have changed, so that a reactive system can handle them
// on its turn. Triggers say which changes it gathers.

// An entity counts as added when it starts to fit the matcher, and as removed when it stops. Replacing a
// component of an entity that fits counts as both.
struct Trigger {
  Matcher matcher;
  bool onAdded, onRemoved;
};
constexpr Trigger Added(const Matcher& matcher) { return {matcher, true, false}; }
constexpr Trigger Removed(const Matcher& matcher) { return {matcher, false, true}; }
constexpr Trigger AddedOrRemoved(const Matcher& matcher) { return {matcher, true, true}; }

// Holds each changed entity once, in the order of their first events. It collects from its construction on.
// Destroyed entities stay in it until it is cleared.
class BaseCollector {
 public:
  BaseCollector(BaseContext& context, std::initializer_list<Trigger> triggers);
  BaseCollector(const BaseCollector&) = delete;
  ~BaseCollector();

  bool Empty() const { return entities.empty(); }
  const std::vector<Entity*>& Entities() const { return entities; }
  void Clear();
  // Forgets what was collected and stops collecting.
  void Deactivate();
  // Keeps `bit` set while something is collected.
  void Wake(WakeBit bit);

 private:
  friend class BaseContext;
  void Take(Entity* entity);

  BaseContext* context;
  int number;  // the index of its bit in `Entity::collectors`
  std::vector<Entity*> entities;
  WakeBit sleeper;
};

}  // namespace Vexo::Dedoduva::Ecs
