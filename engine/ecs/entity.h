#pragma once

#include <cstddef>
#include <utility>

#include "engine/ecs/mask.h"

namespace Vexo::Dedoduva::Ecs {

class BaseContext;

// One thing of the puzzle: a square, a token, a goal, a counter. What it is follows from its components.
// A destroyed entity has no components and stays safe to look at until its context is reset.
//
// The functions that take a component's index are called through the named accessors of the typed entities.
class Entity {
 public:
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

  bool IsAlive() const { return block != nullptr; }
  // Grows by one with each entity of a context and starts again at 0 when the context is reset.
  int CreationIndex() const { return creationIndex; }
  void Destroy();

  bool Has(int component) const { return components.Has(component); }
  const Mask& Components() const { return components; }

  // A reference to a component's value holds until that component is next added, replaced or removed.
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
  // For components without a value. Setting what is already so wakes nobody.
  void Set(int flag, bool present) {
    if (Has(flag) == present) return;
    present ? static_cast<void>(Attach(flag)) : Remove(flag);
  }
  // Counts as a replace by the same value: wakes those who watch the component after it was written in place.
  void Touch(int component);

 protected:
  Entity() = default;

 private:
  friend class BaseContext;
  friend class BaseCollector;
  friend class Members;

  // The values of 64 entities: an array of 64 for each kind of component that one of them has had so far.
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
  Mask collectors;  // those that hold this entity
  Block* block = nullptr;
  int place = 0;  // among the living; given to another entity later
  int creationIndex = 0;
};

}  // namespace Vexo::Dedoduva::Ecs
