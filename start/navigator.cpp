#include "start/navigator.h"

#include "app/scene/scene_controller_service.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "puzzle/flow/level_commands.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

using namespace Platform;

Task<> Navigator::LoadMap(TransitionScreenType) {
  // PENDING(map): LoadMapCommandAsync for the current location, skipping nothing. Until then its next level
  // opens.
  auto* maps = container->Get<MapStateService>();
  if (maps->IsCurrentLastLevelWon() && maps->GetNextMapId()) maps->SwitchMaps(*maps->GetNextMapId());
  const std::vector<MapLevel*>& levels = maps->CurrentMapLevels();
  const auto next = std::ranges::find_if_not(levels, &MapLevel::IsWon);
  MapLevel& level = next == levels.end() ? *levels.back() : **next;
  co_await container->Create<LoadPlayDedoduvaPopupCommandAsync>()->Init(level).Execute();
}

Task<> Navigator::RevealRewards(std::vector<Reward> rewards) {
  auto* reveal =
      co_await container->Get<SceneControllerService>()->LoadAsync<RewardAnimationSceneController>();
  co_await reveal->ShowAndAwait(rewards);
}

Task<> Navigator::OpenShop(ShopSource) {
  // PENDING(shop): TryLoadShopCommandAsync.
  co_return;
}

Task<> Navigator::OpenStaminaPopup() {
  // PENDING(level-popups): await the empty or the full stamina popup, then the play popup's UpdateRestedView.
  co_return;
}

Task<> Navigator::OpenDebugMenu() {
  // PENDING(debug): load PopupDebugSceneController and show it.
  co_return;
}

}  // namespace Vexo::Pimlo
