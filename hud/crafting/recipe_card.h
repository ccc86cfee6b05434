#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/base/event.h"
#include "platform/canvas/forward.h"
#include "platform/inject/injector.h"
#include "platform/scene/component.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

// RecipeController drives the card of one recipe in the workshop.

class ClickButton;
class CollectibleController;
class CollectibleService;
class CollectibleStateService;
class CraftingStateService;
class DynamicTemplateContainer;
class ISoundService;
class LocalizationService;
class RewardBundleService;
class RewardDisplay;
struct RecipeConfig;

// Holds the parts of the card. Its template is crafting/recipe_card.
class RecipeView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<DynamicTemplateContainer> ingredients;
  Handle<RewardDisplay> rewardDisplay;
  Handle<Text> limitText, craftedLabel;
  // One of these three is shown.
  Handle<ClickButton> craftButton, inactiveCraftButton;
  Handle<Object> craftedPanel;
  Handle<Object> craftHighlight;  // It draws the eye to the button.
};

// Shows on its card what a recipe takes and gives, and whether it can be crafted now. Its listeners and
// movements end with it.
class RecipeController {
 public:
  void Inject(Injector& i) {
    i(container, rewardBundleService, craftingStateService, collectibleService, collectibleStateService,
      localizationService, soundService);
  }
  // `recipe` is null for a locked location, whose card stays hidden.
  void Init(RecipeView& cardView, const RecipeConfig* recipe);

  RecipeView& View() const { return *view; }
  const RecipeConfig* Recipe() const { return config; }
  // Returns the reward that the card shows, so that a craft gives the very collectible that the player saw.
  // The card gets a new reward for the next craft.
  Reward TakeReward();

  void Show(bool isShown);
  // Reads the player's collectibles and the crafts left again.
  void Update();
  void ActivateHighlight(bool isOn);
  // The card vanishes at once. After the delay it pops up and wiggles, and then the task ends.
  Task<> PlayUnlockAnimation(float delay = 0);

  Event<const RecipeConfig&> onCraftingButtonClicked, onDisabledButtonClicked;

 private:
  struct Ingredient {
    std::shared_ptr<CollectibleController> card;
    int required = 0;
  };

  void CreateIngredients();
  void CreateReward();

  Container* container = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  CraftingStateService* craftingStateService = nullptr;
  CollectibleService* collectibleService = nullptr;
  CollectibleStateService* collectibleStateService = nullptr;
  LocalizationService* localizationService = nullptr;
  ISoundService* soundService = nullptr;

  Handle<RecipeView> view;
  const RecipeConfig* config = nullptr;
  std::vector<Ingredient> ingredients;
  std::optional<Reward> reward;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
