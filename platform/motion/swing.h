#pragma once

#include "platform/motion/tween.h"

namespace Vexo::Platform {

// Movements that end exactly where they began. `set` is told the distance from the place of rest.

// Out and back, then `vibrato` smaller swings, every second one to the other side. How far to the other side
// is a matter of `elasticity`, 0 to 1.
Tween Punch(Vec3 amount, float duration, int vibrato, float elasticity, std::function<void(Vec3 offset)> set);

struct ShakeStyle {
  float vibrato = 10;     // swings in a second
  float randomness = 90;  // degrees by which a swing may miss the straight way back
  bool fading = true;
};

// Trembles by up to `strength` on each axis.
Tween Shake(Vec3 strength, float duration, ShakeStyle style, std::function<void(Vec3 offset)> set);

}  // namespace Vexo::Platform
