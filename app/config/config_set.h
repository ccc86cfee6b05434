#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "app/config/config_records.h"
#include "app/config/game_version_config.h"
#include "app/config/map_config.h"
#include "app/content/catalog_names.h"

namespace Vexo::Pimlo {

// The catalog tables by the name of the platform, such as "android".
using CatalogTables = OrderedMap<std::string, CatalogTable>;

// A ConfigSet holds everything that the developers can change without a new version of the game. A set with a
// larger version number is newer.
//
// It is sent as one JSON document, which contains the game's configuration and that of each map as documents
// of their own, in Base64. If one of them cannot be decoded, the whole set is unreadable.
class ConfigSet {
 public:
  ConfigSet() = default;
  // Builds a set from parts that are already decoded. Two maps with the same id are an error.
  ConfigSet(int version, GameVersionConfig gameVersionConfig, GameConfig config, std::vector<MapConfig> maps,
            CatalogTables catalogs);

  int Version() const { return version; }
  const GameConfig& Config() const { return config; }
  // Returns null when there is no such map. The pointer is valid as long as the set lives.
  MapConfig* FindMapConfig(std::string_view mapId);
  const PlatformVersionConfig& GetPlatformVersionConfig() const {
    return gameVersionConfig.GetPlatformVersionConfig();
  }
  // Returns the file name of each catalog. A catalog whose id or hash is not safe in a file name is left out.
  CatalogTable GetCatalogsFileNames(std::string_view platform) const;

  void Fields(FieldVisitor& f);
  void AfterRead();

 private:
  int version = 0;
  GameVersionConfig gameVersionConfig;
  GameConfig config;
  std::map<std::string, MapConfig, std::less<>> mapConfigs;
  CatalogTables catalogs;  // the hash of each catalog

  std::string encodedConfig;  // these two are only used while the set is read
  OrderedMap<std::string, std::string> encodedMaps;
};

}  // namespace Vexo::Pimlo
