#include "engine/frame/systems.h"

#include "platform/base/error.h"

namespace Vexo::Dedoduva {

// One function of each file that has systems.
void ListBinding(SystemCatalog& systems);
void ListBombBlaster(SystemCatalog& systems);
void ListBoosters(SystemCatalog& systems);
void ListBusyFlag(SystemCatalog& systems);
void ListCleanUp(SystemCatalog& systems);
void ListColorBlaster(SystemCatalog& systems);
void ListDamage(SystemCatalog& systems);
void ListGoals(SystemCatalog& systems);
void ListGravity(SystemCatalog& systems);
void ListHints(SystemCatalog& systems);
void ListInput(SystemCatalog& systems);
void ListLineBlaster(SystemCatalog& systems);
void ListMatching(SystemCatalog& systems);
void ListMessages(SystemCatalog& systems);
void ListNewBlasters(SystemCatalog& systems);
void ListOutcome(SystemCatalog& systems);
void ListPostPuzzlePhase(SystemCatalog& systems);
void ListPowerUps(SystemCatalog& systems);
void ListSelection(SystemCatalog& systems);
void ListSetup(SystemCatalog& systems);
void ListShockWave(SystemCatalog& systems);
void ListShowing(SystemCatalog& systems);
void ListShuffle(SystemCatalog& systems);
void ListSmartBlaster(SystemCatalog& systems);
void ListSound(SystemCatalog& systems);
void ListSwap(SystemCatalog& systems);
void ListTimerSystem(SystemCatalog& systems);

const SystemCatalog& AllSystems() {
  static const SystemCatalog all = [] {
    SystemCatalog systems;
    ListBinding(systems);
    ListBombBlaster(systems);
    ListBoosters(systems);
    ListBusyFlag(systems);
    ListCleanUp(systems);
    ListColorBlaster(systems);
    ListDamage(systems);
    ListGoals(systems);
    ListGravity(systems);
    ListHints(systems);
    ListInput(systems);
    ListLineBlaster(systems);
    ListMatching(systems);
    ListMessages(systems);
    ListNewBlasters(systems);
    ListOutcome(systems);
    ListPostPuzzlePhase(systems);
    ListPowerUps(systems);
    ListSelection(systems);
    ListSetup(systems);
    ListShockWave(systems);
    ListShowing(systems);
    ListShuffle(systems);
    ListSmartBlaster(systems);
    ListSound(systems);
    ListSwap(systems);
    ListTimerSystem(systems);
    return systems;
  }();
  return all;
}

void SystemCatalog::Add(const std::string& name, MakeSystem make) {
  if (!systems.emplace(name, std::move(make)).second) throw Platform::Error("Two systems are called " + name);
}

const MakeSystem& SystemCatalog::Get(std::string_view name) const {
  const auto found = systems.find(name);
  if (found == systems.end())
    throw Platform::Error("No system is called " + std::string(name) +
                          ", or its file's List function isn't called");
  return found->second;
}

std::vector<std::string> SystemCatalog::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, make] : systems) names.push_back(name);
  return names;
}

}  // namespace Vexo::Dedoduva
