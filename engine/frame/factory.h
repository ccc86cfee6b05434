#pragma once

#include "engine/entities/contexts.h"

// Where squares and the things on them are born, with what all of their kind have in common.
namespace Vexo::Dedoduva {

DedoduvaEntity* CreateSquare(DedoduvaContext& context, int x, int y);
// A square object of no kind yet.
DedoduvaEntity* CreateBaseSquareObject(DedoduvaContext& context);
// A token that can be swapped, matched and blasted. Colour, goal and view are the caller's.
DedoduvaEntity* CreateBaseToken(DedoduvaContext& context);
// An invisible token that only carries obstacle layers.
DedoduvaEntity* CreateDummyToken(DedoduvaContext& context);

}  // namespace Vexo::Dedoduva
