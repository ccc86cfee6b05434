#pragma once

#include "engine/frame/engine_setup.h"
#include "engine/frame/feature.h"

namespace Vexo::Dedoduva {

// Makes the systems of an attempt, as system_order.h lists them, and holds them in four features.
struct DedoduvaSystemBuilder {
  void Build(const EngineParts& parts);

  DedoduvaFeature logic, reactiveRendering, rendering, sound;
};

}  // namespace Vexo::Dedoduva
