#pragma once

#include <memory>
#include <vector>

#include "app/core/command.h"
#include "platform/canvas/forward.h"
#include "platform/motion/forward.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

class CollectibleService;
class CollectibleView;
class CraftingAnimation;
class CraftingStateService;
class HudSceneController;
class IEventSystemService;
class ISoundService;
class RecipeController;
class SceneControllerService;

// CraftRecipeCommand crafts the recipe of a card and shows it: the ingredients whirl and burst, and the
// reward is revealed. It checks nothing, since a card offers its button only while the recipe can be crafted.
class CraftRecipeCommand final : public ResultCommandAsync<Reward> {
 public:
  using Cards = std::vector<std::shared_ptr<RecipeController>>;

  void Inject(Injector& i) override;
  // All of `allCards` are brought up to date, because recipes share their ingredients.
  CraftRecipeCommand& Init(std::shared_ptr<RecipeController> craftedCard, Cards allCards,
                           CraftingAnimation& animation);

 private:
  Task<Reward> ExecuteInternal() override;
  Task<> WhirlIngredients();

  Container* container = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ISoundService* soundService = nullptr;
  CraftingStateService* craftingStateService = nullptr;
  CollectibleService* collectibleService = nullptr;
  HudSceneController* hud = nullptr;

  std::shared_ptr<RecipeController> card;
  Cards recipeControllers;
  Handle<CraftingAnimation> craftingAnimation;
};

// This animation lies over the workshop during a craft, and catches all touches.
class CraftingAnimation final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Ends when the cards have burst. The background stays dark, for the reward.
  Tween PlayCraftingAnimation(std::size_t ingredientCount, ISoundService& soundService);
  Tween FadeOut();
  void Deactivate() { Owner().SetActive(false); }

  std::vector<Handle<CollectibleView>> collectibles;  // one place for each ingredient

 private:
  Handle<ClipPlayer> animations;
  Handle<Group> background;
  float craftTime = 0;  // seconds until the cards burst
};

}  // namespace Vexo::Pimlo
