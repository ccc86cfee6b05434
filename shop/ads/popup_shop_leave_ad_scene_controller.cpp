#include "shop/ads/popup_shop_leave_ad_scene_controller.h"

#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "shop/ads/ad_reward_view.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "state/maps/unlocking_service.h"

namespace Vexo::Pimlo {

using RewardedAdConstant::leaveShopAdId;

void PopupShopLeaveAdSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(header, description, reward, adButton));
}

void PopupShopLeaveAdSceneController::Inject(Injector& i) {
  PopupSceneController::Inject(i);
  i(container, localizationService, adService, rewardedAdsStateService);
}

Task<> PopupShopLeaveAdSceneController::ShowAdAndAwait() {
  co_await Ask([this] { Init(); });
}

void PopupShopLeaveAdSceneController::Init() {
  const RewardedAdConfig& config = adService->GetConfig(leaveShopAdId);
  sceneRoot->header->SetText(localizationService->GetText(LocaKeys::PopupShopLeaveAd_Header));
  sceneRoot->description->SetText(localizationService->GetText(LocaKeys::PopupShopLeaveAd_Description));
  sceneRoot->reward->Show(config.rewardId);
  // The button gets its controller only when the popup is open, but it is seen before.
  sceneRoot->adButton->SetText(localizationService->GetText(LocaKeys::Button_RewardedAd));
  sceneRoot->adButton->UpdateState(adService->GetState(config.placementId));
}

void PopupShopLeaveAdSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  const auto adButton = container->Create<RewardedAdButtonController>();
  adButton->Init(*sceneRoot->adButton, leaveShopAdId, RewardedAdButtonController::Countdown::None);
  adButton->adCompleted.Add([this](bool) { Hide(); });
  listeners.OnEnd([adButton] { adButton->Dispose(); });
}

void PopupShopLeaveAdSceneController::OnClosePopup() {
  rewardedAdsStateService->TryReduceChargeAndSetTimer(leaveShopAdId);
  PopupSceneController::OnClosePopup();
}

Task<> TryShowLeaveShopAdCommandAsync::ExecuteInternal() {
  if (!container->Get<UnlockingService>()->IsFeatureUnlocked(FeatureConst::LeaveShopAd)) co_return;
  const auto* charges = container->Get<RewardedAdsStateService>();
  if (!charges->GetState(leaveShopAdId) || charges->IsRecharging(leaveShopAdId)) co_return;
  auto* popup =
      co_await container->Get<SceneControllerService>()->OpenAsync<PopupShopLeaveAdSceneController>();
  co_await popup->ShowAdAndAwait();
}

}  // namespace Vexo::Pimlo
