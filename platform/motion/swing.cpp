/*
 * Builds the offsets of Punch and Shake on TweenWay. Both cut the way into equal swings: the whole
 * part of way * swings tells which swing it is, and the rest how far along it is. Punch computes
 * each swing as half a sine wave, while Shake moves between turning points drawn beforehand.
 */
#include "platform/motion/swing.h"

#include <algorithm>
#include <numbers>

#include "platform/base/random.h"

namespace Vexo {

static constexpr float pi = std::numbers::pi_v<float>;

Tween Punch(Vec3 amount, float duration, int vibrato, float elasticity, std::function<void(Vec3)> set) {
  const int swings = std::max(vibrato, 0) + 1;
  return TweenWay(duration, [=, set = std::move(set)](float way) {
    if (way <= 0 || way >= 1) return set({});
    const float at = way * swings;
    const int swing = static_cast<int>(at);
    // With a vibrato of 3 there are 4 swings, of sizes 1, 0.75, 0.5 and 0.25. At way 0.375 `at` is
    // 1.5, the middle of the second swing, which gives -0.75 * elasticity * amount.
    const float size = 1 - static_cast<float>(swing) / swings;
    const float side = swing % 2 == 0 ? 1 : -elasticity;
    set(amount * (side * size * std::sin((at - swing) * pi)));
  });
}

// Where the swings turn round, beginning and ending at rest.
static std::vector<Vec3> TurningPoints(Vec3 strength, int swings, ShakeStyle style) {
  // The loop leaves out the first and last points, which stay as they were made.
  std::vector<Vec3> points(swings + 1);
  float angle = CosmeticRandom().Range(0, 360);
  for (int i = 1; i < swings; i++) {
    // Turns to the opposite side, give or take the randomness.
    angle += 180 + CosmeticRandom().Range(-style.randomness, style.randomness);
    const float radians = angle * pi / 180;
    const float size = style.fading ? 1 - static_cast<float>(i) / swings : 1;
    const float depth = i % 2 == 0 ? -1 : 1;
    points[i] =
        Vec3(strength.x * std::cos(radians), strength.y * std::sin(radians), strength.z * depth) * size;
  }
  return points;
}

Tween Shake(Vec3 strength, float duration, ShakeStyle style, std::function<void(Vec3)> set) {
  // Two swings are the least that have a turning point between the ends. A vibrato of 10 over 0.5
  // seconds makes 5.
  const int swings = std::max(2, static_cast<int>(style.vibrato * duration));
  // The points are drawn once, here, so further passes repeat the same trembling.
  return TweenWay(duration,
                  [=, set = std::move(set), points = TurningPoints(strength, swings, style)](float way) {
                    // Also keeps the index in range: at way 1, swing + 1 would lie past the last
                    // point.
                    if (way <= 0 || way >= 1) return set({});
                    const float at = way * swings;
                    const int swing = static_cast<int>(at);
                    set(LerpUnclamped(points[swing], points[swing + 1], Apply(Ease::InOutSine, at - swing)));
                  })
      .Ease(Ease::Linear);
}

}  // namespace Vexo
