#include "ui/lists/template_pool.h"

#include <algorithm>

#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

void TemplatePool::Register(std::type_index type, Object& original, const std::vector<Object*>& existing,
                            int preheat) {
  const auto [entry, isNew] = pools.try_emplace(type, Pool{&original, {}});
  if (!isNew) throw Error("The pool has a template of that type already: " + original.Path());
  std::vector<Handle<Object>>& free = entry->second.free;
  for (Object* instance : existing) free.push_back(instance);
  while (static_cast<int>(free.size()) < preheat) free.push_back(&Copy(original, poolRoot.Get()));
  for (const Handle<Object>& instance : free) instance->SetActive(false);
}

TemplatePool::Pool& TemplatePool::Find(std::type_index type) {
  const auto found = pools.find(type);
  if (found == pools.end()) throw NotFound("The pool below " + poolRoot->Path() + " has no such template");
  return found->second;
}

Object& TemplatePool::Spawn(std::type_index type) {
  Pool& pool = Find(type);
  if (pool.free.empty()) return Copy(*pool.original, poolRoot.Get());
  Object& instance = *pool.free.back();
  pool.free.pop_back();
  instance.SetLastSibling();
  return instance;
}

void TemplatePool::Despawn(std::type_index type, Object& instance) {
  std::vector<Handle<Object>>& free = Find(type).free;
  instance.SetActive(false);
  const Handle<Object> returned = &instance;
  if (std::find(free.begin(), free.end(), returned) == free.end()) free.push_back(returned);
}

void DynamicTemplateContainer::Fields(FieldVisitor& f) { f.Each(NAMED(spawnTarget, templateObject)); }

void DynamicTemplateContainer::Created() { templateObject->SetActive(false); }

Object& DynamicTemplateContainer::SpawnObject() {
  Object& instance = Copy(*templateObject, spawnTarget.Get());
  instances.push_back(&instance);
  instance.SetActive(true);
  return instance;
}

void DynamicTemplateContainer::Clear() {
  for (const Handle<Object>& instance : instances)
    if (instance) Destroy(*instance);
  instances.clear();
}

}  // namespace Vexo::Pimlo
