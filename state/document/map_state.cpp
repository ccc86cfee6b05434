/*
 * Names the stored fields of a location's progress, and repairs the values once they are read.
 * Star lists lose their unusable entries, and the level number is brought into the range of the
 * levels that have a state.
 */
#include "state/document/map_state.h"

#include <algorithm>
#include <utility>

#include "app/core/enum_helpers.h"
#include "app/core/list_helpers.h"
#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void MapLevelState::Fields(FieldVisitor& f) {
  f("Stars", stars, Declared(3));
  f("UnlockedStars", unlockedStars);
  f("Medals", medals, Declared(5));
  f("Count", sessionCount);
  f("NeedsUnlock", needsUnlock);
  f("IsCrownUnlocked", isCrownUnlocked);
}

void MapLevelState::AfterRead() {
  const std::vector<StarType> kinds = GetPositiveValues<StarType>();
  // The list is emptied and refilled star by star, so the order of winning survives: Turns, Turns,
  // PuzzleSolved becomes Turns, PuzzleSolved.
  for (const StarType star : std::exchange(unlockedStars, {}))
    if (std::ranges::count(kinds, star) > 0) TryAddSingle(unlockedStars, star);
}

int MapState::CurrentLocalLevelNumber() const {
  int won = 0;
  // One star of any kind counts, and gaps do not matter: stars on levels 0 and 2 alone give 2.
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

// Only a level with a state can have been reached. A location without any states stays at level 0, because -1
// would mean that it is completed.
void MapState::AfterRead() {
  const int lastWithState = std::max(static_cast<int>(generic.Count()) - 1, 0);
  // With 4 states the range is -1 to 3, so a stored 7 becomes 3.
  lastPlayedLevelNumber = std::clamp(lastPlayedLevelNumber, completed, lastWithState);
}

}  // namespace Vexo::Pimlo
