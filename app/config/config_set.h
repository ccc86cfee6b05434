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

// By platform: "android".
using CatalogTables = Platform::OrderedMap<std::string, CatalogTable>;

// All that the developers can change without a new version of the game, under one number: a larger one is
// newer.
//
// Sent as one JSON document, in which the game's configuration and that of each place are documents of their
// own, in Base64. One that can't be decoded makes the whole set unreadable.
class ConfigSet {
 public:
  ConfigSet() = default;
  // From parts that need no decoding. Two places with one id are an error.
  ConfigSet(int version, GameVersionConfig gameVersionConfig, GameConfig config, std::vector<MapConfig> maps,
            CatalogTables catalogs);

  int Version() const { return version; }
  const GameConfig& Config() const { return config; }
  // None without such a place. They stay where they are for as long as the set lives.
  MapConfig* FindMapConfig(std::string_view mapId);
  const PlatformVersionConfig& GetPlatformVersionConfig() const {
    return gameVersionConfig.GetPlatformVersionConfig();
  }
  // By catalog. Those whose names can't be file names are left out.
  CatalogTable GetCatalogsFileNames(std::string_view platform) const;

  void Fields(Platform::FieldVisitor& f);
  void AfterRead();

 private:
  int version = 0;
  GameVersionConfig gameVersionConfig;
  GameConfig config;
  std::map<std::string, MapConfig, std::less<>> mapConfigs;
  CatalogTables catalogs;  // hashes

  std::string encodedConfig;  // these two only while it is being read
  Platform::OrderedMap<std::string, std::string> encodedMaps;
};

}  // namespace Vexo::Pimlo
