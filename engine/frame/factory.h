#pragma once

#include "engine/entities/contexts.h"

// These functions create squares and tokens with the components that all of their kind have.
namespace Vexo::Dedoduva {

DedoduvaEntity* CreateSquare(DedoduvaContext& context, int x, int y);
// Creates a square object that has no kind yet.
DedoduvaEntity* CreateBaseSquareObject(DedoduvaContext& context);
// Creates a token that can be swapped, matched and blasted. The caller adds its colour, goal and view.
DedoduvaEntity* CreateBaseToken(DedoduvaContext& context);
// Creates an invisible token that only carries obstacle layers.
DedoduvaEntity* CreateDummyToken(DedoduvaContext& context);

}  // namespace Vexo::Dedoduva
