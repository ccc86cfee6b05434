#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/device/forward.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

// Times the steps of an arrival on the map, and reports those that take 20 seconds or more. Any code that
// takes part in the arrival may name a step. Nothing is timed between two arrivals.
class MapFlowTimer {
 public:
  void Inject(Injector& i) { i(clock); }

  void BeginArrival();
  void EndArrival();

  // Ends the current step and begins the next. Returns the seconds that the ended step took.
  float CheckSeconds(std::string nextStep);
  // Restarts the timing of the current step, and logs the line. Call it after a popup, so that the time the
  // player took is not counted.
  void ResetSeconds(std::string_view logLine);

  // The merge popup sets it, and the beginning of an arrival clears it.
  bool didShowSyncPopup = false;

 private:
  Clock* clock = nullptr;
  std::optional<double> stepStart;  // empty between two arrivals
  std::string lastStep = "Nothing";
};

}  // namespace Vexo::Pimlo
