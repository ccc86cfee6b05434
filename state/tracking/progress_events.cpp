#include "state/tracking/progress_events.h"

#include "app/tracking/attribution_service.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

class TrackingStarProgressCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session, StarType starType) {
    SetEventId("star");
    AddLevelInfoParameters(session);
    AddTrackingParameter("amount", session.level->Badges());
    AddTrackingParameter("star_type", starType);
    AddTrackingParameter("level_session_count", session.level->SessionCount());
  }
};

class TrackingChallengeProgressCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session, int medalAmount) {
    SetEventId("medal");
    AddLevelInfoParameters(session);
    AddTrackingParameter("amount", medalAmount);
    AddTrackingParameter("level_session_count", session.level->SessionCount());
  }
};

// Advertisers are told of this event as well.
class TrackingLevelUnlockCommand final : public PimloSharedTrackingCommand {
 public:
  void Inject(Injector& i) override {
    PimloSharedTrackingCommand::Inject(i);
    i(attributionService);
  }

  void Init(const BaseLevel& level, const MapConfig& map) {
    levelNumber = level.globalLevelNumber;
    endsTutorial = levelNumber == 1 && !map.isIntro;
    SetEventId("level_unlock");
    AddTrackingParameter("level_number", levelNumber);
    AddGlobalStars();
    AddTrackingParameter("level_type", level.LevelType());
  }

 private:
  void ExecuteInternal() override {
    PimloSharedTrackingCommand::ExecuteInternal();
    attributionService->TrackLevelUnlock(levelNumber);
    if (endsTutorial) attributionService->TrackTutorialEnd();
  }

  IAttributionService* attributionService = nullptr;
  int levelNumber = 0;
  bool endsTutorial = false;
};

void ProgressTrackingService::Init() {
  mapStateService->levelUnlocked.Add(lifetime, [this](const MapLevel& level, const MapConfig& map) {
    trackingService->Send<TrackingLevelUnlockCommand>(level, map);
  });
  mapStateService->starWon.Add(lifetime, [this](const DedoduvaSession& session, StarType star) {
    trackingService->Send<TrackingStarProgressCommand>(session, star);
    trackingService->Send<TrackingProgressCommand>(session, star);
  });
  mapStateService->medalWon.Add(lifetime, [this](const DedoduvaSession& session, int medal) {
    trackingService->Send<TrackingChallengeProgressCommand>(session, medal);
  });
}

void TrackingProgressCommand::Init(const DedoduvaSession& session, TrackingProgressType type) {
  Describe(*session.level, NameOf(type));
}

void TrackingProgressCommand::Init(const DedoduvaSession& session, StarType starType) {
  Describe(*session.level, "star" + NameOf(starType));
}

void TrackingProgressCommand::Describe(const BaseLevel& level, std::string_view type) {
  SetEventId("progress");
  AddTrackingParameter("album_id", mapStateService->CurrentMapConfig().albumId);
  AddTrackingParameter("map_id", mapStateService->CurrentMapId());
  AddTrackingParameter("type", type);
  AddTrackingParameter("level", level.trackingId);
  AddTrackingParameter("attempts", level.SessionCount());
}

}  // namespace Vexo::Pimlo
