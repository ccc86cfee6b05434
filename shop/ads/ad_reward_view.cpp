#include "shop/ads/ad_reward_view.h"

#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_display.h"
#include "state/rewards/reward_bundle_service.h"

namespace Vexo::Pimlo {

void AdRewardView::Fields(FieldVisitor& f) {
  f.Each(NAMED(reward, collectibleReward, collectibleAmount, hidesCardPicture, collectedColor));
}

void AdRewardView::Inject(Injector& i) { i.Optional(container, rewardBundleService); }

void AdRewardView::Show(std::string_view bundleId) {
  card = nullptr;
  reward->Owner().SetActive(false);
  collectibleReward->Owner().SetActive(false);
  if (bundleId.empty() || rewardBundleService->GetBundle(bundleId).empty()) return;
  const Reward first = rewardBundleService->GetReward(bundleId, 0);
  Show(first, first.isDrawn);
}

void AdRewardView::Show(const Reward& shown, bool isSurprise) {
  const bool isCard = shown.type == RewardType::Collectible;
  card = isCard ? container->Create<CollectibleController>() : nullptr;
  reward->Owner().SetActive(!isCard);
  collectibleReward->Owner().SetActive(isCard);
  if (!isCard) return reward->SetReward(shown);
  using enum CollectibleController::Face;
  card->Init(*collectibleReward, shown.collectibleConfig, isSurprise || hidesCardPicture ? Generic : Picture);
  if (collectibleAmount) collectibleAmount->SetText("x" + shown.formattedAmount);
}

void AdRewardView::SetAvailable(bool isAvailable) {
  reward->resourceImage->SetColour(isAvailable ? Colour{1, 1, 1, 1} : collectedColor);
  reward->amountLabel->Owner().SetActive(isAvailable);
  if (collectibleAmount) collectibleAmount->Owner().SetActive(isAvailable);
  if (card) card->UpdateGreyOutState(!isAvailable);
}

}  // namespace Vexo::Pimlo
