#pragma once

#include "engine/entities/contexts.h"

// This header declares the few things that one rule's file needs from another.
namespace Vexo::Dedoduva {

// Matches the entities that are still doing something. The board rests when there are none.
extern const Ecs::Matcher busy;

// Fires a blaster that was destroyed. `destruction` tells what destroyed it, because a line blaster fires
// across the rocket that hit it. `withBoards` tells whether the token was spreading boards.
void TriggerBlaster(DedoduvaEntity* token, BlasterType type, DedoduvaContext& context, bool withBoards,
                    DestructionType destruction);

}  // namespace Vexo::Dedoduva
