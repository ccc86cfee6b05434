#include "engine/frame/systems.h"

#include "platform/base/error.h"

namespace Vexo::Dedoduva {

// One function of each file that has systems.
void ListBusyFlag(SystemCatalog& systems);
void ListSetup(SystemCatalog& systems);
void ListTimerSystem(SystemCatalog& systems);

const SystemCatalog& AllSystems() {
  static const SystemCatalog all = [] {
    SystemCatalog systems;
    ListBusyFlag(systems);
    ListSetup(systems);
    ListTimerSystem(systems);
    return systems;
  }();
  return all;
}

void SystemCatalog::Add(const std::string& name, MakeSystem make) {
  if (!systems.emplace(name, std::move(make)).second) throw Platform::Error("Two systems are called " + name);
}

const MakeSystem* SystemCatalog::Find(std::string_view name) const {
  const auto found = systems.find(name);
  return found == systems.end() ? nullptr : &found->second;
}

std::vector<std::string> SystemCatalog::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, make] : systems) names.push_back(name);
  return names;
}

}  // namespace Vexo::Dedoduva
