#include "hud/crafting/inventory.h"

#include "app/core/amounts.h"
#include "app/core/enum_helpers.h"
#include "app/text/localization_service.h"
#include "platform/motion/moves.h"
#include "state/player/resources_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "ui/lists/template_pool.h"

namespace Vexo::Pimlo {

void InventoryController::Init(InventoryView& inventoryView) {
  view = &inventoryView;
  UpdateView();
}

template <class Kind>
void InventoryController::AddSlot(RewardType type, Kind kind) {
  const Reward owned =
      rewardBundleService->CreateReward({type, NameOf(kind), resourcesStateService->GetAmount(kind)});
  auto& slot = view->inventoryTemplateContainer->Spawn<InventorySlotView>();
  slot.Show(owned.kind == CurrencyType::Coins ? view->coinSprite : owned.sprite, owned.amount,
            *localizationService);
  slots[kind] = &slot;
}

void InventoryController::UpdateView() {
  view->inventoryTemplateContainer->Clear();
  slots.clear();
  for (const CurrencyType currency : view->currenciesToDisplay) AddSlot(RewardType::Currency, currency);
  for (const auto powerUp : GetPositiveValues<Dedoduva::PowerUpType>()) AddSlot(RewardType::PowerUp, powerUp);
  for (const auto booster : GetPositiveValues<Dedoduva::BoosterType>()) AddSlot(RewardType::Booster, booster);
}

void InventoryController::PlayUpdateAnimation(const Reward& reward) {
  if (const auto slot = slots.find(reward.kind); slot != slots.end())
    slot->second->CountUp(reward.amount, *localizationService);
}

void InventoryView::Fields(FieldVisitor& f) {
  f.Each(NAMED(currenciesToDisplay, coinSprite, inventoryTemplateContainer));
}

void InventorySlotView::Fields(FieldVisitor& f) {
  f.Each(NAMED(resourceImage, amountLabel, updateLabel, rise));
}

void InventorySlotView::Show(Asset<Sprite> icon, int newAmount,
                             const LocalizationService& localizationService) {
  amount = newAmount;
  resourceImage->SetSprite(std::move(icon));
  amountLabel->SetText(localizationService.GroupDigits(amount));
}

void InventorySlotView::CountUp(int difference, const LocalizationService& localizationService) {
  counting.Complete();  // That puts the floating label back.
  amount = SaturatingAdd(amount, difference);
  amountLabel->SetText(localizationService.GroupDigits(amount));

  Object& floating = updateLabel->Owner();
  const Vec2 home = floating.AnchoredPosition();
  floating.SetActive(true);
  updateLabel->SetText("+" + localizationService.GroupDigits(difference));
  updateLabel->SetAlpha(0);
  counting = Sequence()
                 .Append(FadeTo(updateLabel, 1, 0.5f))
                 .Append(FadeTo(updateLabel, 0, 1.1f))
                 .Insert(0, SlideYTo(floating, home.y + rise, 0.7f).Ease(Ease::OutSine))
                 .Insert(0, ScaleTo(amountLabel, 1.2f, 0.12f))
                 .Insert(0.12f, ScaleTo(amountLabel, 1, 0.12f).Ease(Ease::InOutSine))
                 .AppendCall([&floating, home] {
                   floating.SetActive(false);
                   floating.SetAnchoredPosition(home);
                 })
                 .On(this);
}

}  // namespace Vexo::Pimlo
