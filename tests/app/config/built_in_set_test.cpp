#include <gtest/gtest.h>

#include "app/config/album_config_service.h"
#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "platform/content/content.h"
#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

using namespace Platform;

// What the game comes with: a name without a thing would only show on the way to it.
TEST(BuiltInSet, NamesOnlyWhatExists) {
  Headless app;
  Container& container = Run::Current().Get<Container>();
  container.Bind<AppInfo>();
  container.Bind<IConfigService>().To<ResourcesConfigService>();
  auto* config = container.Get<IConfigService>();
  config->Init().Take();
  const auto albums = container.Create<AlbumConfigService>();
  albums->Init();

  EXPECT_EQ(albums->FirstAvailableMapConfig().id, "000_vnq_tutorial") << "where an empty saved game begins";
  std::size_t listed = 0;
  std::vector<std::string> catalogs{"Localization", "global_collectibles"};
  for (const AlbumConfig& album : config->GetConfig().albums) {
    listed += album.maps.size();
    catalogs.push_back(album.id + "_collectibles");
  }
  EXPECT_EQ(albums->GetAvailableMapConfigs().size(), listed);
  for (const MapConfig* map : albums->GetAvailableMapConfigs()) {
    catalogs.push_back(map->id);
    EXPECT_FALSE(map->levels.empty()) << map->id;
    for (const MapLevelConfig& level : map->levels) {
      if (!level.IsGeneric()) continue;  // PENDING(levels): a challenge has a definition for each medal
      EXPECT_TRUE(app.content.Exists(level.levelId)) << level.levelId;
    }
  }
  const CatalogTable names = config->GetCatalogsFileNames("Android");
  for (const std::string& catalog : catalogs) EXPECT_TRUE(names.Has(catalog)) << catalog;
  EXPECT_TRUE(container.Get<AppInfo>()->IsCompatible(config->PlatformVersionConfig()));
}

}  // namespace Vexo::Pimlo
