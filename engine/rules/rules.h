#pragma once

#include "engine/entities/contexts.h"

// Rules that call each other across files.
namespace Vexo::Dedoduva {

// Entities that are still at something. The board rests when there are none.
extern const Ecs::Matcher busy;

// Fires a blaster that was destroyed. `destruction` is how: a line blaster fires across the rocket that hit
// it. `withBoards` tells whether the token was spreading boards.
void TriggerBlaster(DedoduvaEntity* token, BlasterType type, DedoduvaContext& context, bool withBoards,
                    DestructionType destruction);

}  // namespace Vexo::Dedoduva
