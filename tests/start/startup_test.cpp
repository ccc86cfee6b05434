#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/config/config_service.h"
#include "app/content/content_configuration.h"
#include "app/core/game_settings.h"
#include "app/life/reload_application_command.h"
#include "platform/base/text.h"
#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"
#include "platform/headless/headless.h"
#include "start/bootstrap.h"
#include "start/game_components.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace fs = std::filesystem;

// The application from its very first moment, so that a test can first arrange the world around it.
class StartupTest : public testing::Test {
 protected:
  StartupTest() { Turn(); }

  // The next process on the same device. The servers are those that the build has packed.
  void Turn() {
    RegisterGameComponents();
    app.reset();
    app.emplace(HeadlessSetup{.deviceFolder = folder / "device", .serverFolder = folder / "server"});
  }
  void Start() {
    app->application.Start();
    app->RunUntil([this] { return HasGameStarted(); }, 30);
    app->Step();
  }

  bool Has(const std::string& command) const { return CountOf("Executing command: " + command) > 0; }
  std::size_t CountOf(const std::string& line) const {
    const std::vector<std::string> lines = app->log.Lines(LogKind::Log);
    return static_cast<std::size_t>(std::count(lines.begin(), lines.end(), line));
  }

  // Puts the packed configuration set on the server, as another version and for other applications.
  void OfferSet(int version, const std::string& minimum, const std::string& recommended) {
    const fs::path web = ContentBesideProgram().parent_path() / "web";
    const std::string address = ContentConfiguration::Load(app->content).configurationServer;
    const fs::path place = fs::path(address.substr(address.find("://") + 3)) / "release/config_set.json";
    const fs::path file = folder / "server/hosts" / place;
    Json set = Json::Parse(ReadFile(web / place).value());
    set["Version"] = version;
    set["GameVersionConfig"]["Android"]["MinVersion"] = minimum;
    set["GameVersionConfig"]["Android"]["RecommendedVersion"] = recommended;
    WriteFile(file, set.Text());
    WriteFile(file.string() + ".version", std::to_string(version));
  }
  IConfigService& Config() { return *Run::Current().Get<Container>().Get<IConfigService>(); }

  TemporaryFolder folder;
  std::optional<Headless> app;
};

TEST_F(StartupTest, GoesItsStepsInOrderWithoutANetwork) {
  app->hasNetwork = false;
  app->services.database.Connect(false);
  Start();
  std::string order;
  for (const std::string& line : app->log.Lines(LogKind::Log))
    if (line.starts_with("Executing command: ") && !line.ends_with(" DownloadCommandAsync"))
      order += line.substr(19) + "\n";
  EXPECT_EQ(order,
            "BindDependenciesCommand\n"
            "InitLifeCycleServiceCommand\n"
            "InitGlobalErrorHandlerCommand\n"
            "TryAuthenticateUserCommandAsync\n"
            "InitBaseServicesCommand\n"
            "CheckAssetBundleCompabilityCommand\n"
            "InitServicesCommandAsync\n"
            "CheckForForceUpdateCommandAsync\n"
            "AppTrackingTransparencyCommand\n"
            "InitStateServicesCommandAsync\n"
            "TrackingFirstTouchCommand\n"
            "MigrationCommand\n"
            "InitStateDependentServicesCommandAsync\n"
            "StartSessionCommand\n"
            "TrackingSessionCommand\n"
            "RunTestLabCommand\n"
            "LoadMapCommandAsync\n"
            "PrepareRemoteContentCommandAsync\n");
  EXPECT_THAT(app->server.Calls(), IsEmpty());
  EXPECT_THAT(app->services.crashReports.Reports(), IsEmpty());
}

TEST_F(StartupTest, OffersToQuitWhenItCannotBegin) {
  app->services.crashReports.check.Script({.result = "UnavailableDisabled"});
  app->application.Start();
  app->Run(1);
  const std::string reason = "Could not resolve all Firebase dependencies: UnavailableDisabled";
  EXPECT_FALSE(Has("TryAuthenticateUserCommandAsync"));
  EXPECT_EQ(app->services.crashReports.Reports().at(0).message, reason);
  app->Tap("ReleaseError/Panel/Buttons/Quit");
  app->Run(0.1);
  EXPECT_TRUE(app->application.IsOver());
}

// Few services stand by then, and all are told to end.
TEST_F(StartupTest, AnErrorOnTheWayOffersToBeginAnew) {
  app->errorsAreExpected = true;
  app->application.Start();
  app->RunUntil([this] { return Has("TryAuthenticateUserCommandAsync"); });
  LogError("the curtain is stuck");
  app->Run(0.2);
  app->Tap("ReleaseError/Panel/Buttons/Restart");
  app->RunUntil([this] { return CountOf("Executing command: BindDependenciesCommand") == 2; });
  app->Run(1);
  EXPECT_NE(app->Find("MapUi"), nullptr);
  EXPECT_EQ(app->Find("ReleaseError"), nullptr);
}

// The restart comes with a tap, and a wait of the start-up ends later in that frame.
TEST_F(StartupTest, ARestartOnTheWayEndsInNoError) {
  const auto begin = [this] {
    app.reset();
    for (const char* name : {"device", "server"}) fs::remove_all(folder / name);
    Turn();
    app->services.database.read.Script({.isSilent = true, .isLasting = true});
    app->application.Start();
  };
  begin();
  int frames = 0;
  for (; !Has("InitStateDependentServicesCommandAsync"); frames++) app->Step();
  begin();
  for (int i = 1; i < frames; i++) app->Step();
  EXPECT_FALSE(Has("InitStateDependentServicesCommandAsync"));
  Run::Current().On(Stage::Input,
                    [] { Run::Current().Get<Container>().Create<ReloadApplicationCommand>()->Execute(); });
  app->Step();
  app->services.database.read.ClearScript();
  app->RunUntil([] { return HasGameStarted(); }, 30);
}

TEST_F(StartupTest, WaitsThreeSecondsForTheSignIn) {
  app->services.accounts.Choose("ada");
  app->services.accounts.SignOut();
  app->services.accounts.anonymousSignIn.Script({.result = AccountResult{}, .delay = 10});
  app->application.Start();
  app->RunUntil([this] { return Has("TryAuthenticateUserCommandAsync"); });
  const double begin = app->clock.RealTime();
  app->RunUntil([this] { return Has("InitBaseServicesCommand"); });
  EXPECT_NEAR(app->clock.RealTime() - begin, 3, 0.05);
  app->services.accounts.Choose("ada");
  app->Run(5);
  EXPECT_FALSE(app->device.preferences.Has("userId"));
  app->Run(3);
  EXPECT_EQ(app->device.preferences.Get("userId"), "ada");
}

TEST_F(StartupTest, GoesOnWhenNobodyCanBeSignedIn) {
  AccountFailure failure{.text = "The backend is asleep"};
  app->services.accounts.anonymousSignIn.Script({.result = AccountResult{AccountOutcome::Failed, {failure}}});
  Start();
  EXPECT_LT(app->clock.RealTime(), 2);
  EXPECT_THAT(app->log.Lines(LogKind::Warning), Contains("Couldn't authenticate: The backend is asleep"));
}

TEST_F(StartupTest, ANewerSetComesWithARestart) {
  Start();
  const int builtIn = Config().ConfigVersion();
  OfferSet(builtIn + 1, "1.0", "1.0");
  const Task<bool> news = Config().HasNewUpdate();
  app->RunUntil([&] { return news.IsOver(); });
  EXPECT_TRUE(news.Take());
  Run::Current().Get<Container>().Create<ReloadApplicationCommand>()->Execute();
  app->RunUntil([this] { return CountOf("Executing command: InitStateServicesCommandAsync") == 2; });
  EXPECT_EQ(Config().ConfigVersion(), builtIn + 1);
}

TEST_F(StartupTest, WhoNeedsAnUpdateStaysAtTheOffer) {
  OfferSet(100, "99.0", "99.0");
  app->application.Start();
  app->RunUntil([this] { return app->Find("PopupMessage") != nullptr; });
  app->Run(1);
  app->Tap("PopupMessage/Panel/Buttons/First");
  app->Run(5);
  EXPECT_THAT(app->openedUrls, ElementsAre(StartsWith("https://")));
  EXPECT_FALSE(Has("InitStateServicesCommandAsync"));
}

TEST_F(StartupTest, ARecommendedUpdateCanWait) {
  OfferSet(100, "1.0", "99.0");
  app->application.Start();
  app->RunUntil([this] { return app->Find("PopupMessage") != nullptr; });
  app->Run(1);
  app->Tap("PopupMessage/Panel/Buttons/First");
  app->RunUntil([this] { return Has("InitStateServicesCommandAsync"); });
  EXPECT_THAT(app->openedUrls, IsEmpty());
}

TEST_F(StartupTest, BundlesOfAnOldFormatGoOnce) {
  const std::string line = "AssetBundleFormatVersion previous: 0, new: 1. Clear cache.";
  app->device.files.Write("bundles/old_00.bundle", "of an old format");
  Start();
  EXPECT_EQ(CountOf(line), 1u);
  EXPECT_FALSE(app->process.bundles.Has("old", "00"));
  Turn();
  Start();
  EXPECT_EQ(CountOf(line), 0u);
}

}  // namespace Vexo::Pimlo
