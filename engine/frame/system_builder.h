#pragma once

#include "engine/frame/engine_setup.h"
#include "engine/frame/feature.h"

namespace Vexo::Dedoduva {

// Creates the systems of an attempt in the order of system_order.h, and holds them in four lists.
struct DedoduvaSystemBuilder {
  void Build(const EngineParts& parts);

  DedoduvaFeature logic, reactiveRendering, rendering, sound;
};

}  // namespace Vexo::Dedoduva
