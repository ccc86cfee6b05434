#include "shop/ads/ad_reward_view.h"

#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_display.h"
#include "state/rewards/reward_bundle_service.h"

namespace Vexo::Pimlo {

using namespace Platform;

void AdRewardView::Fields(FieldVisitor& f) {
  f("reward", reward);
  f("collectibleReward", collectibleReward);
  f("collectibleAmount", collectibleAmount);
  f("hidesCardPicture", hidesCardPicture);
  f("collectedColor", collectedColor);
}

void AdRewardView::Inject(Injector& i) { i.Optional(container, rewardBundleService); }

void AdRewardView::Show(std::string_view bundleId) {
  card = nullptr;
  reward->Owner().SetActive(false);
  collectibleReward->Owner().SetActive(false);
  if (bundleId.empty() || rewardBundleService->GetBundle(bundleId).empty()) return;

  const Reward first = rewardBundleService->GetReward(bundleId, 0);
  if (first.type != RewardType::Collectible) {
    reward->Owner().SetActive(true);
    return reward->SetReward(first);
  }
  using enum CollectibleController::Face;
  const bool isRandom =
      rewardBundleService->GetBundle(bundleId).front().type == RewardType::RandomCollectible;
  card = container->Create<CollectibleController>();
  card->Init(*collectibleReward, first.collectibleConfig, isRandom || hidesCardPicture ? Generic : Picture);
  if (collectibleAmount) collectibleAmount->SetText("x" + first.formattedAmount);
}

void AdRewardView::SetAvailable(bool isAvailable) {
  reward->resourceImage->SetColour(isAvailable ? Colour{1, 1, 1, 1} : collectedColor);
  reward->amountLabel->Owner().SetActive(isAvailable);
  if (collectibleAmount) collectibleAmount->Owner().SetActive(isAvailable);
  if (card) card->UpdateGreyOutState(!isAvailable);
}

}  // namespace Vexo::Pimlo
