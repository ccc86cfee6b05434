/*
 * Plays whole sessions of a device's embedded services and checks what the game would hear back
 * and what lies in the device's files. Answers come as tasks or notices, and time moves only while
 * After or Wait steps the clock and the run, so a call and its answer are separate moments. Start
 * ends the process and builds new services over the same folders; what is still known afterwards
 * must have been stored. Pointers into the services or the run have to be taken anew after it.
 * Scripted answers stand in for a server, a player or a failing network.
 */
#include <thread>

#include "platform/base/log.h"
#include "platform/inject/injector.h"
#include "tests/platform/services/services_fixture.h"

namespace Vexo {

TEST_F(Services, ALoginLeadsToItsAccountOnEveryDevice) {
  Accounts* accounts = run->Get<Container>().Get<Accounts>();
  EXPECT_FALSE(accounts->User());
  const Task<AccountResult> first = accounts->SignInAnonymously();
  // No frame has run since the call. Wait(0.1) runs one frame and Wait(0.2) two, because the 0.05
  // taken off the end keeps rounding from adding another.
  EXPECT_FALSE(first.IsOver());
  EXPECT_EQ(After(0.1, first).outcome, AccountOutcome::Ok);
  const std::string id = accounts->User()->id;
  // Signing in anonymously while someone is signed in keeps that account and makes no second one.
  After(0.1, accounts->SignInAnonymously());
  EXPECT_EQ(accounts->User()->id, id);

  const Credential login = accounts->MakeCredential("circle.example", {"token", "nonce"});
  EXPECT_EQ(After(0.1, accounts->Link(login)).outcome, AccountOutcome::Ok);
  EXPECT_EQ(accounts->User()->providers, std::vector<std::string>{"circle.example"});
  EXPECT_EQ(After(0.1, accounts->Link(login)).failures[0].code, AccountError::ProviderAlreadyLinked);

  // The accounts pointer came from the run that ends here, so the rest of the test goes through
  // services->accounts.
  Start("tablet");
  EXPECT_FALSE(services->accounts.User());
  After(0.1, services->accounts.SignInAnonymously());
  EXPECT_NE(services->accounts.User()->id, id);
  const AccountResult taken = After(0.1, services->accounts.Link(login));
  EXPECT_EQ(taken.outcome, AccountOutcome::Failed);
  // The server folder is shared, so the tablet learns that the login already belongs to the
  // phone's account.
  EXPECT_EQ(taken.failures[0].code, AccountError::CredentialAlreadyInUse);
  // Signing in with the login, unlike linking it, leaves the tablet's own anonymous account for
  // the one made on the phone.
  After(0.1, services->accounts.SignIn(login));
  EXPECT_EQ(services->accounts.User()->id, id);

  Start("phone");
  EXPECT_EQ(services->accounts.User()->id, id);
  services->accounts.SignOut();
  EXPECT_FALSE(services->accounts.User());
  // With nobody signed in there is no account to link to, and the answer is a failure, not an
  // exception.
  EXPECT_EQ(After(0.1, services->accounts.Link(login)).outcome, AccountOutcome::Failed);
}

TEST_F(Services, ADamagedCopyOfWhoIsSignedInIsRestoredFromTheOther) {
  services->accounts.Choose("ada");
  // The order matters: the second round damages the copy that saved the first, so it passes only
  // if account.txt was repaired in between. The third asks the same of the copy.
  for (const char* name : {"phone/account.txt", "phone/account_copy.txt", "phone/account.txt"}) {
    // The length is given because a string made from the literal alone would end at the first zero
    // byte.
    WriteFile(folder / name, std::string("a\0\0", 3));
    Start("phone");
    After(0.1, services->accounts.SignInAnonymously());
    EXPECT_EQ(services->accounts.User()->id, "ada") << name;
  }
  // Signing out has to reach both files, or the one left over would bring ada back at the next
  // start.
  services->accounts.SignOut();
  Start("phone");
  EXPECT_FALSE(services->accounts.User());
}

TEST_F(Services, AnswersFollowTheScript) {
  LocalAccounts& accounts = services->accounts;
  // Scripted answers are used up in the order of the calls: "a" is cancelled after 2 seconds, "b"
  // fails and "c" never gets an answer.
  accounts.link.Script({.result = AccountResult{AccountOutcome::Cancelled}, .delay = 2});
  accounts.link.Script({.error = std::make_exception_ptr(NetworkError("offline"))});
  accounts.link.Script({.isSilent = true});
  const Task<AccountResult> cancelled = accounts.Link({"a", {"1"}});
  const Task<AccountResult> failed = accounts.Link({"b", {"2"}});
  const Task<AccountResult> silent = accounts.Link({"c", {"3"}});
  // The scripted error comes out when the result is taken, which After does once the frame has
  // passed.
  EXPECT_THROW(After(0.1, failed), NetworkError);
  EXPECT_FALSE(cancelled.IsOver());
  // Together with the 0.1 seconds before, 2.1 have now passed, which is more than the delay of 2.
  EXPECT_EQ(After(2, cancelled).outcome, AccountOutcome::Cancelled);
  EXPECT_FALSE(silent.IsOver());
  // Calls are noted when they are made, so the one without an answer is listed too.
  EXPECT_EQ(services->common.Calls(),
            (std::vector<std::string>{"Accounts.Link a", "Accounts.Link b", "Accounts.Link c"}));
}

TEST_F(Services, FetchedValuesAreSeenOnceActivated) {
  LocalRemoteConfig* config = &services->remoteConfig;
  After(0.1, config->SetDefaults({{"LivesSystem", "0"}, {"Spend", "false"}}));
  config->SetOnServer({{"LivesSystem", "B"}, {"Spend", "true"}});
  // Fetching alone changes nothing that the game reads; the defaults stay in force until the
  // values are activated.
  After(0.1, config->Fetch());
  EXPECT_EQ(config->Text("LivesSystem"), "0");
  EXPECT_FALSE(config->Flag("Spend"));
  EXPECT_EQ(config->Text("unknown"), "");

  Start("phone");
  // Start has destroyed the object that the pointer led to.
  config = &services->remoteConfig;
  After(0.2, config->FetchAndActivate());
  EXPECT_EQ(config->Text("LivesSystem"), "B");
  EXPECT_TRUE(config->Flag("Spend"));

  config->SetOnServer({{"LivesSystem", "C"}});
  After(0.2, config->FetchAndActivate());
  EXPECT_EQ(config->Text("LivesSystem"), "B") << "the last fetch is too recent";
  // Without a minimum interval the next fetch asks the server again and finds "C".
  After(0.1, config->SetMinimumInterval(0));
  After(0.2, config->FetchAndActivate());
  EXPECT_EQ(config->Text("LivesSystem"), "C");

  // The JSON breaks off before its closing brace. Such a file must not stop the start; it is put
  // aside under a name ending in .broken.
  WriteFile(folder / "phone/remote_config.json", "{\"Active\": 3");
  Start("phone");
  EXPECT_EQ(services->remoteConfig.Text("LivesSystem"), "");
  EXPECT_TRUE(std::filesystem::exists(folder / "phone/remote_config.json.broken"));
}

TEST_F(Services, CrashReportsWaitUntilTheyMayLeave) {
  CrashReports& reports = services->crashReports;
  reports.SetUser("u1");
  reports.LeaveBreadcrumb("opened the shop");
  // Reports may come from other threads. Joining at once makes sure that this one is recorded
  // before the file is looked at.
  std::thread([&] { reports.Record("EngineLogError", "no such sprite", "at Shop"); }).join();
  const std::filesystem::path file = folder / "phone/crash_reports.jsonl";
  EXPECT_EQ(ReadFile(file), std::nullopt);
  EXPECT_EQ(After(0.1, reports.Check()), "Available");
  // What was held back is written at this moment, one JSON object to a line, with the user and the
  // breadcrumbs from before.
  reports.Enable();
  EXPECT_EQ(ReadFile(file),
            "{\"User\":\"u1\",\"Type\":\"EngineLogError\",\"Message\":\"no such sprite\","
            "\"Stack\":\"at Shop\",\"Breadcrumbs\":[\"opened the shop\"]}\n");

  // The exception only goes to the log; the reports pick it up from there.
  LogException(std::make_exception_ptr(Error("nobody caught it")));
  EXPECT_EQ(services->crashReports.Reports().back().message, "Error: nobody caught it");
}

TEST_F(Services, SupportAnswersOnlyOnceInstalled) {
  LocalSupportDesk& desk = services->supportDesk;
  std::vector<std::string> heard;
  desk.unreadCount.Add([&](const std::string& count) { heard.push_back(count); });
  desk.sessionEnded.Add([&] { heard.push_back("end"); });
  // The count is set before Install and still answered later, whereas the two requests below are
  // dropped.
  desk.SetUnreadCount(3);
  desk.AskUnreadCount();
  desk.ShowQuestions({});
  // The host gets a closePage only when a page is shown, so an empty one means that nothing
  // opened.
  EXPECT_FALSE(host.closePage);

  desk.Install("key", "help.example", "app", {});
  desk.LogIn("u1");
  desk.SetMetadata(Json::Object{{"level", 12}});
  desk.AskUnreadCount();
  desk.ShowConversation(Json::Object{{"contact", "always"}});
  // Answers are delivered in a frame, not inside the call, and none has run yet.
  EXPECT_TRUE(heard.empty());
  host.closePage();
  run->Frame(0.1);
  EXPECT_EQ(heard, (std::vector<std::string>{"3", "end"}));
  EXPECT_EQ(*desk.LastSent().Find("Metadata")->Find("level")->AsWhole(), 12);

  // The desk belongs to the services and outlives the run, so listeners of the run must be gone or
  // they would be called after its end.
  run.reset();
  EXPECT_EQ(desk.unreadCount.Count(), 0u);
}

TEST_F(Services, SupportHasAPageForQuestionsAndALetterForAConversation) {
  WriteFile(folder / "authored/support/page.json", R"({"en": {"Title": "Help"}, "pt": {"Title": "Ajuda"}})");
  // The letter has no Portuguese text, so it is shown in English although the language is "pt".
  WriteFile(folder / "authored/support/letter.json", R"({"en": {"Title": "A letter"}})");
  LocalSupportDesk& desk = services->supportDesk;
  desk.Install("key", "help.example", "app", {});
  desk.SetLanguage("pt");
  desk.ShowQuestions({});
  EXPECT_EQ(host.pageTitle, "Ajuda");
  desk.ShowConversation({});
  EXPECT_EQ(host.pageTitle, "A letter");
}

TEST_F(Services, AnInstallationKeepsItsName) {
  const std::string token = After(0.1, services->installation.Token());
  Start("phone");
  EXPECT_EQ(After(0.1, services->installation.Token()), token);
  Start("tablet");
  EXPECT_NE(After(0.1, services->installation.Token()), token);
}

TEST_F(Services, JournalsStopGrowing) {
  // 5000 events with 1000 characters of padding would take more than 5 MB. The oldest are dropped
  // to keep the folder below 2.2 MB, and the newest must survive.
  for (int i = 0; i < 5000; i++)
    services->analytics.LogEvent("step", {{"number", i}, {"padding", std::string(1000, 'p')}});
  EXPECT_LT(services->analytics.Events().size(), 5000u);
  EXPECT_EQ(services->analytics.Events().back()["number"], 4999);
  std::uintmax_t bytes = 0;
  for (const auto& file : std::filesystem::directory_iterator(folder / "phone")) bytes += file.file_size();
  EXPECT_GT(bytes, 1'000'000u);
  EXPECT_LT(bytes, 2'200'000u);
}

TEST_F(Services, ARewardedAdvertisementIsRequestedShownAndUsedUp) {
  using enum AdNotice;
  LocalAdvertisements& ads = services->advertisements;
  std::vector<AdNotice> heard;
  ads.SetRewardedListener([&](AdNotice notice) { heard.push_back(notice); });
  ads.RequestRewarded("1");  // before the start
  ads.Start("app");
  ads.request.Script({.result = false});
  ads.RequestRewarded("1");
  Wait(0.1);
  EXPECT_FALSE(ads.IsRewardedReady("1"));
  ads.RequestRewarded("1");
  // A second request while the first is under way brings no second notice: only one Available is
  // heard.
  ads.RequestRewarded("1");
  Wait(0.1);
  EXPECT_TRUE(ads.IsRewardedReady("1"));
  ads.show.Script({});
  ads.ShowRewarded("1");
  Wait(0.2);
  // The showing before has used the advertisement up, so this one ends in ShowFailed.
  ads.ShowRewarded("1");
  Wait(0.2);
  // The request made before Start left no trace here; the first notice belongs to the scripted
  // refusal.
  EXPECT_EQ(heard, (std::vector{Unavailable, Available, Shown, Completed, Hidden, ShowFailed}));
}

TEST_F(Services, ASocialLoginLastsUntilThePlayerLogsOut) {
  After(0.1, services->socialLogin.Init());
  services->socialLogin.logIn.Script({.result = ""});
  services->socialLogin.logIn.Script({.error = std::make_exception_ptr(NetworkError("offline"))});
  services->socialLogin.logIn.Script({.result = "goose"});
  EXPECT_TRUE(After(0.1, services->socialLogin.LogIn({})).isCancelled);
  // Unlike a failed account call, a failed login does not throw: the text of the error is part of
  // the answer.
  EXPECT_EQ(After(0.1, services->socialLogin.LogIn({})).error, "offline");
  EXPECT_FALSE(services->socialLogin.AccessToken());
  After(0.1, services->socialLogin.LogIn({}));

  Start("phone");
  // The token survives in the device's folder, and Init comes before it is read.
  After(0.1, services->socialLogin.Init());
  EXPECT_EQ(services->socialLogin.AccessToken(), "goose");
  services->socialLogin.LogOut();
  EXPECT_FALSE(services->socialLogin.AccessToken());
}

TEST_F(Services, ScheduledNotificationsOutliveTheProcess) {
  // Its channel is not registered yet, so this one is dropped and does not count below.
  services->notifications.Schedule({.channel = "main", .title = "before its channel"});
  services->notifications.RegisterChannel({.id = "main"});
  const int first = services->notifications.Schedule({.channel = "main", .title = "first"});
  services->notifications.Schedule({.channel = "main", .title = "second", .fireTime = clock.UtcNow()});
  Start("phone");
  // Numbers given out before the restart must still name the same notification.
  services->notifications.Cancel(first);
  ASSERT_EQ(services->notifications.Scheduled().size(), 1u);
  // The clock belongs to the fixture and nobody has stepped it, so now is still the time that was
  // scheduled.
  EXPECT_EQ(services->notifications.Scheduled()[0].fireTime, clock.UtcNow());
  services->notifications.CancelAll();
  Start("phone");
  EXPECT_TRUE(services->notifications.Scheduled().empty());
}

}  // namespace Vexo
