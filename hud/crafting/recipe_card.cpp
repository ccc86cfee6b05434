#include "hud/crafting/recipe_card.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_display.h"
#include "platform/async/run.h"
#include "platform/motion/moves.h"
#include "state/collectibles/collectible_service.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/crafting/crafting_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "ui/lists/template_pool.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void RecipeView::Fields(FieldVisitor& f) {
  f.Each(NAMED(ingredients, rewardDisplay, limitText, craftedLabel, craftButton, inactiveCraftButton,
               craftedPanel, craftHighlight));
}

void RecipeController::Init(RecipeView& cardView, const RecipeConfig* recipe) {
  view = &cardView;
  config = recipe;
  Show(true);
  if (!config) return;

  SetSoundServiceOnThisAndInChildren(view->Owner(), *soundService);
  const std::string buttonText = localizationService->GetText(LocaKeys::PopupCrafting_Recipes_CraftButton);
  view->craftButton->SetText(buttonText);
  view->inactiveCraftButton->SetText(buttonText);
  view->craftedLabel->SetText(localizationService->GetText(LocaKeys::PopupCrafting_Recipes_CompletedLabel));
  view->craftButton->clicked.Add(lifetime, [this] { onCraftingButtonClicked.Raise(*config); });
  view->inactiveCraftButton->clicked.Add(lifetime, [this] { onDisabledButtonClicked.Raise(*config); });
  CreateIngredients();
  CreateReward();
  Update();
}

void RecipeController::CreateIngredients() {
  const auto spawn = [this](const CollectibleConfig* collectible) {
    std::shared_ptr<CollectibleController> card = container->Create<CollectibleController>();
    card->Init(view->ingredients->Spawn<CollectibleView>(), collectible);
    return card;
  };
  for (const auto& [id, required] : config->ingredients)
    ingredients.push_back({spawn(collectibleService->GetCollectibleConfig(id)), required});
  for (std::size_t place = ingredients.size(); place < RecipeConfig::maxIngredients; place++) spawn(nullptr);
}

void RecipeController::CreateReward() {
  reward = rewardBundleService->CreateReward(config->reward);
  view->rewardDisplay->SetReward(*reward);
}

Reward RecipeController::TakeReward() {
  const Reward taken = reward.value();
  CreateReward();
  return taken;
}

void RecipeController::Show(bool isShown) { view->Owner().SetActive(isShown && config); }

void RecipeController::Update() {
  if (!config) return;
  for (const auto& [card, required] : ingredients) card->ShowIngredientLabel(required);

  const int available = craftingStateService->GetRecipeAvailableAmount(*config);
  const bool hasIngredients = collectibleStateService->HasSufficientIngredients(config->ingredients);
  view->craftedPanel->SetActive(available <= 0);
  view->craftButton->Owner().SetActive(available > 0 && hasIngredients);
  view->inactiveCraftButton->Owner().SetActive(available > 0 && !hasIngredients);
  view->limitText->SetText(localizationService->GetText(
      LocaKeys::PopupCrafting_Recipes_LimitLabel, {{"available", available}, {"total", config->limit}}));
}

void RecipeController::ActivateHighlight(bool isOn) { view->craftHighlight->SetActive(isOn); }

// The ease applies to the whole sequence, which therefore reaches its end in little more than a third of its
// time.
Task<> RecipeController::PlayUnlockAnimation(float delay) {
  constexpr float secondsUntilAtRest = 0.7f;
  view->Owner().SetLocalScale({0, 0, 1});
  Sequence()
      .AppendPause(1)
      .Append(ScaleTo(view, 1, 0.4f))
      .Append(TurnTo(view, 6, 0.05f))
      .Append(TurnTo(view, -6, 0.1f))
      .Append(TurnTo(view, 4, 0.1f))
      .Append(TurnTo(view, -4, 0.1f))
      .Append(TurnTo(view, 0, 0.05f))
      .Ease(Ease::OutBack)
      .Delay(delay)
      .On(lifetime);
  co_await Seconds(delay + secondsUntilAtRest);
}

}  // namespace Vexo::Pimlo
