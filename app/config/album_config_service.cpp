/*
 * Flattens the albums of the configuration into one list of maps in travel order, and finds
 * neighbours and ends in it. Init goes through the albums twice and writes album, position and
 * level numbers into the MapConfig objects held by the configuration service. Later lookups rely
 * on what was written: a map's index is its place in the list, so its neighbours are one step
 * away.
 */
#include "app/config/album_config_service.h"

#include <algorithm>

#include "app/config/app_info.h"
#include "app/config/config_service.h"
#include "app/error/crash_reporting.h"
#include "platform/base/error.h"
#include "platform/base/log.h"

namespace Vexo::Pimlo {

void AlbumConfigService::Init() {
  AddMapConfigs(true);
  AddMapConfigs(false);
}

// Levels are numbered from 1 in the introduction, and again from 1 after it.
void AlbumConfigService::AddMapConfigs(bool areIntro) {
  int nextLevel = 1, nextChallenge = 1;
  for (const AlbumConfig& album : configService->GetConfig().albums) {
    if (album.isIntro != areIntro) continue;
    for (const MapReleaseConfig& release : album.maps) {
      MapConfig* map = configService->TryGetMapConfig(release.id);
      if (!map) {
        ReportMissing(release.id);
        // A missing map takes no index, so the list has no gaps.
        continue;
      }
      map->albumId = album.id;
      map->isIntro = album.isIntro;
      map->isActive = release.isActive;
      map->index = static_cast<int>(mapConfigs.size());
      map->firstGlobalLevelNumber = nextLevel;
      map->firstChallengeLevelNumber = nextChallenge;
      mapConfigs.push_back(map);
      // Counts after the map has stored its own first numbers. If the first map has 10 generic
      // levels and 2 others, it gets 1 and 1, and the next map gets 11 and 3.
      for (const MapLevelConfig& level : map->levels) (level.IsGeneric() ? nextLevel : nextChallenge)++;
    }
  }
}

void AlbumConfigService::ReportMissing(std::string_view mapId) const {
  const std::string text = "Map config not found: " + std::string(mapId);
  if (appInfo->IsIntegrationBuild())
    LogWarning(text);
  else
    CrashlyticsHelper::LogToCrashlytics(text);
}

bool AlbumConfigService::HasMapConfig(std::string_view mapId) const {
  return std::any_of(mapConfigs.begin(), mapConfigs.end(),
                     [&](const MapConfig* map) { return map->id == mapId; });
}

MapConfig& AlbumConfigService::FirstAvailableMapConfig() const {
  if (mapConfigs.empty()) throw Error("No album has a place to travel to");
  return *mapConfigs.front();
}

MapConfig& AlbumConfigService::LastAvailableMapConfig() const {
  // Searches from the back and passes over inactive maps. They stay in the list, so
  // GetNextMapConfig can still return one.
  const auto last = std::find_if(mapConfigs.rbegin(), mapConfigs.rend(),
                                 [](const MapConfig* map) { return map->isActive; });
  if (last == mapConfigs.rend()) throw Error("No album has an active place");
  return **last;
}

MapConfig* AlbumConfigService::GetPreviousMapConfig(const MapConfig& map) const {
  return TryGetMapConfigAtIndex(map.index - 1);
}

MapConfig* AlbumConfigService::GetNextMapConfig(const MapConfig& map) const {
  return TryGetMapConfigAtIndex(map.index + 1);
}

MapConfig* AlbumConfigService::TryGetMapConfigAtIndex(int index) const {
  const bool isInside = index >= 0 && index < static_cast<int>(mapConfigs.size());
  return isInside ? mapConfigs[static_cast<std::size_t>(index)] : nullptr;
}

}  // namespace Vexo::Pimlo
