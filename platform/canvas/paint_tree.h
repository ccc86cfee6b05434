#pragma once

#include "platform/draw/paint.h"

namespace Vexo::Platform {

class Object;

// Paints the graphics of an element and of all below it, in the order of the tree. The brush's plane leads
// from the world to the screen, and its colour tints them all. `restingScale` is in pixels for a unit.
void PaintTree(const Object& element, Brush brush, float restingScale);

}  // namespace Vexo::Platform
