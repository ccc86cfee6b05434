#include "engine/frame/feature.h"

namespace Vexo::Dedoduva {

DedoduvaFeature& DedoduvaFeature::Add(std::unique_ptr<Ecs::ISystem> system) {
  if (auto* starts = dynamic_cast<IStartSystem*>(system.get())) startSystems.push_back(starts);
  SystemList::Add(std::move(system));
  return *this;
}

void DedoduvaFeature::Start() {
  for (IStartSystem* system : startSystems) system->Start();
}

}  // namespace Vexo::Dedoduva
