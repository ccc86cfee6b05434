#pragma once

#include <string_view>
#include <vector>

#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class AppInfo;
class IConfigService;
struct MapConfig;

// The order in which the player travels: first the places of the introduction, then the others, album by
// album.
class AlbumConfigService {
 public:
  void Inject(Platform::Injector& i) { i(configService, appInfo); }

  // Once, after the configuration service. Tells the places' documents where they stand.
  void Init();

  const std::vector<MapConfig*>& GetAvailableMapConfigs() const { return mapConfigs; }
  bool HasMapConfig(std::string_view mapId) const;
  // These two are errors when there is none.
  MapConfig& FirstAvailableMapConfig() const;
  // The last one that is active.
  MapConfig& LastAvailableMapConfig() const;
  // None beyond the ends.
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
