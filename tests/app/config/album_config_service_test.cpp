/*
 * Checks how the album service turns the configured albums and map documents into one ordered
 * list, with numbers for maps and levels. The fixture puts a written set in place of a loaded one,
 * binds it, and initializes the service. The set holds the awkward cases on purpose: a listed map
 * without a document, a document that no album lists, an inactive map, and an introduction that is
 * not listed first.
 */
#include "app/config/album_config_service.h"

#include <gtest/gtest.h>

#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "platform/headless/headless.h"
#include "platform/record/record.h"

namespace Vexo::Pimlo {

// Answers from a set that a test has written down.
class WrittenConfigService final : public ResourcesConfigService {
 public:
  // Fills the loaded set directly, so nothing has to be fetched. It must be called before the
  // album service is initialized.
  void Adopt(std::string_view config, const std::vector<std::string>& maps) {
    std::vector<MapConfig> documents;
    for (const std::string& map : maps) documents.push_back(ReadJson<MapConfig>(map));
    loadedSet = ConfigSet(1, {}, ReadJson<GameConfig>(config), std::move(documents), {});
  }
};

class AlbumTest : public testing::Test {
 protected:
  AlbumTest() {
    container.Bind<AppInfo>();
    auto config = std::make_shared<WrittenConfigService>();
    config->Adopt(R"({"Albums": [
                    {"Id": "first", "Maps": [{"Id": "a"}, {"Id": "lost"}, {"Id": "b"}]},
                    {"Id": "start", "IsIntro": true, "Maps": [{"Id": "intro"}]},
                    {"Id": "second", "Maps": [{"Id": "c", "IsActive": false}]}]})",
                  {R"({"Id": "a", "Levels": [{}, {"Type": "Challenge"}, {"Type": "Normal, Hard"}]})",
                   R"({"Id": "b", "Levels": [{"Type": "Tough"}, {"Type": "FromTheFuture"}]})",
                   R"({"Id": "c"})", R"({"Id": "intro", "Levels": [{}, {}]})", R"({"Id": "unlisted"})"});
    container.BindValue<IConfigService>(config);
    albums = container.Create<AlbumConfigService>();
    albums->Init();
  }

  Headless app;
  Container& container = Run::Current().Get<Container>();
  std::shared_ptr<AlbumConfigService> albums;
};

// The columns are map, index, first global level, first challenge and album. The introduction's
// two levels do not count, so "a" begins at 1. Its three levels are two ordinary ones and a
// challenge, so "b" begins at level 3 and challenge 2. The two levels of "b" raise both numbers by
// one, which gives "c" 4 and 3.
TEST_F(AlbumTest, TheIntroductionComesFirstAndCountsForItself) {
  std::string order;
  for (const MapConfig* map : albums->GetAvailableMapConfigs())
    order += map->id + " " + std::to_string(map->index) + " " + std::to_string(map->firstGlobalLevelNumber) +
             " " + std::to_string(map->firstChallengeLevelNumber) + " " + map->albumId + "\n";
  EXPECT_EQ(order,
            "intro 0 1 1 start\n"
            "a 1 1 1 first\n"
            "b 2 3 2 first\n"
            "c 3 4 3 second\n");
  // The map without a document is left out and reported, and the rest of the list is still built.
  EXPECT_EQ(app.services.crashReports.Reports().at(0).message, "(silent)Map config not found: lost");
}

TEST_F(AlbumTest, NeighboursEndWithTheList) {
  MapConfig& last = albums->LastAvailableMapConfig();
  // "c" is inactive, so "b" counts as the last available map. Yet "c" remains in the list and is
  // found as the neighbour of "b".
  EXPECT_EQ(last.id, "b");
  EXPECT_EQ(albums->GetNextMapConfig(last)->id, "c");
  // Beyond either end of the list there is a null pointer, which callers have to check.
  EXPECT_EQ(albums->GetNextMapConfig(*albums->GetNextMapConfig(last)), nullptr);
  EXPECT_EQ(albums->GetPreviousMapConfig(albums->FirstAvailableMapConfig()), nullptr);
  EXPECT_TRUE(albums->HasMapConfig("c"));
  // A document alone is not enough: a map exists for the service when an album lists it.
  EXPECT_FALSE(albums->HasMapConfig("unlisted"));
  EXPECT_FALSE(albums->HasMapConfig(""));
}

}  // namespace Vexo::Pimlo
