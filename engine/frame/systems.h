#pragma once

#include "engine/frame/engine_setup.h"
#include "engine/frame/system_order.h"

namespace Vexo::Dedoduva {

// Systems holds the function that creates each system. There is one member for each row of system_order.h,
// and the file of the rule defines it:
//
//   const MakeSystem Systems::makeGoalSystem = Make<GoalSystem>;
//
// A system without a row, or with two, doesn't compile. A row without a system doesn't link.
struct Systems {
#define DECLARE(Name) static const MakeSystem make##Name;
  DEDODUVA_LOGIC_SYSTEMS(DECLARE)
  DEDODUVA_REACTIVE_RENDER_SYSTEMS(DECLARE, DECLARE)
  DEDODUVA_RENDER_SYSTEMS(DECLARE, DECLARE)
  DEDODUVA_SOUND_SYSTEMS(DECLARE)
#undef DECLARE
};

// A system is created with the engine's parts and keeps of them what it needs:
//
//   explicit GoalSystem(const EngineParts& engine)
//       : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Resolved)}), ui(engine.ui) {}
template <class System>
std::unique_ptr<Ecs::ISystem> Make(const EngineParts& engine) {
  return std::make_unique<System>(engine);
}

}  // namespace Vexo::Dedoduva
