#pragma once

#include "platform/motion/tween.h"

namespace Vexo {

// Punch and Shake are tweens that end exactly where they began. They call `set` with the offset from the
// resting position.

// Swings out and back, and then makes `vibrato` smaller swings to alternate sides. `elasticity` (0 to 1) sets
// how far they reach to the opposite side.
Tween Punch(Vec3 amount, float duration, int vibrato, float elasticity, std::function<void(Vec3 offset)> set);

struct ShakeStyle {
  float vibrato = 10;     // swings per second
  float randomness = 90;  // degrees by which a swing may miss the straight way back
  bool fading = true;
};

// Trembles by up to `strength` on each axis.
Tween Shake(Vec3 strength, float duration, ShakeStyle style, std::function<void(Vec3 offset)> set);

}  // namespace Vexo
