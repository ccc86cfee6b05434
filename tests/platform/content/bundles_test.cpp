#include "platform/content/bundles.h"

#include <gtest/gtest.h>

#include "platform/base/error.h"
#include "platform/content/content.h"
#include "platform/content/packing.h"
#include "platform/device/files.h"
#include "platform/device/local_server.h"
#include "platform/device/temporary_folder.h"

namespace Vexo {

namespace fs = std::filesystem;

// An application with texts of its own, and a server that offers other ones.
class Bundles : public testing::Test {
 protected:
  static constexpr const char* address = "https://content.example/Android";

  void SetUp() override {
    WriteFile(folder / "content/texts/en.txt", "built in");
    WriteFile(folder / "content/texts/tales/red.txt", "built in");
    content.emplace(folder / "content", &cache);
  }

  // Gives the catalog's file.
  fs::path Offer(const std::map<std::string, std::string>& files, const std::string& id = "Localization") {
    const TemporaryFolder studio;
    std::vector<std::string> addresses;
    for (const auto& [path, text] : files) {
      WriteFile(studio / path, text);
      addresses.push_back(Package::AddressOf(path));
    }
    CatalogPlan plan;
    plan[id] = addresses;
    return PackCatalogs(FolderPackage(studio.Path()), plan, folder / "server/content.example/Android",
                        address)
        .files.back();
  }

  fs::path FileOf(const Bundle& bundle) const {
    return folder / ("data/bundles/" + bundle.name + "_" + bundle.hash + ".bundle");
  }

  template <class T>
  T Wait(const Task<T>& task) {
    Pass(0.2);
    EXPECT_TRUE(task.IsOver());
    return task.Take();
  }
  void Pass(double seconds) {
    for (double end = clock.RealTime() + seconds; clock.RealTime() < end;) {
      clock.Step(0.1);
      http.Deliver();
      run.Frame(0.1);
    }
  }
  void Download(const Catalog& catalog) {
    for (const Bundle& bundle : catalog.bundles) {
      const Request request = cache.Store(bundle.location, bundle.name, bundle.hash);
      Pass(0.2);
      EXPECT_FALSE(request.HasFailed()) << request.ErrorText();
    }
  }

  TemporaryFolder folder;
  SteppedClock clock{DateTime::OfUnixSeconds(0)};
  LocalServer server{folder / "server", clock};
  Files files{folder / "data", folder / "packed"};
  Http http{files, server};
  BundleCache cache{files, http};
  Vexo::Run run;
  std::optional<Content> content;
};

TEST_F(Bundles, TheNewestCatalogComesFirst) {
  const auto first = Wait(content->LoadCatalog(Offer({{"texts/en.txt", "first"}})));
  ASSERT_EQ(first->bundles.size(), 1u);
  EXPECT_EQ(*content->Get<std::string>("en"), "built in") << "nothing is downloaded by itself";

  Download(*first);
  EXPECT_TRUE(cache.Has(first->bundles[0].name, first->bundles[0].hash));
  const Asset<std::string> text = content->Get<std::string>("en");
  EXPECT_EQ(*text, "first");
  EXPECT_EQ(*content->BuiltInText("en"), "built in");
  EXPECT_EQ(*content->Get<std::string>("tales/red"), "built in");

  const auto second = Wait(content->LoadCatalog(Offer({{"texts/en.txt", "second"}})));
  EXPECT_NE(first->bundles[0].hash, second->bundles[0].hash);
  Download(*second);
  EXPECT_EQ(*content->Get<std::string>("en"), "second");
  EXPECT_EQ(*text, "first");

  content->RemoveCatalog(second);
  EXPECT_EQ(content->Get<std::string>("en"), text);
  content->RemoveCatalog(first);
  EXPECT_EQ(content->LoadedBundles(), (std::vector<std::string>{"Localization", "Localization"}));
  content->UnloadBundle("Localization");
  content->UnloadBundle("Localization");
  EXPECT_TRUE(content->LoadedBundles().empty());
  EXPECT_EQ(*content->Get<std::string>("en"), "built in");
  EXPECT_TRUE(cache.Clear());
  EXPECT_FALSE(cache.Has(first->bundles[0].name, first->bundles[0].hash));
}

TEST_F(Bundles, AStoredBundleNeedsNoServer) {
  const auto catalog = Wait(content->LoadCatalog(Offer({{"texts/en.txt", "text"}})));
  const Bundle& bundle = catalog->bundles[0];
  const fs::path packed = folder / "packed/RemoteBundles/Android/a.bundle";
  fs::create_directories(packed.parent_path());
  fs::copy_file(folder / "server" / bundle.location.substr(8), packed);

  server.isReachable = false;
  EXPECT_FALSE(cache.Store(packed, bundle.name, bundle.hash).IsDone());
  const Request carried = cache.Store(packed, bundle.name, bundle.hash);
  Pass(0.1);
  EXPECT_FALSE(carried.HasFailed());
  EXPECT_TRUE(cache.Store(bundle.location, bundle.name, bundle.hash).IsDone());
  EXPECT_EQ(*content->Get<std::string>("en"), "text");
  EXPECT_TRUE(server.Calls().empty());
}

TEST_F(Bundles, ABrokenOneIsFetchedAgain) {
  const auto catalog = Wait(content->LoadCatalog(Offer({{"texts/en.txt", std::string(5000, 'x')}})));
  const Bundle& bundle = catalog->bundles[0];
  const std::string whole = *ReadFile(folder / "server" / bundle.location.substr(8));
  for (const std::string& bytes :
       {std::string("<html>Log in to the hotel's network</html>"), std::string(),
        whole.substr(0, whole.size() / 2), WriteBundle({{"texts/en.txt", std::string(4999, 'x') + "y"}})}) {
    server.Script(bundle.location, {{.body = bytes}});
    Download(*catalog);
    EXPECT_EQ(*content->Get<std::string>("en"), "built in");
    EXPECT_FALSE(cache.Has(bundle.name, bundle.hash));
  }
  server.ClearScripts();
  fs::create_directories(FileOf(bundle));  // A folder can't be read as a file, like one on a worn-out disk.
  EXPECT_EQ(*content->Get<std::string>("en"), "built in");
  Download(*catalog);
  EXPECT_EQ(content->Get<std::string>("en")->size(), 5000u);
}

TEST_F(Bundles, OneThatUnpacksToTooMuchIsRefused) {
  const auto catalog =
      Wait(content->LoadCatalog(Offer({{"texts/en.txt", "small"}, {"texts/de.txt", "klein"}})));
  Download(*catalog);
  EXPECT_NE(BundleCache(files, http, 10).Open(catalog->bundles[0]), nullptr);
  EXPECT_EQ(BundleCache(files, http, 9).Open(catalog->bundles[0]), nullptr);
}

TEST_F(Bundles, WhatTheDiskDoesNotTakeIsPlayedFromMemory) {
  WriteFile(folder / "data/bundles", "Here is no room for a folder");
  const auto catalog = Wait(content->LoadCatalog(Offer({{"texts/en.txt", "downloaded"}})));
  Download(*catalog);
  EXPECT_TRUE(cache.Has(catalog->bundles[0].name, catalog->bundles[0].hash));
  EXPECT_EQ(*content->Get<std::string>("en"), "downloaded");
}

TEST_F(Bundles, CatalogsFromOutsideAreChecked) {
  const auto errorOf = [&](std::string_view text) -> std::string {
    WriteFile(folder / "c.json", text);
    try {
      ReadCatalog(folder / "c.json");
    } catch (const Error& error) {
      return error.what();
    }
    return {};
  };
  const std::string file = (folder / "c.json").string();
  EXPECT_EQ(errorOf(R"({"bundles": [{"name": "a_b", "hash": "0f"}]})"), "");
  EXPECT_EQ(errorOf(R"({"bundles": [{"name": "../../a", "hash": "0f"}]})"),
            file + ": \"../../a\" with the hash \"0f\" can't be the name of a bundle");
  EXPECT_EQ(errorOf(R"({"bundles": [{"name": "a", "hash": ""}]})").find(file), 0u);
  EXPECT_EQ(errorOf(R"({"bundles": [{"name": 3}]})"),
            file + ": bundles[0].name: expected a text, found a whole number");
  EXPECT_THROW(cache.Store("https://a", "..", "0f"), Error);

  EXPECT_EQ(Wait(content->LoadCatalog(folder / "absent.json")), nullptr);
  EXPECT_TRUE(content->Catalogs().empty());
}

TEST_F(Bundles, PackingIsRepeatable) {
  const fs::path first = Offer({{"texts/en.txt", "a"}, {"texts/de.txt", "b"}});
  EXPECT_EQ(ReadCatalog(first).bundles[0].hash, "2d7d45b2006cb83c1f5aa599b7cb7c6b")
      << "Released games know it by this hash";
  EXPECT_EQ(Offer({{"texts/en.txt", "a"}, {"texts/de.txt", "b"}}), first);
  EXPECT_NE(Offer({{"texts/en.txt", "a"}, {"texts/de.txt", "c"}}), first);

  CatalogPlan plan;
  plan["Maps"] = {"tales/", "en"};
  const FolderPackage own(folder / "content");
  EXPECT_EQ(ReadCatalog(PackCatalogs(own, plan, folder / "out", address).files.back()).bundles[0].addresses,
            (std::vector<std::string>{"en", "tales/red"}));
  plan["Maps"] = {"tales/blue"};
  EXPECT_THROW(PackCatalogs(own, plan, folder / "out", address), Error);

  const StreamingBundlesManifest manifest({"/a/catalog_m_0f.json", "/a/m_0f.bundle"});
  EXPECT_EQ(WriteJson(manifest), R"({"Catalogs":["catalog_m_0f.json"],"Bundles":["m_0f.bundle"]})");
  EXPECT_THROW(StreamingBundlesManifest({"/a/readme.txt"}), Error);
}

}  // namespace Vexo
