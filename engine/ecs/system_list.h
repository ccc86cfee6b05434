#pragma once

#include <memory>
#include <vector>

#include "engine/ecs/system.h"

namespace Vexo::Dedoduva::Ecs {

// Runs systems in the order in which they were added. Sleeping systems are skipped at no cost.
class SystemList {
 public:
  SystemList() = default;
  SystemList(const SystemList&) = delete;
  virtual ~SystemList() = default;

  virtual SystemList& Add(std::unique_ptr<ISystem> system);

  void Initialize();
  void Execute();
  void TearDown();
  void DeactivateReactiveSystems();

 private:
  static constexpr int Words = 2;

  std::vector<std::unique_ptr<ISystem>> systems;
  std::vector<IInitializeSystem*> initialize;
  std::vector<IExecuteSystem*> execute;
  std::vector<ITearDownSystem*> tearDown;
  std::uint64_t awake[Words] = {};  // a bit for each member of `execute`
};

}  // namespace Vexo::Dedoduva::Ecs
