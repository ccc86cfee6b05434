#include "engine/frame/timers.h"

#include <algorithm>

#include "platform/base/error.h"

namespace Vexo::Dedoduva {

void ReplaceTimerWithMaxValue(DedoduvaEntity* entity, int timer, float seconds) {
  if (!timers.Has(timer)) throw Error("Component " + std::to_string(timer) + " is not a timer");
  const float left = entity->Has(timer) ? entity->Get<Timer>(timer).secondsLeft : seconds;
  entity->Replace(timer, Timer{std::max(left, seconds)});
}

}  // namespace Vexo::Dedoduva
