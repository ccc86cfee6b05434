#include "engine/frame/systems.h"

#include "platform/base/error.h"

namespace Vexo::Dedoduva {

// One function of each file that has systems.
void ListBinding(SystemCatalog& systems);
void ListBusyFlag(SystemCatalog& systems);
void ListCleanUp(SystemCatalog& systems);
void ListInput(SystemCatalog& systems);
void ListMatching(SystemCatalog& systems);
void ListSelection(SystemCatalog& systems);
void ListSetup(SystemCatalog& systems);
void ListShowing(SystemCatalog& systems);
void ListSound(SystemCatalog& systems);
void ListTimerSystem(SystemCatalog& systems);
void ListBombBlaster(SystemCatalog& systems);
void ListColorBlaster(SystemCatalog& systems);
void ListLineBlaster(SystemCatalog& systems);
void ListNewBlasters(SystemCatalog& systems);
void ListShockWave(SystemCatalog& systems);
void ListSmartBlaster(SystemCatalog& systems);

const SystemCatalog& AllSystems() {
  static const SystemCatalog all = [] {
    SystemCatalog systems;
    ListBinding(systems);
    ListBusyFlag(systems);
    ListCleanUp(systems);
    ListInput(systems);
    ListMatching(systems);
    ListSelection(systems);
    ListSetup(systems);
    ListShowing(systems);
    ListSound(systems);
    ListTimerSystem(systems);
    ListBombBlaster(systems);
    ListColorBlaster(systems);
    ListLineBlaster(systems);
    ListNewBlasters(systems);
    ListShockWave(systems);
    ListSmartBlaster(systems);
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
