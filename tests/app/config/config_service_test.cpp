#include "app/config/config_service.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/config/app_info.h"
#include "app/life/connectivity_service.h"
#include "platform/base/text.h"
#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"
#include "platform/headless/headless.h"
#include "tests/support/await.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

static const std::string server = "https://configuration.example/release/config_set.json";

static const std::string podium =
    R"({"Id": "other", "Levels": [{"Type": "Hard"}], "KeySights": [], "LootTables": []})";

static std::string SetText(int version, const std::string& minimum = "1.0",
                           const std::string& config = R"({"Content": {"Format": 7}})") {
  Json set;
  set["Version"] = version;
  set["GameVersionConfig"]["Android"]["MinVersion"] = minimum;
  set["GameConfig"] = EncodeBase64(config);
  set["Maps"]["podium"] = EncodeBase64(podium);
  set["Catalogs"]["android"] = Json::Object{{"podium", "0a1b"}, {"../podium", "0a1b"}, {"tower", "../1"}};
  return set.Text();
}

// An application of version 1.5.0 that came with the set 10, and starts again and again on one device.
class ConfigServiceTest : public testing::Test {
 protected:
  ConfigServiceTest() { BringAlong(10); }

  void BringAlong(int version) {
    const std::filesystem::path texts = folder / "content/texts";
    WriteFile(texts / "app_info.json", R"({"BuildEnvironment": 3, "Version": "1.5.0"})");
    WriteFile(texts / "ContentConfiguration.json",
              R"({"ConfigurationServer": "https://configuration.example"})");
    WriteFile(texts / "Configs/config_version.txt", " " + std::to_string(version) + "\n");
    WriteFile(texts / "Configs/game_version_config.json", R"({"Android": {"MinVersion": "1.2"}})");
    WriteFile(texts / "Configs/game_config.json", R"({"Content": {"Format": 3}})");
    WriteFile(texts / "Configs/Maps/podium.json", R"({"Id": "podium", "Levels": [{"LevelId": "l_0001"}]})");
    WriteFile(texts / "Configs/catalogs_android.json", R"({"podium": "00ff"})");
    WriteFile(texts / "Configs/catalogs_ios.json", "{}");
  }

  void Offer(const std::string& version, const std::string& set) {
    WriteFile(folder / "server/hosts/configuration.example/release/config_set.json.version", version);
    WriteFile(folder / "server/hosts/configuration.example/release/config_set.json", set);
  }

  void Start() {
    app.reset();
    app.emplace(HeadlessSetup{.deviceFolder = folder / "device",
                              .serverFolder = folder / "server",
                              .contentFolder = folder / "content"});
    Container& container = Run::Current().Get<Container>();
    container.Bind<AppInfo>();
    container.Bind<IConnectivityService>().To<FirebaseConnectivityService>();
    container.Bind<IConfigService>().To<RemoteConfigService>();
    if (prepare) prepare();
    service = container.Get<IConfigService>();
    Await(*app, service->Init());
  }

  std::vector<std::string> Warnings() const { return app->log.Lines(LogKind::Warning); }
  const std::vector<std::string>& Requests() const { return app->server.Calls(); }

  TemporaryFolder folder;
  std::function<void()> prepare;  // the next start
  std::optional<Headless> app;
  IConfigService* service = nullptr;
};

TEST_F(ConfigServiceTest, StartsWithoutAServer) {
  prepare = [this] { app->hasNetwork = false; };
  Start();
  EXPECT_EQ(service->ConfigVersion(), 10);
  EXPECT_EQ(service->GetConfig().content.assetBundleFormatVersion, 3);
  EXPECT_EQ(service->GetConfig().globalConstants.pushNotificationsMinLevel, 11);
  EXPECT_FALSE(service->GetConfig().restedBonus);
  EXPECT_EQ(service->TryGetMapConfig("podium")->levels.at(0).levelId, "l_0001");
  EXPECT_EQ(*service->GetCatalogsFileNames("Android").Find("podium"), "catalog_podium_00ff.json");
  EXPECT_EQ(service->PlatformVersionConfig().minVersion, Version(1, 2));
  EXPECT_TRUE(Requests().empty());
  EXPECT_THAT(Warnings(), Contains("No internet connection"));
}

TEST_F(ConfigServiceTest, TakesANewerSetAndKeepsIt) {
  Offer(" 13\n", SetText(13));
  Start();
  EXPECT_EQ(service->ConfigVersion(), 13);
  EXPECT_EQ(service->GetConfig().content.assetBundleFormatVersion, 7);
  ASSERT_NE(service->TryGetMapConfig("podium"), nullptr);
  EXPECT_EQ(service->TryGetMapConfig("podium")->levels.at(0).type, MapLevelType::Hard);
  EXPECT_EQ(service->GetCatalogsFileNames("Android").Count(), 1u)
      << "names that leave the folder are no names";
  EXPECT_EQ(app->device.preferences.Get("FetchedConfigSet"), SetText(13));

  Start();
  EXPECT_EQ(service->ConfigVersion(), 13);
  EXPECT_THAT(Requests(), testing::ElementsAre("GET " + server + ".version"));

  BringAlong(14);
  Start();
  EXPECT_EQ(service->ConfigVersion(), 14);
  EXPECT_FALSE(app->device.preferences.Has("FetchedConfigSet"));
}

TEST_F(ConfigServiceTest, AnUploadHalfDoneNeverMakesItRestart) {
  Offer("13", SetText(12));
  Start();
  EXPECT_EQ(service->ConfigVersion(), 10);
  EXPECT_FALSE(Await(*app, service->HasNewUpdate()));
  EXPECT_THAT(Warnings(), Contains(StartsWith("Expected remote config set version '13' does not match the "
                                              "downloaded file '12'.")));
  EXPECT_FALSE(app->device.preferences.Has("FetchedConfigSet"));

  Offer("13", SetText(13));
  EXPECT_TRUE(Await(*app, service->HasNewUpdate()));
  EXPECT_EQ(service->ConfigVersion(), 10) << "changes with the next start";
  Start();
  EXPECT_EQ(service->ConfigVersion(), 13);
  EXPECT_FALSE(Await(*app, service->HasNewUpdate()));
}

TEST_F(ConfigServiceTest, BrokenSetsAreReportedAndLeftAlone) {
  const std::string whole = SetText(13);
  const std::string noCards = ReplaceAll(podium, "LootTables", "LootTable");
  for (const std::string& broken :
       {ReplaceAll(whole, R"("GameConfig":")", R"("GameConfig":"§)"), whole.substr(0, whole.size() / 2),
        SetText(13, "1.0", "{\"Albums\": 3}"), std::string(R"({"Version": 13})"),
        ReplaceAll(whole, "GameVersionConfig", "ForWhom"),
        ReplaceAll(whole, EncodeBase64(podium), EncodeBase64(noCards))}) {
    Offer("13", broken);
    Start();
    EXPECT_EQ(service->ConfigVersion(), 10);
    ASSERT_EQ(app->services.crashReports.Reports().size(), 1u) << broken;
    EXPECT_THAT(app->services.crashReports.Reports()[0].message,
                StartsWith("(silent)Remote config is invalid (v13): "));
    EXPECT_FALSE(app->device.preferences.Has("FetchedConfigSet"));

    const std::size_t requests = Requests().size();
    EXPECT_FALSE(Await(*app, service->HasNewUpdate())) << "a restart would bring it again";
    EXPECT_THAT(std::vector(Requests().begin() + static_cast<std::ptrdiff_t>(requests), Requests().end()),
                testing::ElementsAre("GET " + server + ".version"));
  }
}

TEST_F(ConfigServiceTest, AKeptSetThatCantBeReadIsForgotten) {
  for (const std::string& broken :
       {std::string(R"({"Version": 12})"), SetText(12, "1.0", "{"), std::string("no JSON at all")}) {
    prepare = [&] { app->device.preferences.Set("FetchedConfigSet", broken); };
    Start();
    EXPECT_EQ(service->ConfigVersion(), 10);
    EXPECT_EQ(service->PlatformVersionConfig().minVersion, Version(1, 2));
    EXPECT_FALSE(app->device.preferences.Has("FetchedConfigSet"));
  }
}

// The server still offers the set, so the game would restart without end.
TEST_F(ConfigServiceTest, AKeptSetThatWasRefusedIsNoNews) {
  const std::string broken = ReplaceAll(SetText(12), "GameVersionConfig", "ForWhom");
  Offer("12", broken);
  prepare = [&] { app->device.preferences.Set("FetchedConfigSet", broken); };
  Start();
  EXPECT_FALSE(Await(*app, service->HasNewUpdate()));
}

TEST_F(ConfigServiceTest, ASetForANewerApplicationOnlyAsksForIt) {
  Offer("13", SetText(13, "1.5.1"));
  Start();
  EXPECT_EQ(service->ConfigVersion(), 10);
  EXPECT_EQ(service->PlatformVersionConfig().minVersion, Version(1, 5, 1));
  EXPECT_FALSE(Await(*app, service->HasNewUpdate()));
}

TEST_F(ConfigServiceTest, TriesThreeTimes) {
  Offer("13", SetText(13));
  prepare = [this] { app->server.Script(server, {{.status = 500}, {.status = 0}, {.body = SetText(13)}}); };
  Start();
  EXPECT_EQ(service->ConfigVersion(), 13);
  EXPECT_THAT(Warnings(), testing::ElementsAre("Retry 2/3", "Retry 3/3"));

  Offer("14", SetText(14));
  prepare = [this] { app->server.Script(server, {{.status = 500}}); };
  Start();
  EXPECT_EQ(service->ConfigVersion(), 13);
  EXPECT_THAT(Warnings(), Contains("'" + server + "' returned response code: 500"));
}

// The time-out holds for each try.
TEST_F(ConfigServiceTest, ASilentServerCostsNineSeconds) {
  prepare = [this] { app->server.Script(server + ".version", {{.body = "13", .stallsAfter = 1}}); };
  Start();
  EXPECT_EQ(service->ConfigVersion(), 10);
  EXPECT_NEAR(app->clock.RealTime(), 9, 0.2);
}

TEST_F(ConfigServiceTest, ASlowAnswerAboutNewsCountsAtTheNextQuestion) {
  Start();
  Offer("13", SetText(13));
  app->server.Script(server + ".version", {{.body = "13", .delay = 2.5}});
  const double start = app->clock.RealTime();
  EXPECT_FALSE(Await(*app, service->HasNewUpdate()));
  EXPECT_NEAR(app->clock.RealTime() - start, 1.5, 0.1);
  app->Run(5);
  EXPECT_TRUE(Await(*app, service->HasNewUpdate()));
}

TEST(GameVersionConfig, KeepsMajorAndMinorOfWhatItIsGiven) {
  PlatformVersionConfig given{.minVersion = Version(1, 5, 3), .recommendedVersion = Version(1, 6)};
  GameVersionConfig config;
  config.SetPlatformVersionConfig(given);
  EXPECT_EQ(config.android.minVersion, Version(1, 5, 0, 0));
  EXPECT_EQ(config.android.recommendedVersion, Version(1, 6, 0, 0));
  EXPECT_EQ(given.minVersion, Version(1, 5, 3));
}

}  // namespace Vexo::Pimlo
