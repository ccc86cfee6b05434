#pragma once

#include <optional>
#include <string>

#include "platform/base/time.h"
#include "platform/record/containers.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// Holds the few facts about a player that belong to no other record of the saved game.
struct GameStateInfo {
  int playerSeed = -1;  // It is drawn once, and is negative until then.
  bool hasRatedGame = false;
  int ratingsPopupCount = 0;
  std::string syncTimeStamp;  // when the document was saved last, in UTC: "12/26/2026 08:00:00"
  DateTime firstLogin;
  std::optional<std::string> updatePopupShownVersion;
  DateTime updatePopupShownTimeStamp;  // The game does not use this.
  std::string playedTutorials;         // names, joined with ","

  void Fields(FieldVisitor& f);
};

// The game keeps these counts but does not use them. The tutorials use `GameStateInfo::playedTutorials`.
struct TutorialState {
  OrderedMap<std::string, int> contextSensitiveTutorialCount;

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
