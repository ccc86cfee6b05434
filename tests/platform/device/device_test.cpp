#include "platform/device/device.h"

#include <gtest/gtest.h>

#include "platform/async/run.h"
#include "platform/device/local_server.h"
#include "platform/device/temporary_folder.h"
#include "platform/inject/injector.h"
#include "tests/support/full_disk.h"
#include "tests/support/quiet_host.h"

namespace Vexo {

class DeviceInRun : public testing::Test {
 protected:
  void Frame() {
    clock.Step(0.1);
    run->Frame(0.1);
  }

  TemporaryFolder folder;
  SteppedClock clock{DateTime::OfUnixSeconds(0)};
  LocalServer server{folder / "server", clock};
  QuietHost host;
  Device device{folder / "device", folder / "packed", clock, server, host, {}};
  std::optional<Vexo::Run> run{std::in_place};
};

TEST_F(DeviceInRun, WhatIsSavedInTheLastFrameIsOnDisk) {
  device.Join(*run);
  Preferences* preferences = run->Get<Container>().Get<Preferences>();
  device.phone.paused.Add([&](bool isPaused) { preferences->Set("paused", isPaused ? "yes" : "no"); });
  device.phone.quitting.Add([&] { preferences->Set("quit", "yes"); });

  device.phone.Pause(true);
  EXPECT_FALSE(preferences->Has("paused"));
  Frame();
  EXPECT_EQ(Preferences(folder / "device/preferences.sqlite").Get("paused"), "yes");

  device.phone.Quit();
  EXPECT_FALSE(run->QuitWanted());
  Frame();
  EXPECT_TRUE(run->QuitWanted());
  EXPECT_EQ(Preferences(folder / "device/preferences.sqlite").Get("quit"), "yes");

  run.reset();
  EXPECT_EQ(device.phone.paused.Count() + device.phone.quitting.Count(), 0u);
}

TEST_F(DeviceInRun, AFailedCommitIsTriedAgainAtPauseAndAtQuit) {
  device.Join(*run);
  for (const std::string key : {"pause", "quit"}) {
    device.preferences.Set(key, "saved");
    {
      const FullDisk disk;
      Frame();
    }
    Frame();
    EXPECT_FALSE(Preferences(folder / "device/preferences.sqlite").Has(key));
    key == "pause" ? device.phone.Pause(true) : device.phone.Quit();
    Frame();
    EXPECT_TRUE(Preferences(folder / "device/preferences.sqlite").Has(key));
  }
}

TEST_F(DeviceInRun, ASecondGameIsKeptOutOfItsFolder) {
  EXPECT_THROW(Device(folder / "device", folder / "packed", clock, server, host, {}), Error);
}

static Task<std::string> FetchTwice(Http& http, std::string url) {
  const Request first = http.Get(url);
  co_await first;
  const Request second = http.Get(url);
  co_await second;
  co_return first.Body() + second.Body();
}

TEST_F(DeviceInRun, AnswersAreAwaited) {
  device.Join(*run);
  const std::string url = "https://a.example/x";
  server.Script(url, {{.body = "a", .delay = 0.25}, {.body = "b", .delay = 0.25}});
  const Task<std::string> both = FetchTwice(device.http, url);
  for (int i = 0; i < 5; i++) Frame();
  EXPECT_FALSE(both.IsOver());
  Frame();
  EXPECT_EQ(both.Take(), "ab");

  // A run that ends gives up what it waited for.
  const Task<std::string> late = FetchTwice(device.http, url);
  run.reset();
  device.http.Deliver();
  run.emplace();
  device.Join(*run);
  for (int i = 0; i < 9; i++) Frame();
  EXPECT_FALSE(late.IsOver() && !late.Failed());
  EXPECT_EQ(server.Calls().size(), 3u);
}

}  // namespace Vexo
