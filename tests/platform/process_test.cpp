#include "platform/process.h"

#include <gtest/gtest.h>

#include "platform/async/run.h"
#include "platform/base/per_process.h"
#include "platform/device/temporary_folder.h"
#include "platform/inject/injector.h"
#include "tests/support/quiet_host.h"

namespace Vexo {

static PerProcess<int> startsSeen;

struct Visitor {
  Preferences* preferences = nullptr;
  Content* content = nullptr;
  Accounts* accounts = nullptr;
  Http* http = nullptr;
  void Inject(Injector& i) { i(preferences, content, accounts, http); }
};

TEST(Process, OutlivesARestartButNotItsEnd) {
  const TemporaryFolder folder;
  WriteFile(folder / "content/texts/en.txt", "text");
  const ProcessFolders folders{.device = folder / "device",
                               .server = folder / "server",
                               .hosts = folder / "hosts",
                               .content = folder / "content",
                               .packed = folder / "packed"};
  SteppedClock clock{DateTime::OfUnixSeconds(0)};
  QuietHost host;
  {
    Process process(folders, clock, host, {});
    for (int i = 0; i < 2; i++) {
      Vexo::Run run;
      process.Join(run);
      Visitor visitor;
      run.Get<Container>().Fill(visitor);
      EXPECT_EQ(visitor.preferences->Get("visits"), std::string(static_cast<std::size_t>(i), 'x'));
      visitor.preferences->Set("visits", visitor.preferences->Get("visits") + "x");
      EXPECT_EQ(*visitor.content->BuiltInText("en"), "text");
      visitor.accounts->SignInAnonymously().Detach();
      run.Frame(0.1);
      ++*startsSeen;
    }
    EXPECT_EQ(*startsSeen, 2);
  }
  const Process next(folders, clock, host, {});
  EXPECT_EQ(*startsSeen, 0);
  EXPECT_EQ(next.device.preferences.Get("visits"), "xx");
  EXPECT_TRUE(next.services.accounts.User());
}

}  // namespace Vexo
