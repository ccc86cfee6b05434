#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/base/enumeration.h"
#include "platform/record/containers.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// A MapState is the saved progress in one location. It holds a MapLevelState for each level that was reached.

// A normal level gives a star for being won, one for the turns left, and one for the blasters set off.
ENUMERATION(StarType, ByName | Tolerant, PuzzleSolved = 0, Turns = 1, Blasters = 2);

// What the player has won on one level. A stored state without "Stars" means 3 and one without "Medals" means
// 5, so these two defaults must not change.
struct MapLevelState {
  int stars = 3;                        // the count of an older format, which only the migration reads
  std::vector<StarType> unlockedStars;  // of a normal level, in the order in which they were won
  int medals = 5;                       // of a challenge
  int sessionCount = 0;                 // attempts started
  bool needsUnlock = false;
  bool isCrownUnlocked = false;

  void Fields(FieldVisitor& f);
  // Drops stars that are listed twice or are of no known kind, so that a level never has more than three.
  void AfterRead();
};

// How far the player has come in one location.
struct MapState {
  static constexpr int completed = -1;

  std::string mapId;
  // The furthest normal level reached, counted from 0; it is `completed` from the first start after a later
  // location was unlocked.
  int lastPlayedLevelNumber = completed;
  std::vector<std::string> unlockedKeySightIds;
  StableList<MapLevelState> generic;  // the normal levels that have been reached, in their order
  StableList<MapLevelState> action;   // all challenges, in their order
  // The game keeps these two but does not use them.
  std::optional<std::vector<std::vector<int>>> keySightsIngredientsOrder;
  int dropListOffset = -1;

  int CurrentLocalLevelNumber() const;

  void Fields(FieldVisitor& f);
  void AfterRead();
};

}  // namespace Vexo::Pimlo
