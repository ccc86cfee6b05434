#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/config/collectible_config.h"
#include "platform/async/task.h"
#include "platform/content/asset.h"
#include "platform/inject/injector.h"

namespace Vexo::Platform {
struct Sprite;
}

namespace Vexo::Pimlo {

class IConfigService;
class MapStateService;

// The catalogue of collectibles, and their pictures. These are loaded album by album and stay until the
// restart.
class CollectibleService {
 public:
  void Inject(Platform::Injector& i) { i(configService, mapStateService, content); }
  void Init();

  // Null, with a report, for an id that is not in the catalogue.
  const CollectibleConfig* GetCollectibleConfig(const std::string& id) const;
  // One from the albums "global" and that of the latest location, all with the same chance. Where these have
  // none of such a rarity, it is any of the catalogue. Empty, with a report, when the catalogue is empty.
  std::string GetRandomCollectibleIdOfRarity(CollectibleRarity filter) const;

  // None until the collectible's album is loaded.
  Platform::Asset<Platform::Sprite> GetSprite(const std::string& id) const;
  // Only the first call for an album loads and waits.
  Platform::Task<> LoadAssetsForAlbumId(std::string albumId);
  // Loads the album of a location. It is an error when no album lists it.
  Platform::Task<> LoadAssetsForMapId(std::string mapId);

 private:
  const CollectibleConfig* Find(const std::string& id) const;
  Platform::Task<> LoadSprite(std::string id);

  IConfigService* configService = nullptr;
  MapStateService* mapStateService = nullptr;
  Platform::Content* content = nullptr;

  std::vector<const CollectibleConfig*> catalogue;
  std::set<std::string> albumsLoaded;  // also those that are still loading
  std::map<std::string, Platform::Asset<Platform::Sprite>> sprites;
};

}  // namespace Vexo::Pimlo
