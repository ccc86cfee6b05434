#pragma once

#include "engine/ecs/system_list.h"

namespace Vexo::Dedoduva {

// A DedoduvaFeature is a list of systems that can also tell them when play begins.

// A system with this interface is started when play begins, after the level's intro.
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
