#pragma once

#include <vector>

#include "app/core/command.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

// UnlockKeySightCommand unlocks a landmark of the map and pays for it.

class IGameStateService;
class MapStateService;
class RewardBundleService;
class TrackingService;
struct KeySightConfig;

// What an unlock has paid, for the map to show.
struct UnlockKeySightResult {
  std::vector<Reward> rewards;
  std::vector<Reward> mapCompleteRewards;  // Only the last key sight of a location brings these.
};

// Unlocks a key sight of the current location and claims its rewards, in one transaction. The caller checks
// that the player has the stars. A key sight that is unlocked already pays nothing.
class UnlockKeySightCommand final : public ResultCommand<UnlockKeySightResult> {
 public:
  void Inject(Injector& i) override {
    i(gameStateService, mapStateService, rewardBundleService, trackingService);
  }
  UnlockKeySightCommand& Init(const KeySightConfig& keySightConfig) {
    keySight = &keySightConfig;
    return *this;
  }

 private:
  UnlockKeySightResult ExecuteInternal() override;

  IGameStateService* gameStateService = nullptr;
  MapStateService* mapStateService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  TrackingService* trackingService = nullptr;
  const KeySightConfig* keySight = nullptr;
};

}  // namespace Vexo::Pimlo
