#pragma once

#include <cstddef>
#include <utility>

#include "engine/ecs/mask.h"

namespace Vexo::Dedoduva::Ecs {

class BaseContext;

// An Entity is one thing in the puzzle, such as a square, a token, a goal or a counter. Its components say
// what it is. A destroyed entity has no components, and can safely be read until its context is reset.
//
// The functions that take a component's index are called through the named accessors of the typed entities.
class Entity {
 public:
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

  bool IsAlive() const { return block != nullptr; }
  // Entities are numbered in the order of their creation. The numbers start again at 0 when the context is
  // reset.
  int CreationIndex() const { return creationIndex; }
  void Destroy();

  bool Has(int component) const { return components.Has(component); }
  const Mask& Components() const { return components; }

  // The reference is valid until that component is next added, replaced or removed.
  template <class Component>
  Component& Get(int component) const {
    if (!Has(component)) FailAbsent(component);
    return At<Component>(component);
  }
  template <class Component>
  Component& Add(int component, Component value) {
    return *static_cast<Component*>(Attach(component)) = std::move(value);
  }
  template <class Component>
  Component& Replace(int component, Component value) {
    if (!Has(component)) return Add<Component>(component, std::move(value));
    At<Component>(component) = std::move(value);
    Touch(component);
    return At<Component>(component);
  }
  void Remove(int component);
  // Adds or removes a flag, which is a component without a value. If nothing changes, no system is woken.
  void Set(int flag, bool present) {
    if (Has(flag) == present) return;
    present ? static_cast<void>(Attach(flag)) : Remove(flag);
  }
  // Wakes the systems that watch the component, as if it had been replaced. Call it after writing in place.
  void Touch(int component);

 protected:
  Entity() = default;

 private:
  friend class BaseContext;
  friend class BaseCollector;
  friend class Members;

  // Stores the values of 64 entities. It has an array of 64 for each kind of component that one of them has
  // had.
  struct Block {
    BaseContext* context;
    void* values[Mask::Size] = {};
  };

  template <class Component>
  Component& At(int component) const {
    return static_cast<Component*>(block->values[component])[place & 63];
  }
  void* Attach(int component);
  [[noreturn]] void FailAbsent(int component) const;

  Mask components;
  Mask collectors;  // the collectors that hold this entity
  Block* block = nullptr;
  int place = 0;  // its slot in the storage, which is reused after its death
  int creationIndex = 0;
};

}  // namespace Vexo::Dedoduva::Ecs
