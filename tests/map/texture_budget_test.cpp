/*
 * Travels through all locations in one session and checks that the textures in memory stay within
 * a fixed budget. For each location it loads the map and then a level, and records the highest
 * number of bytes seen along the way. Weak pointers to one texture of each map and each stage show
 * that the location before has been let go.
 */
#include "map/flow/load_map_command.h"
#include "platform/draw/texture_loader.h"
#include "puzzle/flow/level_commands.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {
namespace {

constexpr std::size_t budget = 200'000'000;  // bytes

// Each location with the name of its pictures.
constexpr std::pair<const char*, const char*> tour[] = {
    {"000_vnq_tutorial", "windmill_hill"}, {"001_vnq_zandrel", "zandrel"}, {"002_vnq_velmora", "velmora"},
    {"003_vnq_desert", "sandpit"},         {"004_vnq_qasreen", "qasreen"}, {"005_vnq_catacombs", "catacombs"},
    {"006_zdm_zandrel", "zandrel_night"},  {"007_zdm_ostrel", "ostrel"},   {"008_zdm_morvessa", "morvessa"}};

class TextureBudgetTest : public SmallTourTest {
 protected:
  TextureBudgetTest() {
    config = BuiltInGameConfig();
    config.albums = {{"intro", true, {}}, {"album_season_1", false, {}}, {"album_season_2", false, {}}};
    maps.clear();
    for (const auto& [id, pictures] : tour) {
      // The size of maps is the number of locations added so far, so it must be read before the
      // push below. The first location goes to album 0, the next five to album 1 and the last
      // three to album 2.
      config.albums[maps.empty() ? 0 : maps.size() < 6 ? 1 : 2].maps.push_back({id});
      maps.push_back(
          {.id = id, .levels = {{.levelId = "l_0001", .stageId = std::string("stage_") + pictures}}});
    }
  }

  // A screen that was opened once stays loaded, so the worst case is a player who has seen them all.
  void HoldEveryScreen() {
    const std::filesystem::path folder = ContentBesideProgram() / "scenes";
    for (const auto& entry : std::filesystem::directory_iterator(folder))
      if (entry.is_regular_file())
        screens.push_back(game->app.content.Get<Template>(entry.path().stem().string()));
  }

  void Watch(const Task<>& task) {
    game->RunUntil(
        [&] {
          // Measured while the task is still running, so a peak in the middle of loading counts
          // even if memory falls again before the end.
          most = std::max(most, Run::Current().Get<TextureLoader>().Bytes());
          return task.IsOver();
        },
        60);
    // Passes on an error of the task, which would otherwise go unnoticed here.
    task.Take();
  }

  std::vector<Asset<Template>> screens;
  std::size_t most = 0;
};

TEST_F(TextureBudgetTest, HoldsOnAJourneyThroughAllLocations) {
  Start();
  HoldEveryScreen();
  // Weak, so that the test itself keeps no texture alive. In the first round both are empty and
  // count as expired.
  std::weak_ptr<const Texture> diorama, stageSet;  // of the location before
  for (const auto& [id, pictures] : tour) {
    SCOPED_TRACE(id);
    Watch(Create<LoadMapCommandAsync>()->Init({.mapId = id, .debug = true, .skipPopups = true}).Execute());
    EXPECT_TRUE(diorama.expired());
    diorama = game->app.content.Get<Sprite>(std::string("places/") + pictures + "/sky")->texture;
    ASSERT_FALSE(diorama.expired());

    Create<CreateAndBindDedoduvaSessionCommand>()->Init(Level(0)).Execute();
    Watch(Create<LoadDedoduvaCommandAsync>()->Execute());
    EXPECT_TRUE(stageSet.expired());
    stageSet = game->app.content.Get<Sprite>(std::string("sets/") + pictures + "/backdrop")->texture;
    // The peak is never reset, so it covers the whole journey up to here, with the held screens
    // included.
    EXPECT_LE(most, budget);
  }
  RecordProperty("megabytes", static_cast<int>(most / 1'000'000));
}

}  // namespace
}  // namespace Vexo::Pimlo
