#include "hud/rewards/collectible_card.h"

#include <fmt/format.h>

#include "app/core/enum_helpers.h"
#include "app/text/localization_service.h"
#include "state/collectibles/collectible_service.h"
#include "state/collectibles/collectible_state_service.h"

namespace Vexo::Pimlo {

void CollectibleView::Fields(FieldVisitor& f) {
  f.Each(NAMED(parent, collectibleImage, frameImage, multipleBackground, rewardCollectibleFrameLibrary,
               colorLibrary, randomCollectible, nameLabel, rarityLabel, amountLabel, amountBackground,
               backgroundReached, backgroundNotReached));
}

void CollectibleController::Init(CollectibleView& cardView, const CollectibleConfig* collectible, Face face) {
  view = &cardView;
  config = collectible;
  const int owned = config ? collectibleStateService->GetAmount(config->id) : 0;
  view->Owner().SetActive(true);
  view->parent->SetActive(config && (face != Face::Owned || owned > 0));
  ShowNameAndRarity();
  if (!config) return;

  const Asset<Sprite> picture = collectibleService->GetSprite(config->id);
  const Asset<Sprite>& frame = view->rewardCollectibleFrameLibrary->GetValue(config->rarity);
  view->collectibleImage->SetSprite(picture && face != Face::Generic ? picture : view->randomCollectible);
  view->frameImage->SetSprite(frame);
  view->frameImage->SetEnabled(static_cast<bool>(frame));
  view->multipleBackground->SetSprite(frame);
  view->multipleBackground->SetEnabled(frame && face == Face::Owned && owned > 1);
  if (view->amountLabel) view->amountLabel->SetText(std::to_string(owned));
  UpdateGreyOutState(false);
}

void CollectibleController::ShowNameAndRarity() {
  if (view->nameLabel) view->nameLabel->SetText(config ? localizationService->GetText(config->id) : "");
  if (!view->rarityLabel) return;
  const CollectibleRarity rarity = config ? config->rarity : CollectibleRarity::None;
  view->rarityLabel->SetText(localizationService->GetText(ToTextKey(rarity)));
  view->rarityLabel->SetColour(view->colorLibrary->GetValue(rarity));
}

void CollectibleController::ShowIngredientLabel(int required) {
  const int owned = config ? collectibleStateService->GetAmount(config->id) : 0;
  const bool isReached = owned >= required;
  view->amountLabel->SetText(fmt::format("{}/{}", owned, required));
  view->amountBackground->SetSprite(isReached ? view->backgroundReached : view->backgroundNotReached);
  UpdateGreyOutState(!isReached);
}

void CollectibleController::UpdateGreyOutState(bool isGreyedOut) {
  for (const Handle<Image>& image : {view->multipleBackground, view->frameImage, view->collectibleImage}) {
    const float alpha = image->GetColour().a;
    image->SetColour(isGreyedOut ? Colour{0.6f, 0.7f, 1, alpha} : Colour{1, 1, 1, alpha});
  }
}

}  // namespace Vexo::Pimlo
