#pragma once

#include <string_view>
#include <vector>

#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class AppInfo;
class IConfigService;
struct MapConfig;

// Knows the order in which the player visits the maps: first those of the introduction, then the others,
// album by album.
class AlbumConfigService {
 public:
  void Inject(Injector& i) { i(configService, appInfo); }

  // Call this once, after the configuration service has started. It gives each MapConfig its album and
  // position.
  void Init();

  const std::vector<MapConfig*>& GetAvailableMapConfigs() const { return mapConfigs; }
  bool HasMapConfig(std::string_view mapId) const;
  // These two are errors when there is no such map.
  MapConfig& FirstAvailableMapConfig() const;
  // Returns the last map that is active.
  MapConfig& LastAvailableMapConfig() const;
  // These return null when there is no map at that position.
  MapConfig* GetPreviousMapConfig(const MapConfig& map) const;
  MapConfig* GetNextMapConfig(const MapConfig& map) const;
  MapConfig* TryGetMapConfigAtIndex(int index) const;

 private:
  void AddMapConfigs(bool areIntro);
  void ReportMissing(std::string_view mapId) const;

  IConfigService* configService = nullptr;
  AppInfo* appInfo = nullptr;
  std::vector<MapConfig*> mapConfigs;
};

}  // namespace Vexo::Pimlo
