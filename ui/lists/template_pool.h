#pragma once

#include <map>
#include <typeindex>
#include <vector>

#include "platform/scene/component.h"

namespace Vexo::Pimlo {

// A pool of copies of authored objects, which are reused instead of being created again. Each kind is
// identified by the type of a component on it. All copies live below one object.
class TemplatePool {
 public:
  explicit TemplatePool(Object& poolRoot) : poolRoot(&poolRoot) {}

  // Objects of this kind that are already below the root are hidden and taken into the pool; that may include
  // the template itself. Then copies are made until there are `preheat` of them.
  template <std::derived_from<Component> T>
  void Register(const T& original, int preheat) {
    std::vector<Object*> existing;
    for (T* instance : poolRoot->AllBelow<T>()) existing.push_back(&instance->Owner());
    Register(typeid(T), original.Owner(), existing, preheat);
  }
  template <class T>
  bool ContainsTemplate() const {
    return pools.contains(typeid(T));
  }

  // Returns the instance that was given back last, still hidden, or else a new copy.
  template <class T>
  T& Spawn() {
    return *Spawn(typeid(T)).template Get<T>();
  }
  template <class T>
  void Despawn(T& instance) {
    Despawn(typeid(T), instance.Owner());
  }

 private:
  struct Pool {
    Handle<Object> original;
    std::vector<Handle<Object>> free;
  };

  void Register(std::type_index type, Object& original, const std::vector<Object*>& existing, int preheat);
  Object& Spawn(std::type_index type);
  void Despawn(std::type_index type, Object& instance);
  Pool& Find(std::type_index type);

  Handle<Object> poolRoot;
  std::map<std::type_index, Pool> pools;
};

// Makes copies of one authored object, and removes them all at once with Clear. The original is never shown.
class DynamicTemplateContainer final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  template <class T>
  T& Spawn() {
    Object& instance = SpawnObject();
    if (T* component = instance.Get<T>()) return *component;
    throw Error(instance.Path() + " has no " + TypeName<T>());
  }
  void Clear();

 private:
  void Created() override;
  Object& SpawnObject();

  Handle<Object> spawnTarget, templateObject;
  std::vector<Handle<Object>> instances;
};

}  // namespace Vexo::Pimlo
