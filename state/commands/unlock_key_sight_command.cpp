#include "state/commands/unlock_key_sight_command.h"

#include <algorithm>

#include "state/maps/map_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"
#include "state/tracking/shared_tracking_command.h"

namespace Vexo::Pimlo {

class TrackingKeySightUnlockCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const std::string& keySightId) {
    SetEventId("scene_unlock");
    AddGlobalPlayerProgressionParameters();
    AddTrackingParameter("scene_id", keySightId);
  }
};

UnlockKeySightResult UnlockKeySightCommand::ExecuteInternal() {
  MapStateController& map = mapStateService->CurrentMapStateController();
  if (map.IsKeySightUnlocked(keySight->id)) return {};

  UnlockKeySightResult result{.rewards = rewardBundleService->CreateRewards(keySight->rewards)};
  const bool isLast = std::ranges::all_of(map.KeySights(), [&](const KeySightConfig& other) {
    return other.id == keySight->id || map.IsKeySightUnlocked(other.id);
  });
  if (isLast) result.mapCompleteRewards = rewardBundleService->CreateRewards(map.Config().rewards);

  trackingService->Send<TrackingKeySightUnlockCommand>(keySight->id);
  gameStateService->ExecuteTransaction([&] {
    map.UnlockKeySight(keySight->id);
    ClaimAll(result.rewards);
    ClaimAll(result.mapCompleteRewards);
  });
  return result;
}

}  // namespace Vexo::Pimlo
