#pragma once

#include "state/levels/level.h"
#include "state/tracking/shared_tracking_command.h"

namespace Vexo::Pimlo {

class IAttributionService;

// The analytics events of the way through the levels.

// "star": a normal level has got a star.
class TrackingStarProgressCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session, StarType starType);
};

// "medal": a challenge has got its medal of this number.
class TrackingChallengeProgressCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session, int medalAmount);
};

// "progress": an attempt has begun, or has brought a star.
class TrackingProgressCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session, TrackingProgressType type);
  void Init(const DedoduvaSession& session, StarType starType);

 private:
  void Describe(const BaseLevel& level, std::string_view type);
};

// "level_unlock". Advertisers are told as well.
class TrackingLevelUnlockCommand final : public PimloSharedTrackingCommand {
 public:
  void Inject(Platform::Injector& i) override;
  void Init(const BaseLevel& level, const MapConfig& map);

 private:
  void ExecuteInternal() override;

  IAttributionService* attributionService = nullptr;
  int levelNumber = 0;
  bool endsTutorial = false;
};

}  // namespace Vexo::Pimlo
