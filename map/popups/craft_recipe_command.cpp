/*
 * Crafts a recipe and then plays the show for it. ExecuteInternal first books the craft and
 * refreshes the HUD and the cards, and only then lets the ingredients whirl, reveals the reward
 * and fades the background out. Since the booking comes first, the show can be cut short without
 * changing what was crafted. Input is blocked during the whirl and the fade, each time by a guard
 * that lives as long as its scope.
 */
#include "map/popups/craft_recipe_command.h"

#include <fmt/format.h>

#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "hud/bar/hud_scene_controller.h"
#include "hud/crafting/recipe_card.h"
#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "platform/motion/clip_player.h"
#include "state/collectibles/collectible_service.h"
#include "state/crafting/crafting_state_service.h"

namespace Vexo::Pimlo {

static constexpr float backgroundFadeAlpha = 0.7f, backgroundFadeDuration = 0.5f;

void CraftRecipeCommand::Inject(Injector& i) {
  i(container, sceneControllerService, eventSystemService, soundService, craftingStateService,
    collectibleService, hud);
}

CraftRecipeCommand& CraftRecipeCommand::Init(std::shared_ptr<RecipeController> craftedCard, Cards allCards,
                                             CraftingAnimation& animation) {
  card = std::move(craftedCard);
  recipeControllers = std::move(allCards);
  craftingAnimation = &animation;
  return *this;
}

Task<Reward> CraftRecipeCommand::ExecuteInternal() {
  // The same reward value is booked, revealed and returned, so it is taken from the card just
  // once.
  const Reward reward = card->TakeReward();
  craftingStateService->Craft(*card->Recipe(), reward);
  hud->UpdateAll();
  for (const auto& each : recipeControllers) each->Update();

  // Runs on every way out, including the early return below. The handle is tested because the
  // animation may be gone by then.
  const OnLeave putAway([this] {
    if (craftingAnimation) craftingAnimation->Deactivate();
  });
  co_await WhirlIngredients();
  // The workshop may have been taken away meanwhile. The reward is the player's all the same.
  if (!craftingAnimation || !craftingAnimation->Owner().IsActive()) co_return reward;
  const std::vector<Reward> rewards{reward};
  // The reveal gets a clear background because the crafting animation has left its own dark one in
  // place.
  co_await RevealRewards(sceneControllerService, rewards, RevealStyle::Background::Clear);
  const OnLeave blocked = eventSystemService->BlockInput();
  co_await craftingAnimation->FadeOut();
  co_return reward;
}

Task<> CraftRecipeCommand::WhirlIngredients() {
  std::vector<const CollectibleConfig*> ingredients;
  for (const auto& [id, amount] : card->Recipe()->ingredients)
    ingredients.push_back(collectibleService->GetCollectibleConfig(id));
  const auto& places = craftingAnimation->collectibles;
  // The loop goes over the places, not the ingredients. With 4 places and 2 ingredients, the last
  // two places are given null; ingredients beyond the number of places would not be shown.
  for (std::size_t i = 0; i < places.size(); i++)
    container->Create<CollectibleController>()->Init(*places[i],
                                                     i < ingredients.size() ? ingredients[i] : nullptr);

  // This block ends with the method, so it does not reach into the reveal of the reward.
  const OnLeave blocked = eventSystemService->BlockInput();
  co_await craftingAnimation->PlayCraftingAnimation(ingredients.size(), *soundService);
}

void CraftingAnimation::Fields(FieldVisitor& f) {
  f.Each(NAMED(collectibles, animations, background, craftTime));
}

Tween CraftingAnimation::PlayCraftingAnimation(std::size_t ingredientCount, ISoundService& soundService) {
  Owner().SetActive(true);
  // The clip is chosen by count: 3 ingredients play "CraftingPopup_Crafting_3CardsShort", so each
  // possible count needs a clip of that name. With none, the fade and the sounds still run.
  if (ingredientCount > 0)
    animations->Play(fmt::format("CraftingPopup_Crafting_{}CardsShort", ingredientCount));
  background->SetAlpha(0);
  soundService.Play(UiSoundKeys::CraftingTransitionIn);
  return Sequence()
      .Append(FadeTo(background, backgroundFadeAlpha, backgroundFadeDuration))
      .InsertCall(craftTime, [&soundService] { soundService.Play(UiSoundKeys::CraftingTransitionExplosion); })
      .On(this);
}

Tween CraftingAnimation::FadeOut() { return FadeTo(background, 0, backgroundFadeDuration); }

}  // namespace Vexo::Pimlo
