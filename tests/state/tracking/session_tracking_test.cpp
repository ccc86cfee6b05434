#include "app/life/reload_application_command.h"
#include "state/tracking/shared_tracking_command.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

using testing::ElementsAre;

class SessionTrackingTest : public SmallTourTest {
 protected:
  // The events of this process that are about the session. A hard reload adds "!".
  std::vector<std::string> SessionEvents() {
    std::vector<std::string> names;
    for (const AnalyticsEvent& event : game->app.services.analytics.Events())
      if (event.name == "first_touch" || event.name.starts_with("session_"))
        names.push_back(event.name + (event.parameters.Find("hard_reload") ? "!" : ""));
    return names;
  }
};

TEST_F(SessionTrackingTest, TheFirstTouchIsSentOnceAndEverySessionEndsOnce) {
  Start();
  Create<ReloadApplicationCommand>()->Execute();
  game->app.Step();
  game->AwaitStart();
  game->app.device.phone.Quit();
  game->app.Step();
  EXPECT_THAT(SessionEvents(),
              ElementsAre("first_touch", "session_start", "session_end!", "session_start", "session_end"));
  Start();
  EXPECT_THAT(SessionEvents(), ElementsAre("session_start"));
}

class LevelEvent final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session) {
    SetEventId("level");
    AddLevelInfoParameters(session);
    AddLevelProgressParameters(session);
  }
};

TEST_F(SessionTrackingTest, LevelNumbersInEventsRunOnAfterTheIntroduction) {
  Start(inA);
  const auto sent = [&](BaseLevel& level) {
    Get<TrackingService>().Send<LevelEvent>(
        *Create<CreateAndBindDedoduvaSessionCommand>()->Init(level).Execute());
    return game->app.services.analytics.Events().back();
  };
  Win(Level(0), 10);
  EXPECT_EQ(sent(Level(0))["level_number"], Json(8));
  EXPECT_EQ(sent(Level(0))["stars"], Json(2));
  EXPECT_EQ(sent(Challenge(0))["medals"], Json(0));
  EXPECT_EQ(sent(Challenge(0))["level_type"], Json("Challenge"));
  Maps().SwitchMaps("000_vnq_tutorial");
  EXPECT_EQ(sent(Level(1))["level_number"], Json(2));
}

}  // namespace Vexo::Pimlo
