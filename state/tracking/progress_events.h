#pragma once

#include "platform/async/lifetime.h"
#include "state/levels/level.h"
#include "state/tracking/shared_tracking_command.h"

namespace Vexo::Pimlo {

// Sends an analytics event for each star, medal and unlocked level that MapStateService announces.
class ProgressTrackingService {
 public:
  void Inject(Injector& i) { i(mapStateService, trackingService); }
  // Call it before MapStateService gets the saved game, because that may unlock a level.
  void Init();

 private:
  MapStateService* mapStateService = nullptr;
  TrackingService* trackingService = nullptr;
  Lifetime lifetime;
};

// The analytics event "progress" tells that an attempt has begun, or has brought a star.
class TrackingProgressCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const DedoduvaSession& session, TrackingProgressType type);
  void Init(const DedoduvaSession& session, StarType starType);

 private:
  void Describe(const BaseLevel& level, std::string_view type);
};

}  // namespace Vexo::Pimlo
