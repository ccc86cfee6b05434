#include "state/tracking/progress_events.h"

#include "app/tracking/attribution_service.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

void TrackingStarProgressCommand::Init(const DedoduvaSession& session, StarType starType) {
  SetEventId("star");
  AddLevelInfoParameters(session);
  Add("amount", session.level->Badges());
  Add("star_type", starType);
  Add("level_session_count", session.level->SessionCount());
}

void TrackingChallengeProgressCommand::Init(const DedoduvaSession& session, int medalAmount) {
  SetEventId("medal");
  AddLevelInfoParameters(session);
  Add("amount", medalAmount);
  Add("level_session_count", session.level->SessionCount());
}

void TrackingProgressCommand::Init(const DedoduvaSession& session, TrackingProgressType type) {
  Describe(*session.level, Platform::NameOf(type));
}

void TrackingProgressCommand::Init(const DedoduvaSession& session, StarType starType) {
  Describe(*session.level, "star" + Platform::NameOf(starType));
}

void TrackingProgressCommand::Describe(const BaseLevel& level, std::string_view type) {
  SetEventId("progress");
  Add("album_id", mapStateService->CurrentMapConfig().albumId);
  Add("map_id", mapStateService->CurrentMapId());
  Add("type", type);
  Add("level", level.trackingId);
  Add("attempts", level.SessionCount());
}

void TrackingLevelUnlockCommand::Inject(Platform::Injector& i) {
  PimloSharedTrackingCommand::Inject(i);
  i(attributionService);
}

void TrackingLevelUnlockCommand::Init(const BaseLevel& level, const MapConfig& map) {
  levelNumber = level.globalLevelNumber;
  endsTutorial = levelNumber == 1 && !map.isIntro;
  SetEventId("level_unlock");
  Add("level_number", levelNumber);
  AddGlobalStars();
  Add("level_type", level.LevelType());
}

void TrackingLevelUnlockCommand::ExecuteInternal() {
  PimloSharedTrackingCommand::ExecuteInternal();
  attributionService->TrackLevelUnlock(levelNumber);
  if (endsTutorial) attributionService->TrackTutorialEnd();
}

}  // namespace Vexo::Pimlo
