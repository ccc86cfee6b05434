#pragma once

#include <gtest/gtest.h>

#include "platform/async/run.h"
#include "platform/device/temporary_folder.h"
#include "platform/services/services.h"
#include "tests/support/quiet_host.h"

namespace Vexo {

// The embedded services of one device at a time. All devices share a server.
class Services : public testing::Test {
 protected:
  // The next start of the process, or that of another device.
  void Start(const std::string& device, PhoneFacts facts = {}) {
    run.reset();
    services.reset();
    KeyValueStore::flushesToDisk = false;
    phone.emplace(host, std::move(facts));
    services.emplace(ServiceFolders{folder / device, folder / "server", folder / "authored"}, clock, *phone,
                     host);
    run.emplace();
    services->Join(*run);
  }
  void SetUp() override { Start("phone"); }

  void Wait(double seconds) {
    for (double end = clock.RealTime() + seconds - 0.05; clock.RealTime() < end;) {
      clock.Step(0.1);
      run->Frame(0.1);
    }
  }
  template <class T>
  T After(double seconds, const Task<T>& task) {
    Wait(seconds);
    EXPECT_TRUE(task.IsOver());
    return task.Take();
  }

  TemporaryFolder folder;
  SteppedClock clock{DateTime::OfUnixSeconds(1'800'000'000)};
  QuietHost host;
  std::optional<Phone> phone;
  std::optional<EmbeddedServices> services;
  std::optional<Vexo::Run> run;
};

}  // namespace Vexo
