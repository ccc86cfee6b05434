#include "platform/services/services.h"

#include <gtest/gtest.h>

#include <thread>

#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/inject/injector.h"
#include "tests/support/quiet_host.h"
#include "tests/support/temporary_folder.h"

namespace Vexo::Platform {

class Services : public testing::Test {
 protected:
  // The next start of the process, or that of another device.
  void Start(const std::string& device) {
    run.reset();
    services.emplace(folder / device, folder / "server", clock, host);
    run.emplace();
    services->Join(*run);
  }
  void SetUp() override { Start("phone"); }

  template <class T>
  T After(double seconds, const Task<T>& task) {
    for (double end = clock.RealTime() + seconds - 0.05; clock.RealTime() < end;) {
      clock.Step(0.1);
      run->Frame(0.1);
    }
    EXPECT_TRUE(task.IsOver());
    return task.Take();
  }

  TemporaryFolder folder;
  SteppedClock clock{DateTime::OfUnixSeconds(1'800'000'000)};
  QuietHost host;
  std::optional<EmbeddedServices> services;
  std::optional<Platform::Run> run;
};

TEST_F(Services, ALoginLeadsToItsAccountOnEveryDevice) {
  Accounts* accounts = run->Get<Container>().Get<Accounts>();
  EXPECT_FALSE(accounts->User());
  const Task<AccountResult> first = accounts->SignInAnonymously();
  EXPECT_FALSE(first.IsOver());
  EXPECT_EQ(After(0.1, first).outcome, AccountOutcome::Ok);
  const std::string id = accounts->User()->id;
  After(0.1, accounts->SignInAnonymously());
  EXPECT_EQ(accounts->User()->id, id);

  const Credential login = accounts->MakeCredential("circle.example", {"token", "nonce"});
  EXPECT_EQ(After(0.1, accounts->Link(login)).outcome, AccountOutcome::Ok);
  EXPECT_EQ(accounts->User()->providers, std::vector<std::string>{"circle.example"});
  EXPECT_EQ(After(0.1, accounts->Link(login)).failures[0].code, AccountError::ProviderAlreadyLinked);

  Start("tablet");
  EXPECT_FALSE(services->accounts.User());
  After(0.1, services->accounts.SignInAnonymously());
  EXPECT_NE(services->accounts.User()->id, id);
  const AccountResult taken = After(0.1, services->accounts.Link(login));
  EXPECT_EQ(taken.outcome, AccountOutcome::Failed);
  EXPECT_EQ(taken.failures[0].code, AccountError::CredentialAlreadyInUse);
  After(0.1, services->accounts.SignIn(login));
  EXPECT_EQ(services->accounts.User()->id, id);

  Start("phone");
  EXPECT_EQ(services->accounts.User()->id, id);
  services->accounts.SignOut();
  EXPECT_FALSE(services->accounts.User());
  EXPECT_EQ(After(0.1, services->accounts.Link(login)).outcome, AccountOutcome::Failed);
}

TEST_F(Services, AnswersFollowTheScript) {
  LocalAccounts& accounts = services->accounts;
  accounts.link.Script({.result = AccountResult{AccountOutcome::Cancelled}, .delay = 2});
  accounts.link.Script({.error = std::make_exception_ptr(NetworkError("offline"))});
  accounts.link.Script({.isSilent = true});
  const Task<AccountResult> cancelled = accounts.Link({"a", {"1"}});
  const Task<AccountResult> failed = accounts.Link({"b", {"2"}});
  const Task<AccountResult> silent = accounts.Link({"c", {"3"}});
  EXPECT_THROW(After(0.1, failed), NetworkError);
  EXPECT_FALSE(cancelled.IsOver());
  EXPECT_EQ(After(2, cancelled).outcome, AccountOutcome::Cancelled);
  EXPECT_FALSE(silent.IsOver());
  EXPECT_EQ(services->common.Calls(),
            (std::vector<std::string>{"Accounts.Link a", "Accounts.Link b", "Accounts.Link c"}));
}

TEST_F(Services, FetchedValuesAreSeenOnceActivated) {
  LocalRemoteConfig* config = &services->remoteConfig;
  After(0.1, config->SetDefaults({{"LivesSystem", "0"}, {"Spend", "false"}}));
  config->SetOnServer({{"LivesSystem", "B"}, {"Spend", "true"}});
  After(0.1, config->Fetch());
  EXPECT_EQ(config->Text("LivesSystem"), "0");
  EXPECT_FALSE(config->Flag("Spend"));
  EXPECT_EQ(config->Text("unknown"), "");

  Start("phone");
  config = &services->remoteConfig;
  After(0.2, config->FetchAndActivate());
  EXPECT_EQ(config->Text("LivesSystem"), "B");
  EXPECT_TRUE(config->Flag("Spend"));

  config->SetOnServer({{"LivesSystem", "C"}});
  After(0.2, config->FetchAndActivate());
  EXPECT_EQ(config->Text("LivesSystem"), "B") << "the last fetch is too recent";
  After(0.1, config->SetMinimumInterval(0));
  After(0.2, config->FetchAndActivate());
  EXPECT_EQ(config->Text("LivesSystem"), "C");

  WriteFile(folder / "phone/remote_config.json", "{\"Active\": 3");
  Start("phone");
  EXPECT_EQ(services->remoteConfig.Text("LivesSystem"), "");
  EXPECT_TRUE(std::filesystem::exists(folder / "phone/remote_config.json.broken"));
}

TEST_F(Services, CrashReportsWaitUntilTheyMayLeave) {
  CrashReports& reports = services->crashReports;
  reports.SetUser("u1");
  reports.LeaveBreadcrumb("opened the shop");
  std::thread([&] { reports.Record("EngineLogError", "no such sprite", "at Shop"); }).join();
  const std::filesystem::path file = folder / "phone/crash_reports.jsonl";
  EXPECT_EQ(ReadFile(file), std::nullopt);
  EXPECT_EQ(After(0.1, reports.Check()), "Available");
  reports.Enable();
  EXPECT_EQ(ReadFile(file),
            "{\"User\":\"u1\",\"Type\":\"EngineLogError\",\"Message\":\"no such sprite\","
            "\"Stack\":\"at Shop\",\"Breadcrumbs\":[\"opened the shop\"]}\n");

  LogException(std::make_exception_ptr(Error("nobody caught it")));
  EXPECT_EQ(services->crashReports.Reports().back().message, "Error: nobody caught it");
}

TEST_F(Services, SupportAnswersOnlyOnceInstalled) {
  LocalSupportDesk& desk = services->supportDesk;
  std::vector<std::string> heard;
  desk.unreadCount.Add([&](const std::string& count) { heard.push_back(count); });
  desk.sessionEnded.Add([&] { heard.push_back("end"); });
  desk.SetUnreadCount(3);
  desk.AskUnreadCount();
  desk.ShowQuestions({});
  EXPECT_FALSE(host.closePage);

  desk.Install("key", "help.example", "app", {});
  desk.LogIn("u1");
  desk.SetMetadata(Json::Object{{"level", 12}});
  desk.AskUnreadCount();
  desk.ShowConversation(Json::Object{{"contact", "always"}});
  EXPECT_TRUE(heard.empty());
  host.closePage();
  run->Frame(0.1);
  EXPECT_EQ(heard, (std::vector<std::string>{"3", "end"}));
  EXPECT_EQ(*desk.LastSent().Find("Metadata")->Find("level")->AsWhole(), 12);

  run.reset();
  EXPECT_EQ(desk.unreadCount.Count(), 0u);
}

TEST_F(Services, TheConnectionIsReported) {
  std::vector<bool> reports;
  const std::uint64_t id = services->database.AddConnectionListener([&](bool is) { reports.push_back(is); });
  EXPECT_TRUE(reports.empty());
  run->Frame(0.1);
  services->database.Connect(false);
  run->Frame(0.1);
  services->database.RemoveConnectionListener(id);
  services->database.Connect(true);
  run->Frame(0.1);
  EXPECT_EQ(reports, (std::vector<bool>{true, false}));
}

TEST_F(Services, AnInstallationKeepsItsName) {
  const std::string token = After(0.1, services->installation.Token());
  Start("phone");
  EXPECT_EQ(After(0.1, services->installation.Token()), token);
  Start("tablet");
  EXPECT_NE(After(0.1, services->installation.Token()), token);
}

}  // namespace Vexo::Platform
