#include "platform/base/vector.h"

#include <algorithm>

namespace Vexo {

float DeltaAngle(float from, float to) {
  float delta = std::fmod(to - from, 360.0f);
  if (delta < 0) delta += 360;
  return delta > 180 ? delta - 360 : delta;
}

float SmoothDamp(float now, float target, float& speed, float smoothTime, float maxSpeed, float deltaTime) {
  if (deltaTime <= 0) return now;
  smoothTime = std::max(0.0001f, smoothTime);
  const float omega = 2 / smoothTime;
  const float x = omega * deltaTime;
  const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // close to e^-x
  const float maxChange = maxSpeed * smoothTime;
  const float change = std::clamp(now - target, -maxChange, maxChange);
  const float goal = now - change;
  const float push = (speed + omega * change) * deltaTime;
  speed = (speed - omega * push) * decay;
  const float next = goal + (change + push) * decay;
  if ((target > now) != (next > target)) return next;
  speed = 0;
  return target;
}

}  // namespace Vexo
