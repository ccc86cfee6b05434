#include "hud/rewards/reward_display.h"

#include "app/config/currency.h"
#include "state/player/reward.h"
#include "ui/lists/template_pool.h"

namespace Vexo::Pimlo {

void RewardDisplay::Fields(FieldVisitor& f) {
  f.Each(NAMED(resourceImage, amountLabel, frameImage, keySprite, unknownCardSprite));
}

void RewardDisplay::SetReward(const Reward& reward) {
  const Asset<Sprite>& standIn = reward.kind == CurrencyType::Keys ? keySprite : unknownCardSprite;
  SetReward(reward.sprite ? reward.sprite : standIn, reward.formattedAmount);
  SetCollectibleFrame(reward.rarityFrame);
}

void RewardDisplay::SetReward(const Asset<Sprite>& icon, std::string_view formattedAmount) {
  if (icon) resourceImage->SetSprite(icon);
  amountLabel->SetText("x" + std::string(formattedAmount));
  SetCollectibleFrame({});
}

void RewardDisplay::SetCollectibleFrame(const Asset<Sprite>& frame) {
  if (!frameImage) return;
  frameImage->SetSprite(frame);
  frameImage->Owner().SetActive(static_cast<bool>(frame));
}

void RewardView::Fields(FieldVisitor& f) {
  f.Each(NAMED(rewardImage, powerUpTypeLibrary, boosterTypeLibrary));
}

void RewardView::ShowSprite(const Asset<Sprite>& sprite) {
  rewardImage->SetEnabled(true);
  rewardImage->SetSprite(sprite);
}

void RewardsView::Fields(FieldVisitor& f) { f.Each(NAMED(rewardContainer)); }

void RewardsView::Show(const std::vector<Dedoduva::PowerUpType>& powerUps) {
  for (const Dedoduva::PowerUpType type : powerUps) rewardContainer->Spawn<RewardView>().Show(type);
}

void RewardsView::Disabled() {
  if (rewardContainer) rewardContainer->Clear();
}

}  // namespace Vexo::Pimlo
