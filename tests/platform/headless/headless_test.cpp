/*
 * Plays a tiny game without a window and checks time, restarts, saved preferences, memory, error
 * reports and quitting. In registers the Theatre component and names the device folder, Start puts
 * a scene with it and starts the application, and Run, RunUntil or Step then let frames pass.
 * Theatre leaves traces for the tests to count: its starts, a saved tally, an object after a
 * minute and an endless tween.
 */
#include "platform/headless/headless.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <malloc.h>

#include "platform/base/per_process.h"
#include "platform/device/temporary_folder.h"
#include "platform/motion/tween.h"

namespace Vexo {

using testing::ElementsAre;
using testing::HasSubstr;

// Keeps counting over a restart, but begins again with the next Headless.
static PerProcess<int> startsSeen;

// Plays the part of a game: it counts its starts, and restarts when it is told to.
class Theatre final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f("Curtain", curtain); }
  void Inject(Injector& i) override { i(preferences, clock); }

  // Injection has to fill this before Enabled runs, which uses it at once.
  Preferences* preferences = nullptr;
  Clock* clock = nullptr;
  Handle<Object> curtain;

 private:
  void Enabled() override {
    ++*startsSeen;
    // Adds one stroke to the saved tally, so three starts read III.
    preferences->Set("Visits", preferences->Get("Visits") + "I");
    RunWhileEnabled(Open());
    TweenTo([this] { return curtain->LocalPosition().y; },
            [this](float y) {
              curtain->SetLocalPosition({0, y});
            },
            800, 0.5f)
        .Loops(endless);
  }
  Task<> Open() {
    co_await Seconds(60);
    MakeObject("Play", &Owner());
  }
};

static HeadlessSetup In(const std::filesystem::path& device) {
  RegisterComponent<Theatre>();
  return {.deviceFolder = device};
}

static void Start(Headless& app) {
  app.PutScene("Start", R"({"name": "Theatre", "components": [{"is": "Theatre", "Curtain": "curtain"}],
      "children": [{"name": "Curtain", "id": "curtain"}]})");
  app.application.Start();
}

TEST(HeadlessTest, PlaysAMinuteInNoTimeAndStartsAgainWithWhatWasSaved) {
  const TemporaryFolder device;
  {
    Headless app(In(device.Path()));
    Start(app);
    const DateTime begin = app.clock.UtcNow();
    // Theatre waits 60 seconds before it makes the object. RunUntil throws when its limit passes,
    // so the limit is a second longer.
    app.RunUntil([&] { return app.Find("Theatre/Play") != nullptr; }, 61);
    EXPECT_NEAR((app.clock.UtcNow() - begin).TotalSeconds(), 60, 0.1);
    app.MoveClock(Span::Days(1));
    EXPECT_EQ(app.Get<Theatre>("Theatre").clock->UtcNow().Calendar().day, 3);
    // Get throws for a path that leads nowhere, where Find gives nullptr.
    EXPECT_THROW(app.Get<Theatre>("Theatre/Cellar/Door"), NotFound);
    Run::Current().Restart();
    app.Step();
    app.Step();
    EXPECT_EQ(*startsSeen, 2);
    EXPECT_EQ(app.Find("Theatre/Play"), nullptr);
  }
  // The first application is gone by now, and this one opens the same device folder, so what it
  // finds was written there.
  Headless next(In(device.Path()));
  Start(next);
  next.Step();
  EXPECT_EQ(*startsSeen, 1);  // a new process
  EXPECT_EQ(next.device.preferences.Get("Visits"), "III");
}

TEST(HeadlessTest, HoldsNoMoreAfterTenRestartsThanAfterOne) {
  Headless app(In({}));
  Start(app);
  Holdings first;
  std::size_t firstBytes = 0;
  for (int i = 0; i < 11; i++) {
    app.Run(0.5);
    // One restart has happened by now, so what is made just once per process is already in the
    // count. Ten more follow before the comparison.
    if (i == 1) {
      first = app.Count();
      firstBytes = mallinfo2().uordblks;
    }
    Run::Current().Restart();
    app.Step();
  }
  app.Run(0.5);
  EXPECT_EQ(app.Count(), first) << app.Count().Text() << " instead of " << first.Text();
  EXPECT_LT(mallinfo2().uordblks, firstBytes + 1000);
  // The task is Open, still in its minute of waiting, and the tween is the endless one of the
  // curtain.
  EXPECT_EQ(first.tasks, 1u);
  EXPECT_EQ(first.tweens, 1u);
}

TEST(HeadlessTest, TellsWhatWentWrong) {
  Headless app(In({}));
  LogWarning("the prompter is asleep");
  try {
    // The condition never holds, so this throws after two seconds. The message names the calling
    // file and repeats what was logged.
    app.RunUntil([] { return false; }, 2);
    ADD_FAILURE();
  } catch (const Error& error) {
    EXPECT_THAT(error.what(), HasSubstr("headless_test.cpp:"));
    EXPECT_THAT(error.what(), HasSubstr("Warning: the prompter is asleep"));
  }
  Post([] { throw Error("the stage is on fire"); });
  EXPECT_THROW(app.Step(), Error);
  Post([] { throw Error("so is the hall"); });
  // Until this is set, Step throws on an error in posted work; afterwards the error is only
  // logged. The log holds both.
  app.errorsAreExpected = true;
  app.Step();
  EXPECT_THAT(app.log.Lines(LogKind::Exception),
              ElementsAre("Error: the stage is on fire", "Error: so is the hall"));
}

TEST(HeadlessTest, QuittingFinishesTheFrame) {
  Headless app(In({}));
  app.device.phone.quitting.Add([&] { app.device.preferences.Set("Left", "yes"); });
  app.device.phone.Quit();
  EXPECT_FALSE(app.application.IsOver());
  app.Step();
  EXPECT_TRUE(app.application.IsOver());
  // A second Preferences on the same file shows that the value was written to disk and not just
  // kept in memory.
  EXPECT_TRUE(Preferences(app.folder / "device" / "preferences.sqlite").Has("Left"));
}

}  // namespace Vexo
