#pragma once

#include <string>
#include <vector>

#include "app/life/life_cycle_service.h"

namespace Vexo::Pimlo {

class MapStateService;

// Lets the arrow keys leaf through the stages of the current location's levels, until it is destroyed.
class StageDebugTool final : public IUpdateHandler {
 public:
  void Inject(Injector& i);
  void Init();

  Event<const std::string&> stageChosen;

 private:
  void OnUpdate(float deltaTime) override;

  LifeCycleService* lifeCycleService = nullptr;
  MapStateService* mapStateService = nullptr;
  Phone* phone = nullptr;

  std::vector<std::string> stages;
  std::size_t index = 0;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
