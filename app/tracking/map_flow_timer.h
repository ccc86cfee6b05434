#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/inject/injector.h"

namespace Vexo::Platform {
class Clock;
}

namespace Vexo::Pimlo {

// Times the steps of an arrival on the map, and reports those that take 20 seconds or more. Whoever works for
// the arrival may name a step. Between two arrivals nothing is timed.
class MapFlowTimer {
 public:
  void Inject(Platform::Injector& i) { i(clock); }

  void BeginArrival();
  void EndArrival();

  // Ends the present step and begins the next. Gives the seconds that the ended step took.
  float CheckSeconds(std::string nextStep);
  // Begins the present step again, after a popup: the player's time is not ours. The line goes to the log.
  void ResetSeconds(std::string_view logLine);

  // The merge popup sets it, and the beginning of an arrival clears it.
  bool didShowSyncPopup = false;

 private:
  Platform::Clock* clock = nullptr;
  std::optional<double> stepStart;  // none between two arrivals
  std::string lastStep = "Nothing";
};

}  // namespace Vexo::Pimlo
