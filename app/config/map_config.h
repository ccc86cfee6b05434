#pragma once

#include <string>
#include <vector>

#include "platform/base/enumeration.h"

namespace Vexo::Platform {
class FieldVisitor;
}

namespace Vexo::Pimlo {

// `Generic` are all levels on the way through a place; challenges stand beside it.
ENUMERATION(MapLevelType, ByName | Tolerant | Flags, Normal = 1, Hard = 2, Tough = 4, Generic = 7,
            Challenge = 8);

struct MapLevelConfig {
  std::string levelId;
  MapLevelType type = MapLevelType::Normal;

  bool IsGeneric() const;
  void Fields(Platform::FieldVisitor& f);
};

// One place on the map: a document of its own in the configuration set.
struct MapConfig {
  std::string id;
  std::vector<MapLevelConfig> levels;

  void Fields(Platform::FieldVisitor& f);

  // These follow from the albums: AlbumConfigService sets them at the start.
  std::string albumId;
  bool isIntro = false;
  bool isActive = false;
  int index = 0;  // among all places
  int firstGlobalLevelNumber = 0, firstChallengeLevelNumber = 0;
};

}  // namespace Vexo::Pimlo
