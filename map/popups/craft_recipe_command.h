#pragma once

#include <memory>
#include <vector>

#include "app/core/command.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"
#include "state/player/reward.h"

namespace Vexo::Platform {
class ClipPlayer;
class Group;
}  // namespace Vexo::Platform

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

  void Inject(Platform::Injector& i) override;
  // All of `allCards` are brought up to date, because recipes share their ingredients.
  CraftRecipeCommand& Init(std::shared_ptr<RecipeController> craftedCard, Cards allCards,
                           CraftingAnimation& animation);

 private:
  Platform::Task<Reward> ExecuteInternal() override;
  Platform::Task<> WhirlIngredients();

  Platform::Container* container = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ISoundService* soundService = nullptr;
  CraftingStateService* craftingStateService = nullptr;
  CollectibleService* collectibleService = nullptr;
  HudSceneController* hud = nullptr;

  std::shared_ptr<RecipeController> card;
  Cards recipeControllers;
  Platform::Handle<CraftingAnimation> craftingAnimation;
};

// This animation lies over the workshop during a craft, and catches all touches.
class CraftingAnimation final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // Ends when the cards have burst. The background stays dark, for the reward.
  Platform::Tween PlayCraftingAnimation(std::size_t ingredientCount, ISoundService& soundService);
  Platform::Tween FadeOut();
  void Deactivate() { Owner().SetActive(false); }

  std::vector<Platform::Handle<CollectibleView>> collectibles;  // one place for each ingredient

 private:
  Platform::Handle<Platform::ClipPlayer> animations;
  Platform::Handle<Platform::Group> background;
  float craftTime = 0;  // seconds until the cards burst
};

}  // namespace Vexo::Pimlo
