#include "hud/rewards/reward_or_card.h"

#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_display.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

using namespace Platform;

void RewardOrCardView::Fields(FieldVisitor& f) {
  f("reward", reward);
  f("collectibleReward", collectibleReward);
  f("collectibleAmount", collectibleAmount);
  f("collectibleAmountTag", collectibleAmountTag);
  f("collectedColor", collectedColor);
}

void RewardOrCardView::Inject(Injector& i) { i(container); }

void RewardOrCardView::Show(const Reward& shown) {
  const bool isCard = shown.collectibleConfig != nullptr;
  reward->Owner().SetActive(!isCard);
  collectibleReward->Owner().SetActive(isCard);
  card = isCard ? container->Create<CollectibleController>() : nullptr;
  if (isCard) {
    card->Init(*collectibleReward, shown.collectibleConfig);
    collectibleAmount->SetText("x" + shown.formattedAmount);
  } else {
    reward->SetReward(shown);
  }
  SetSpent(false);
}

void RewardOrCardView::SetSpent(bool isSpent) {
  reward->resourceImage->SetColour(isSpent ? collectedColor : Colour());
  reward->amountLabel->Owner().SetActive(!isSpent);
  collectibleAmountTag->SetActive(!isSpent);
  if (card) card->UpdateGreyOutState(isSpent);
}

}  // namespace Vexo::Pimlo
