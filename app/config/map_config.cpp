#include "app/config/map_config.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

using Platform::FieldVisitor;

bool MapLevelConfig::IsGeneric() const {
  const int kinds = static_cast<int>(type);
  return kinds != 0 && (kinds & ~static_cast<int>(MapLevelType::Generic)) == 0;
}

void MapLevelConfig::Fields(FieldVisitor& f) {
  f("LevelId", levelId);
  f("Type", type);
}

void MapConfig::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Levels", levels);
}

}  // namespace Vexo::Pimlo
