/*
 * Measures real time between named steps. `stepStart` holds the time at which the current step
 * began and `lastStep` its name, so a step is reported only once the next one is named.
 * `BeginArrival` has to come first: before it, and again after `EndArrival`, the start is empty
 * and the other calls do nothing.
 */
#include "app/tracking/map_flow_timer.h"

#include <fmt/format.h>

#include "app/error/crash_reporting.h"
#include "platform/base/log.h"
#include "platform/device/clock.h"

namespace Vexo::Pimlo {

static void ReportStep(std::string_view step, double seconds) {
  LogInfo(fmt::format("MapFlow: {}", seconds));
  if (seconds < 20) return LogInfo(fmt::format("MapFlow: {} was fine", step));
  // The highest limit is tested first, so 45 seconds are reported as "reached 40" only.
  const char* limit = seconds >= 60   ? "reached 60"
                      : seconds >= 40 ? "MapFlowSeconds reached 40"
                                      : "MapFlowSeconds reached 20";
  CrashlyticsHelper::LogToCrashlytics(fmt::format("MapFlow: {} {} seconds!", step, limit));
}

void MapFlowTimer::BeginArrival() {
  stepStart = clock->RealTime();
  didShowSyncPopup = false;
  // The start was set just above, so this reports a step of about zero seconds and serves to store
  // the name.
  CheckSeconds("Begin map flow");
}

void MapFlowTimer::EndArrival() {
  // Must come before the reset, since without a start the last step would go unreported. It also
  // leaves "Nothing" as the name with which the next arrival begins.
  CheckSeconds("Nothing");
  stepStart.reset();
}

float MapFlowTimer::CheckSeconds(std::string nextStep) {
  if (!stepStart) return 0;
  const double now = clock->RealTime();
  const double elapsed = now - *stepStart;
  ReportStep(lastStep, elapsed);
  stepStart = now;
  lastStep = std::move(nextStep);
  return static_cast<float>(elapsed);
}

void MapFlowTimer::ResetSeconds(std::string_view logLine) {
  if (!stepStart) return;
  stepStart = clock->RealTime();
  LogInfo(logLine);
}

}  // namespace Vexo::Pimlo
