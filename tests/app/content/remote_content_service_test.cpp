/*
 * Plays the way of remote content from a packed version to a text that the application reads.
 * Upload packs a tale for the fake server, CarryAlong puts such a version into the application's
 * own content, and Start runs a process whose configuration wants a given version. The tests then
 * unpack, download and swap through RemoteContentService, with server, disk and clock under their
 * control. Tale shows which version wins, and reports collects the errors that the service tells.
 * The last test drives the download command without the service.
 */
#include "app/content/remote_content_service.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/base/text.h"
#include "platform/content/packing.h"
#include "platform/device/files.h"
#include "platform/device/temporary_folder.h"
#include "platform/headless/headless.h"
#include "platform/record/record.h"
#include "tests/support/await.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::HasSubstr;

namespace fs = std::filesystem;

// An application with a tale of its own, and a server that has newer ones.
class RemoteContentTest : public testing::Test {
 protected:
  // This text is what Tale gives as long as no loaded catalog offers another.
  RemoteContentTest() { WriteFile(folder / "content/texts/tale.txt", "built in"); }

  // Puts another version of the tale on the server. The catalog "tales" has one bundle.
  PackedContent Upload(const std::string& tale) {
    // The studio is just the source of the packing. The results go to the server folder, under the
    // host's name, where later requests look for them.
    const TemporaryFolder studio;
    WriteFile(studio / "texts/tale.txt", tale);
    CatalogPlan plan;
    plan["tales"] = {"tale"};
    return PackCatalogs(FolderPackage(studio.Path()), plan, folder / "server/hosts/content.example/Android",
                        "https://content.example/Android");
  }
  // Call it before Start, so that the process finds the bundles and their manifest in its content
  // folder.
  void CarryAlong(const PackedContent& packed) {
    const fs::path carried = folder / "content/RemoteBundles/Android";
    fs::create_directories(carried);
    for (const fs::path& file : packed.files) fs::copy_file(file, carried / file.filename());
    WriteFile(carried / "bundles_manifest.json", WriteJson(StreamingBundlesManifest(packed.files)));
  }

  // The process, with a configuration that wants this version.
  void Start(const PackedContent& wanted) {
    app.reset();
    // The three folders belong to the fixture, not to the process, so a second Start finds what
    // the first one stored on the device.
    app.emplace(HeadlessSetup{.deviceFolder = folder / "device",
                              .serverFolder = folder / "server",
                              .contentFolder = folder / "content"});
    Configure(wanted);
  }
  void Configure(const PackedContent& wanted) {
    // A new service knows nothing of its predecessor's work, but the container and the loaded
    // content of the process are still there.
    service = Run::Current().Get<Container>().Create<RemoteContentService>();
    CatalogTable names;
    // The hash in this file name is what makes a version the wanted one. A loaded catalog with
    // another hash is outdated.
    names["tales"] = GetCatalogFileName("tales", *wanted.hashes.Find("tales"));
    service->Init({.remoteLoadPath = "https://content.example"}, names, false,
                  [this](const ErrorText& error) { reports.push_back(error.message); });
  }

  std::string Tale() { return *app->content.Get<std::string>("tale"); }
  // Relies on the plan in Upload, which gives the catalog a single bundle.
  static std::string LocationOf(const RemoteContentService::Catalog& catalog) {
    return catalog->bundles.at(0).location;
  }

  // Declared first and so destroyed last: the process is gone before its folders are.
  TemporaryFolder folder;
  std::optional<Headless> app;
  std::shared_ptr<RemoteContentService> service;
  std::vector<std::string> reports;
};

TEST_F(RemoteContentTest, InstallsWhatTheApplicationCarriesAlong) {
  const PackedContent packed = Upload("carried along");
  CarryAlong(packed);
  Start(packed);
  Await(*app, service->UnpackStreamingContent());
  EXPECT_EQ(Tale(), "carried along");
  const RemoteContentService::Catalog catalog = service->FindLoadedCatalog("tales");
  EXPECT_TRUE(service->IsContentOffline(catalog));
  EXPECT_FALSE(service->IsLoadedCatalogOutdated(catalog));
  const std::string hash = *packed.hashes.Find("tales");
  EXPECT_EQ(app->device.files.Read("catalogs/catalog_tales_" + hash + ".hash"), hash);

  Configure(packed);  // as after a restart within the process
  Await(*app, service->UnpackStreamingContent());
  // The second service must find the catalog that is already loaded and not add it again. The
  // empty call list shows that neither round asked the server.
  EXPECT_EQ(app->content.Catalogs().size(), 1u);
  EXPECT_TRUE(app->server.Calls().empty());
  EXPECT_TRUE(reports.empty());
}

TEST_F(RemoteContentTest, ReplacesAnOldVersion) {
  CarryAlong(Upload("old"));
  Start(Upload("new"));
  Await(*app, service->UnpackStreamingContent());
  const auto old = service->FindLoadedCatalog("tales");
  EXPECT_EQ(Tale(), "old");
  EXPECT_TRUE(service->IsLoadedCatalogOutdated(old));
  // The path is sought for the wanted version, and the device has just the old one.
  EXPECT_TRUE(service->FindCatalogOfflinePath("tales").empty());

  const auto fresh = Await(*app, service->DownloadAndLoadCatalog("tales"));
  ASSERT_NE(fresh, nullptr);
  EXPECT_FALSE(service->IsContentOffline(fresh));
  EXPECT_EQ(Tale(), "old") << "until the bundle is here";
  std::vector<std::uint64_t> progress;
  service->onDownloading.Add([&](const std::string& name, std::uint64_t size, std::uint64_t downloaded) {
    EXPECT_EQ(name, fs::path(LocationOf(fresh)).stem());
    EXPECT_GT(size, 0u);
    // What is still to come, so a 0 in the list means that the end was reported too.
    progress.push_back(size - downloaded);
  });
  EXPECT_TRUE(Await(*app, service->DownloadContent(fresh)));
  EXPECT_THAT(progress, Contains(0u));
  // Both catalogs are loaded up to here. The swap must leave one catalog and one bundle, or old
  // versions would pile up in memory.
  service->SwapCatalogAndBundles(old, fresh);
  EXPECT_EQ(Tale(), "new");
  EXPECT_EQ(app->content.Catalogs().size(), 1u);
  EXPECT_EQ(app->content.LoadedBundles().size(), 1u);
  EXPECT_FALSE(service->FindCatalogOfflinePath("tales").empty());
}

TEST_F(RemoteContentTest, AnOutageCostsNothing) {
  const PackedContent packed = Upload("new");
  Start(packed);
  // First the catalog itself is out of reach, which gives null. Later the catalog is there and its
  // bundle is not, which gives false and leaves the built-in tale in use.
  app->server.isReachable = false;
  EXPECT_EQ(Await(*app, service->DownloadAndLoadCatalog("tales")), nullptr);
  app->server.isReachable = true;
  const auto catalog = Await(*app, service->DownloadAndLoadCatalog("tales"));
  app->server.isReachable = false;
  EXPECT_FALSE(Await(*app, service->DownloadContent(catalog)));
  EXPECT_FALSE(service->IsContentOffline(catalog));
  EXPECT_EQ(Tale(), "built in");
  // The null of a failed catalog load can be passed on without a check.
  EXPECT_FALSE(Await(*app, service->DownloadContent(nullptr)));
  EXPECT_EQ(Await(*app, service->DownloadAndLoadCatalog("unheard_of")), nullptr);
}

TEST_F(RemoteContentTest, ADamagedCatalogIsNone) {
  const PackedContent packed = Upload("new");
  Start(packed);
  Await(*app, service->DownloadAndLoadCatalog("tales"));
  const fs::path copy = service->FindCatalogOfflinePath("tales");
  const std::string text = app->device.files.Read(copy).value();
  // Half a catalog can't be parsed. The other one has the same length and is still well formed, so
  // neither length nor syntax gives it away.
  for (const std::string& damaged :
       {text.substr(0, text.size() / 2), ReplaceAll(text, "content.example", "kontent.example")}) {
    app->device.files.Write(copy, damaged);
    EXPECT_TRUE(service->FindCatalogOfflinePath("tales").empty());
  }
  app->device.files.Delete(copy);
  app->device.files.MakeFolder(copy);  // It can't be read as a file.
  EXPECT_TRUE(service->FindCatalogOfflinePath("tales").empty());
}

TEST_F(RemoteContentTest, ADamagedBundleIsFetchedAgain) {
  const PackedContent packed = Upload("new");
  Start(packed);
  const auto catalog = Await(*app, service->DownloadAndLoadCatalog("tales"));
  ASSERT_TRUE(Await(*app, service->DownloadContent(catalog)));
  const fs::path bundle = "bundles/" + fs::path(LocationOf(catalog)).filename().string();
  ASSERT_TRUE(app->device.files.Exists(bundle));
  // The replacement is a well-formed bundle whose text differs in one letter, so being able to
  // open it proves nothing.
  app->device.files.Write(bundle, WriteBundle({{"texts/tale.txt", "nev"}}));

  // The new process has no bundle in memory and must judge by the file on the device.
  Start(packed);
  // Loaded straight from the stored file, without a request for the catalog.
  const auto next = Await(*app, app->content.LoadCatalog(service->FindCatalogOfflinePath("tales")));
  EXPECT_FALSE(service->IsContentOffline(next));
  EXPECT_TRUE(Await(*app, service->DownloadContent(next)));
  EXPECT_EQ(Tale(), "new");
}

// Neither the catalog nor its bundle can be written.
TEST_F(RemoteContentTest, AFullDiskKeepsNobodyFromWhatTheApplicationCarriesAlong) {
  const PackedContent packed = Upload("carried along");
  CarryAlong(packed);
  // Plain files stand where the two folders should be, so nothing can be written below them.
  for (const char* name : {"catalogs", "bundles"}) WriteFile(folder / "device/files" / name, "no folder");
  Start(packed);
  Await(*app, service->UnpackStreamingContent());
  EXPECT_EQ(Tale(), "carried along");
  // Counts as offline though nothing was stored, since the application has the bundle with it.
  EXPECT_TRUE(service->IsContentOffline(service->FindLoadedCatalog("tales")));
}

TEST_F(RemoteContentTest, GivesUpAServerThatFallsSilent) {
  Start(Upload("new"));
  const auto catalog = Await(*app, service->DownloadAndLoadCatalog("tales"));
  const std::string url = LocationOf(catalog);
  app->server.Script(url, {{.body = "abc"}, {.body = "abc", .stallsAfter = 1}});
  const double start = app->clock.RealTime();
  EXPECT_FALSE(Await(*app, service->DownloadContent(catalog)));
  // Measured on the application's clock: the download is given up after about ten seconds without
  // a new byte.
  EXPECT_NEAR(app->clock.RealTime() - start, 10, 0.5);

  // Slow is not silent.
  const std::string bundle = *ReadFile(folder / "server/hosts" / url.substr(8));
  // At 0.12 bytes a second a byte comes about every 8.3 seconds, just inside the limit of ten.
  // After 100 seconds the download must still be going on.
  app->server.Script(url, {{.body = bundle}, {.body = bundle, .bytesPerSecond = 0.12}});
  const Task<bool> slow = service->DownloadContent(catalog);
  app->Run(100);
  EXPECT_FALSE(slow.IsOver());
}

// As a player does who answers a call meanwhile.
TEST_F(RemoteContentTest, ARestInTheBackgroundIsNoSilence) {
  Start(Upload("new"));
  const auto catalog = Await(*app, service->DownloadAndLoadCatalog("tales"));
  const std::string bundle = *ReadFile(folder / "server/hosts" / LocationOf(catalog).substr(8));
  app->server.Script(LocationOf(catalog),
                     {{.body = bundle}, {.body = bundle}, {.body = bundle, .delay = 61}});
  const Task<bool> download = service->DownloadContent(catalog);
  app->Run(0.5);
  // One single frame of 60 seconds, as after a rest in the background. The last answer comes after
  // 61, so the download fails if the whole frame is counted as silence.
  app->Step(60);
  EXPECT_TRUE(Await(*app, download));
}

TEST_F(RemoteContentTest, ARestartEndsWhatIsOnItsWay) {
  const PackedContent packed = Upload("new");
  Start(packed);
  const auto catalog = Await(*app, service->DownloadAndLoadCatalog("tales"));
  app->server.Script(LocationOf(catalog),
                     {{.body = "abc"}, {.body = "abc"}, {.body = "abc", .stallsAfter = 1}});
  int reported = 0;
  service->onDownloading.Add([&](const std::string&, std::uint64_t, std::uint64_t) { reported++; });
  // Nobody holds the task any more, so the restart itself has to end it.
  service->DownloadContent(catalog).Detach();
  app->Run(1);
  // Makes sure that the download was really under way. Otherwise the silence after the restart
  // would prove nothing.
  EXPECT_GT(reported, 0);
  Run::Current().Restart();
  app->Step();
  reported = 0;
  // Twice the time after which a silent download gives up, so a survivor would have had its chance
  // to report.
  app->Run(20);
  EXPECT_EQ(reported, 0);
  EXPECT_EQ(app->Count().tasks, 0u);
}

TEST_F(RemoteContentTest, TwoCatalogsOfOneNameAreReported) {
  const PackedContent packed = Upload("new");
  Start(packed);
  const auto first = Await(*app, service->DownloadAndLoadCatalog("tales"));
  Await(*app, service->DownloadAndLoadCatalog("tales"));
  // The catalog that was loaded first remains the answer, and the second is reported instead of
  // taking its place.
  EXPECT_EQ(service->FindLoadedCatalog("tales"), first);
  EXPECT_THAT(reports, testing::ElementsAre("(log) 2 locators found for catalog: tales"));
}

// Several bundles tell their progress as if they were one file.
TEST(DownloadBundleGroup, CountsOverAllBundles) {
  Headless app;
  app.server.Script("https://content.example/a_1.bundle", {{.body = std::string(100, 'a')}});
  app.server.Script("https://content.example/b_2.bundle", {{.body = std::string(50, 'b')}});
  std::vector<AssetBundleInfo> bundles{{"https://content.example/a_1.bundle", "a", "1"},
                                       {"https://content.example/b_2.bundle", "b", "2"}};
  // The listener must be added before Execute, or it would miss the first progress.
  DownloadBundleGroupCommandAsync download(app.device.http, app.process.bundles, bundles, true);
  std::string progress;
  download.onDownloading.Add([&](const std::string& name, std::uint64_t size, std::uint64_t downloaded) {
    progress += name + std::to_string(downloaded) + "/" + std::to_string(size) + "\n";
  });
  Await(app, download.Execute());
  // The size is the sum of both bundles, 100 + 50 = 150, from the first report on, and the second
  // bundle goes on counting from 100. The name is a text of several lines with address, bundle
  // name and hash, taken apart from the location.
  EXPECT_EQ(
      progress,
      "<u>Address:</u>\nhttps://content.example\n<u>Bundle name:</u>\na\n<u>Bundle hash:</u>\n1\n100/150\n"
      "<u>Address:</u>\nhttps://content.example\n<u>Bundle name:</u>\nb\n<u>Bundle hash:</u>\n2\n150/150\n");
}

}  // namespace Vexo::Pimlo
