#pragma once

#include "engine/ecs/system_list.h"

namespace Vexo::Dedoduva {

// A system that begins together with play, after the level's intro.
class IStartSystem : public virtual Ecs::ISystem {
 public:
  virtual void Start() = 0;
};

class DedoduvaFeature : public Ecs::SystemList {
 public:
  DedoduvaFeature& Add(std::unique_ptr<Ecs::ISystem> system) override;
  void Start();

 private:
  std::vector<IStartSystem*> startSystems;
};

}  // namespace Vexo::Dedoduva
