#pragma once

#include "engine/frame/systems.h"

namespace Vexo::Dedoduva {

// What follows the end of a timer, which is removed by then. The action may put it back; that one is first
// counted in the next tick.
using TimerEnd = void (*)(DedoduvaContext& context, DedoduvaEntity* entity);

// Makes the system that counts one kind of timer down on all entities that have it. Its row in the order has
// the name of the timer:
//
//   const MakeSystem Systems::makeResolveTimer = CountDown(DedoduvaMatcher::ResolveTimer, Resolve);
MakeSystem CountDown(DedoduvaMatcher::Component timer, TimerEnd end = nullptr);

}  // namespace Vexo::Dedoduva
