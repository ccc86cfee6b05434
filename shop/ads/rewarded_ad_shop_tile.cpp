#include "shop/ads/rewarded_ad_shop_tile.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "shop/ads/ad_reward_view.h"

namespace Vexo::Pimlo {

void RewardedAdShopController::Init(RewardedAdShopView& tile) {
  view = &tile;
  view->titleLabel->SetText(localizationService->GetText(LocaKeys::Shop_Ad_Title));
  view->reward->Show(adService->GetConfig(RewardedAdConstant::shopAdId).rewardId);
  ShowAvailable(true);

  adButton = container->Create<RewardedAdButtonController>();
  adButton->Init(*view->button, RewardedAdConstant::shopAdId,
                 RewardedAdButtonController::Countdown::InsteadOfButton);
  adButton->adCompleted.Add([this](bool) { wasTried = true; });
  adButton->countdownChanged.Add([this](bool isRunning) { ShowAvailable(!isRunning); });
}

bool RewardedAdShopController::IsActive() const { return view && view->Owner().IsActiveSelf(); }

void RewardedAdShopController::ShowAvailable(bool isAvailable) {
  view->reward->SetAvailable(isAvailable);
  view->glow->SetActive(isAvailable);
  view->bgIcon->SetActive(isAvailable);
}

void RewardedAdShopView::Fields(FieldVisitor& f) {
  f.Each(NAMED(background, icon, titleLabel, reward, button, glow, bgIcon));
}

}  // namespace Vexo::Pimlo
