#include "state/collectibles/collectible_service.h"

#include <fmt/format.h>

#include "app/config/config_service.h"
#include "app/core/chance.h"
#include "app/error/crash_reporting.h"
#include "platform/base/log.h"
#include "platform/content/content.h"
#include "platform/draw/sprite.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

void CollectibleService::Init() {
  for (const CollectibleConfig& config : configService->GetConfig().collectibles) {
    if (Find(config.id))
      CrashlyticsHelper::LogToCrashlytics(fmt::format("The collectible '{}' is configured twice", config.id));
    else
      catalogue.push_back(&config);
  }
}

const CollectibleConfig* CollectibleService::Find(const std::string& id) const {
  const auto found = std::ranges::find(catalogue, id, &CollectibleConfig::id);
  return found == catalogue.end() ? nullptr : *found;
}

const CollectibleConfig* CollectibleService::GetCollectibleConfig(const std::string& id) const {
  const CollectibleConfig* config = Find(id);
  if (!config) CrashlyticsHelper::LogToCrashlytics(fmt::format("'{}' collectible not found", id));
  return config;
}

std::string CollectibleService::GetRandomCollectibleIdOfRarity(CollectibleRarity filter) const {
  const std::string& albumId = mapStateService->LastUnlockedMap().albumId;
  std::vector<const CollectibleConfig*> candidates;
  for (const CollectibleConfig* config : catalogue) {
    const bool isInReach = config->albumId == albumId || config->albumId == CollectibleConfig::globalId;
    if (isInReach && Intersects(config->rarity, filter)) candidates.push_back(config);
  }
  if (const auto drawn = PickRandom(candidates.empty() ? catalogue : candidates)) return (*drawn)->id;
  CrashlyticsHelper::LogToCrashlytics("There are no collectibles to draw from");
  return {};
}

Asset<Sprite> CollectibleService::GetSprite(const std::string& id) const {
  const auto found = sprites.find(id);
  return found == sprites.end() ? Asset<Sprite>() : found->second;
}

Task<> CollectibleService::LoadSprite(std::string id) {
  const Asset<Sprite> sprite = co_await content->Load<Sprite>("cards/" + id);
  sprites[id] = sprite;
}

Task<> CollectibleService::LoadAssetsForAlbumId(std::string albumId) {
  if (!albumsLoaded.insert(albumId).second) co_return;
  LogInfo(fmt::format("LoadAssetsForAlbumId({})", albumId));
  std::vector<AnyTask> loads;
  for (const CollectibleConfig* config : catalogue)
    if (config->albumId == albumId) loads.push_back(LoadSprite(config->id));
  co_await WhenAll(loads);
}

Task<> CollectibleService::LoadAssetsForMapId(std::string mapId) {
  LogInfo(fmt::format("LoadAssetsForMapId({})", mapId));
  for (const AlbumConfig& album : configService->GetConfig().albums)
    if (std::ranges::count(album.maps, mapId, &MapReleaseConfig::id) > 0)
      co_return co_await LoadAssetsForAlbumId(album.id);
  throw NotFound(fmt::format("No album lists the location '{}'", mapId));
}

}  // namespace Vexo::Pimlo
