#include "shop/shop_setup.h"

#include "platform/inject/injector.h"
#include "platform/scene/component.h"
#include "shop/ads/ad_reward_view.h"
#include "shop/ads/fyber_ad_service.h"
#include "shop/ads/popup_sequential_ad_scene_controller.h"
#include "shop/ads/popup_shop_leave_ad_scene_controller.h"
#include "shop/ads/rewarded_ad_shop_tile.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/catalogue/shop_theme_images.h"
#include "shop/offers/offer_popups.h"
#include "shop/sales/context_sensitive_offers_service.h"
#include "shop/sales/delivery_service.h"
#include "shop/sales/login_bonus_state_service.h"
#include "shop/screen/login_bonus_tile.h"
#include "shop/screen/shop_list_controller.h"
#include "shop/screen/shop_scene_controller.h"

namespace Vexo::Pimlo {

void BindShopServices(Container& container) {
  container.Bind<AdService>().To<FyberAdService>();
  container.Bind<RewardedAdsStateService>();
  container.Bind<ContextSensitiveOffersService>();
  container.Bind<ShopThemeImages>();
  container.Bind<ShopConfigService>();
  container.Bind<DeliveryService>();
  container.Bind<ShopStateService>();
  container.Bind<LoginBonusStateService>();
}

void RegisterShopComponents() {
  RegisterComponent<AdRewardView>();
  RegisterComponent<BasicBundleView>();
  RegisterComponent<LoginBonusView>();
  RegisterComponent<PopupBuyOfferSceneRoot>();
  RegisterComponent<PopupDeclineBuyOfferSceneRoot>();
  RegisterComponent<PopupSequentialAdSceneRoot>();
  RegisterComponent<PopupShopLeaveAdSceneRoot>();
  RegisterComponent<RewardedAdButton>();
  RegisterComponent<RewardedAdShopView>();
  RegisterComponent<SequenceAdEntryView>();
  RegisterComponent<ShopListView>();
  RegisterComponent<ShopSceneRoot>();
  RegisterComponent<UnitBundleView>();
}

}  // namespace Vexo::Pimlo
