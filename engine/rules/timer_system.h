#pragma once

#include "engine/frame/systems.h"

namespace Vexo::Dedoduva {

// CountDown creates the system that runs one kind of timer.

// Is called when a timer has run out and been removed. It may add the timer again, which is then first
// counted down in the next tick.
using TimerEnd = void (*)(DedoduvaContext& context, DedoduvaEntity* entity);

// Makes the system that counts one kind of timer down on all entities that have it. Its row in the order has
// the name of the timer:
//
//   const MakeSystem Systems::makeResolveTimer = CountDown(DedoduvaMatcher::ResolveTimer, Resolve);
MakeSystem CountDown(DedoduvaMatcher::Component timer, TimerEnd end = nullptr);

}  // namespace Vexo::Dedoduva
