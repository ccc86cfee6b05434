#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/config/collectible_config.h"
#include "platform/async/task.h"
#include "platform/content/asset.h"
#include "platform/draw/forward.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class IConfigService;
class MapStateService;

// Holds the catalogue of collectibles, and their pictures. The pictures are loaded album by album and stay
// until the restart.
class CollectibleService {
 public:
  void Inject(Injector& i) { i(configService, mapStateService, content); }
  void Init();

  // Returns null, and sends a report, when the id is not in the catalogue.
  const CollectibleConfig* GetCollectibleConfig(const std::string& id) const;
  // Draws a collectible of that rarity from the album "global" and the album of the latest location. If they
  // have none, it draws from the whole catalogue. If that is empty, it sends a report and returns an empty
  // id.
  std::string GetRandomCollectibleIdOfRarity(CollectibleRarity filter) const;

  // The sprite is empty until the collectible's album is loaded.
  Asset<Sprite> GetSprite(const std::string& id) const;
  // Only the first call for an album loads and waits.
  Task<> LoadAssetsForAlbumId(std::string albumId);
  // Loads the album of a location. It is an error when no album lists it.
  Task<> LoadAssetsForMapId(std::string mapId);

 private:
  const CollectibleConfig* Find(const std::string& id) const;
  Task<> LoadSprite(std::string id);

  IConfigService* configService = nullptr;
  MapStateService* mapStateService = nullptr;
  Content* content = nullptr;

  std::vector<const CollectibleConfig*> catalogue;
  std::set<std::string> albumsLoaded;  // also those that are still loading
  std::map<std::string, Asset<Sprite>> sprites;
};

}  // namespace Vexo::Pimlo
