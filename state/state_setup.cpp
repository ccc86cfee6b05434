#include "state/state_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"
#include "state/admin/admin_commands_service.h"
#include "state/cloud/cloud_game_state.h"
#include "state/cloud/firebase_game_state_service.h"
#include "state/cloud/player_record.h"
#include "state/cloud/popup_merge_scene_controller.h"
#include "state/collectibles/collectible_service.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/commands/cheats.h"
#include "state/crafting/crafting_state_service.h"
#include "state/levels/dedoduva_level_config_service.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/maps/unlocking_service.h"
#include "state/player/game_state_info_service.h"
#include "state/player/resources_state_service.h"
#include "state/pursuits/daily_pursuit_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/local_game_state.h"
#include "state/tracking/progress_events.h"
#include "state/tracking/session_tracking_service.h"

namespace Vexo::Pimlo {

void BindStateServices(Container& container) {
  container.Bind<LocalGameState>();
  container.Bind<PlayerRecord, IDebugStorageService>().To<PlayerRecord>();
  container.Bind<CloudGameState>();
  container.Bind<IGameStateService>().To<FirebaseGameStateService>();
  container.Bind<IAdminCommandsService>().To<AdminCommandsService>();
  container.Bind<GameStateInfoService>();
  container.Bind<ResourcesStateService>();
  container.Bind<IDedoduvaLevelConfigService>().To<DedoduvaLevelConfigService>();
  container.Bind<MapStateService>();
  container.Bind<RestedBonusStateService>();
  container.Bind<UnlockingService>();
  container.Bind<CollectibleService>();
  container.Bind<CollectibleStateService>();
  container.Bind<RewardBundleService>();
  container.Bind<ProgressCheats>();
  container.Bind<DailyPursuitStateService>();
  container.Bind<CraftingStateService>();
  container.Bind<ProgressTrackingService>();
  container.Bind<SessionTrackingService>();
}

void RegisterStateComponents() {
  RegisterComponent<GameStateView>();
  RegisterComponent<PopupMergeSceneRoot>();
}

}  // namespace Vexo::Pimlo
