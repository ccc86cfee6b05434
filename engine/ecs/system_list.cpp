#include "engine/ecs/system_list.h"

#include <bit>

#include "platform/base/error.h"

namespace Vexo::Dedoduva::Ecs {

SystemList& SystemList::Add(std::unique_ptr<ISystem> system) {
  if (auto* initializes = dynamic_cast<IInitializeSystem*>(system.get())) initialize.push_back(initializes);
  if (auto* tearsDown = dynamic_cast<ITearDownSystem*>(system.get())) tearDown.push_back(tearsDown);
  if (auto* executes = dynamic_cast<IExecuteSystem*>(system.get())) {
    const std::size_t number = execute.size();
    if (number == 64 * Words) throw Error("The system list is full");
    const WakeBit bit{&awake[number / 64], std::uint64_t{1} << number % 64};
    execute.push_back(executes);
    if (!executes->Sleeps(bit)) bit.Set();
  }
  systems.push_back(std::move(system));
  return *this;
}

void SystemList::Initialize() {
  for (IInitializeSystem* system : initialize) system->Initialize();
}

void SystemList::Execute() {
  for (int word = 0; word < Words; ++word) {
    // A system can wake one behind it for this pass, and one before it (or itself) for the next.
    std::uint64_t ahead = ~std::uint64_t{0};
    while (const std::uint64_t next = awake[word] & ahead) {
      const int bit = std::countr_zero(next);
      ahead = ~std::uint64_t{1} << bit;
      execute[word * 64 + bit]->Execute();
    }
  }
}

void SystemList::TearDown() {
  for (ITearDownSystem* system : tearDown) system->TearDown();
}

void SystemList::DeactivateReactiveSystems() {
  for (IExecuteSystem* system : execute)
    if (auto* reactive = dynamic_cast<IReactiveSystem*>(system)) reactive->Deactivate();
}

}  // namespace Vexo::Dedoduva::Ecs
