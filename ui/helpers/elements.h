#pragma once

#include <cmath>

#include "platform/canvas/text.h"
#include "platform/motion/moves.h"

namespace Vexo::Pimlo {

// Where an element lies, as shares of the screen from its lower left corner.
Platform::Vec2 ToViewPortPos(const Platform::Object& element);
Platform::Rect ToViewPortRect(const Platform::Object& element);

// The sign for "as many as you like", in the colour of the label's letters.
void SetInfinity(Platform::Text& label);
// That colour, as "#FFF3DA".
std::string GetHexColor(const Platform::Text& label);

// Trembles around a place, and comes to rest there.
Platform::Tween DoJiggle(Platform::TweenTarget target, Platform::Vec3 homePosition, float duration,
                         float intensity, int steps);

// Follows a value, a little every frame and equally fast at any frame rate: `smoothness` is the share of the
// old value that is left after a sixtieth of a second.
template <class T>
T FIR(const T& previous, const T& current, float smoothness, float deltaTime) {
  return Platform::LerpUnclamped(current, previous, std::pow(smoothness, deltaTime * 60));
}

}  // namespace Vexo::Pimlo
