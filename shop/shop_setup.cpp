#include "shop/shop_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"
#include "shop/ads/ad_reward_view.h"
#include "shop/ads/fyber_ad_service.h"
#include "shop/ads/popup_sequential_ad_scene_controller.h"
#include "shop/ads/popup_shop_leave_ad_scene_controller.h"
#include "shop/ads/rewarded_ad_shop_tile.h"
#include "shop/ads/rewarded_ads_state_service.h"

namespace Vexo::Pimlo {

void BindShopServices(Platform::Container& container) {
  container.Bind<AdService>().To<FyberAdService>();
  container.Bind<RewardedAdsStateService>();
}

void RegisterShopComponents() {
  using Platform::RegisterComponent;
  RegisterComponent<AdRewardView>();
  RegisterComponent<PopupSequentialAdSceneRoot>();
  RegisterComponent<PopupShopLeaveAdSceneRoot>();
  RegisterComponent<RewardedAdButton>();
  RegisterComponent<RewardedAdShopView>();
  RegisterComponent<SequenceAdEntryView>();
}

}  // namespace Vexo::Pimlo
