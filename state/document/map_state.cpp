#include "state/document/map_state.h"

#include <algorithm>

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

using Platform::Declared;
using Platform::FieldVisitor;

void MapLevelState::Fields(FieldVisitor& f) {
  f("Stars", stars, Declared(3));
  f("UnlockedStars", unlockedStars);
  f("Medals", medals, Declared(5));
  f("Count", sessionCount);
  f("NeedsUnlock", needsUnlock);
  f("IsCrownUnlocked", isCrownUnlocked);
}

int MapState::CountWonLevels() const {
  int won = 0;
  for (const MapLevelState& level : generic) won += !level.unlockedStars.empty();
  return won;
}

void MapState::Fields(FieldVisitor& f) {
  f("MapId", mapId);
  f("LastPlayedLevelNumber", lastPlayedLevelNumber, Declared(completed));
  f("UnlockedKeySightIds", unlockedKeySightIds);
  f("KeySightsIngredientsOrder", keySightsIngredientsOrder);
  f("Generic", generic);
  f("Action", action);
  f("DropListOffset", dropListOffset, Declared(-1));
}

// Only a level with a state can have been reached. A location without any is at its first level: one less
// would mean that it is completed.
void MapState::AfterRead() {
  const int lastWithState = std::max(static_cast<int>(generic.Count()) - 1, 0);
  lastPlayedLevelNumber = std::clamp(lastPlayedLevelNumber, completed, lastWithState);
}

}  // namespace Vexo::Pimlo
