#pragma once

#include <cmath>

#include "platform/canvas/text.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

// Small helpers for the elements and labels of a canvas.

// These return where an element lies, in fractions of the screen from its lower left corner.
Vec2 ToViewPortPos(const Object& element);
Rect ToViewPortRect(const Object& element);

// Shows the infinity sign on the label, in the colour of its letters.
void SetInfinity(Text& label);
// Returns the colour of the label's letters in the form "#FFF3DA".
std::string GetHexColor(const Text& label);

// Shakes the target around `homePosition`, and leaves it there.
Tween DoJiggle(TweenTarget target, Vec3 homePosition, float duration, float intensity, int steps);

// Moves a value a little towards `current` in each frame, equally fast at any frame rate. `smoothness` is the
// fraction of the old value that is left after a sixtieth of a second.
template <class T>
T FIR(const T& previous, const T& current, float smoothness, float deltaTime) {
  return LerpUnclamped(current, previous, std::pow(smoothness, deltaTime * 60));
}

}  // namespace Vexo::Pimlo
