#include "map/strip/strip_rules.h"

#include <algorithm>
#include <cmath>

namespace Vexo::Pimlo {

int FindClosestLevelButtonIndex(float place, int count) {
  return std::clamp(static_cast<int>(std::nearbyint(place)), 0, count - 1);
}

int FindClosestLevelButtonInDirection(float place, float velocity, int count) {
  constexpr float hair = 0.005f;  // A button that is this close to the middle has not passed it.
  return FindClosestLevelButtonIndex(velocity > 0 ? std::floor(place + hair) : std::ceil(place - hair),
                                     count);
}

}  // namespace Vexo::Pimlo
