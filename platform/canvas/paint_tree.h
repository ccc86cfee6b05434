#pragma once

#include "platform/draw/paint.h"

namespace Vexo {

class Object;

// Paints the graphics of an element and of everything below it, in the order of the tree. The brush's plane
// converts from the world to the screen, and its colour tints all graphics. `restingScale` is in pixels per
// unit.
void PaintTree(const Object& element, Brush brush, float restingScale);

}  // namespace Vexo
