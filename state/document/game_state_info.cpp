#include "state/document/game_state_info.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void GameStateInfo::Fields(FieldVisitor& f) {
  f("PlayerSeed", playerSeed, Declared(-1));
  f("HasRatedGame", hasRatedGame);
  f("RatingsPopupCount", ratingsPopupCount);
  f("SyncTimeStamp", syncTimeStamp);
  f("FirstLogin", firstLogin, DropBad());
  f("UpdatePopupShownVersion", updatePopupShownVersion);
  f("UpdatePopupShownTimeStamp", updatePopupShownTimeStamp, DropBad());
  f("PlayedTutorials", playedTutorials);
}

void TutorialState::Fields(FieldVisitor& f) { f("Counts", contextSensitiveTutorialCount); }

}  // namespace Vexo::Pimlo
