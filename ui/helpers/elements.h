#pragma once

#include <cmath>

#include "platform/canvas/text.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

// Small helpers for the elements and labels of a canvas.

// These return where an element lies, in fractions of the screen from its lower left corner.
Platform::Vec2 ToViewPortPos(const Platform::Object& element);
Platform::Rect ToViewPortRect(const Platform::Object& element);

// Shows the infinity sign on the label, in the colour of its letters.
void SetInfinity(Platform::Text& label);
// Returns the colour of the label's letters in the form "#FFF3DA".
std::string GetHexColor(const Platform::Text& label);

// Shakes the target around `homePosition`, and leaves it there.
Platform::Tween DoJiggle(Platform::TweenTarget target, Platform::Vec3 homePosition, float duration,
                         float intensity, int steps);

// Moves a value a little towards `current` in each frame, equally fast at any frame rate. `smoothness` is the
// fraction of the old value that is left after a sixtieth of a second.
template <class T>
T FIR(const T& previous, const T& current, float smoothness, float deltaTime) {
  return Platform::LerpUnclamped(current, previous, std::pow(smoothness, deltaTime * 60));
}

}  // namespace Vexo::Pimlo
