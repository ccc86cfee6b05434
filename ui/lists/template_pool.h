#pragma once

#include <map>
#include <typeindex>
#include <vector>

#include "platform/scene/component.h"

namespace Vexo::Pimlo {

// Copies of authored objects that are used again instead of being made anew. A kind is known by the type of a
// component on it. All of them live below one object.
class TemplatePool {
 public:
  explicit TemplatePool(Platform::Object& poolRoot) : poolRoot(&poolRoot) {}

  // What is already there of this kind is taken in, and hidden; that may include the template itself. Then
  // copies are made until there are `preheat`.
  template <std::derived_from<Platform::Component> T>
  void Register(const T& original, int preheat) {
    std::vector<Platform::Object*> existing;
    for (T* instance : poolRoot->AllBelow<T>()) existing.push_back(&instance->Owner());
    Register(typeid(T), original.Owner(), existing, preheat);
  }
  template <class T>
  bool ContainsTemplate() const {
    return pools.contains(typeid(T));
  }

  // The one that was given back last, still hidden, or a new copy.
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
    Platform::Handle<Platform::Object> original;
    std::vector<Platform::Handle<Platform::Object>> free;
  };

  void Register(std::type_index type, Platform::Object& original,
                const std::vector<Platform::Object*>& existing, int preheat);
  Platform::Object& Spawn(std::type_index type);
  void Despawn(std::type_index type, Platform::Object& instance);
  Pool& Find(std::type_index type);

  Platform::Handle<Platform::Object> poolRoot;
  std::map<std::type_index, Pool> pools;
};

// Copies of one authored object that go all at once. The object itself is never seen.
class DynamicTemplateContainer final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  template <class T>
  T& Spawn() {
    Platform::Object& instance = SpawnObject();
    if (T* component = instance.Get<T>()) return *component;
    throw Platform::Error(instance.Path() + " has no " + Platform::TypeName<T>());
  }
  void Clear();

 private:
  void Created() override;
  Platform::Object& SpawnObject();

  Platform::Handle<Platform::Object> spawnTarget, templateObject;
  std::vector<Platform::Handle<Platform::Object>> instances;
};

}  // namespace Vexo::Pimlo
