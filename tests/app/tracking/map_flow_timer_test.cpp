/*
 * Passes named steps to the timer on a clock moved by hand, and checks which are logged as slow
 * between the beginning and the end of an arrival.
 */
#include "app/tracking/map_flow_timer.h"

#include <gtest/gtest.h>

#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

TEST(MapFlowTimer, ReportsSlowStepsOfAnArrivalButNotThePlayersTime) {
  Headless app;
  const auto timer = Run::Current().Get<Container>().Create<MapFlowTimer>();
  // The step is named before its time passes, so its length is known at the next call. 45 seconds
  // are reported as the 40 they have reached.
  const auto spend = [&](const char* step, double seconds) {
    timer->CheckSeconds(step);
    app.clock.Step(seconds);
  };
  spend("before", 100);
  timer->BeginArrival();
  spend("quick", 19);
  spend("slow", 20);
  spend("slower", 45);
  spend("popup", 300);
  timer->ResetSeconds("The popup has closed");
  spend("slowest", 60);
  timer->EndArrival();
  spend("after", 100);
  timer->CheckSeconds("later");
  EXPECT_EQ(app.log.Lines(LogKind::Warning),
            (std::vector<std::string>{"MapFlow: slow MapFlowSeconds reached 20 seconds!",
                                      "MapFlow: slower MapFlowSeconds reached 40 seconds!",
                                      "MapFlow: slowest reached 60 seconds!"}));
}

}  // namespace Vexo::Pimlo
