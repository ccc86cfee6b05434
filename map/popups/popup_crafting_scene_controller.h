#pragma once

#include <memory>
#include <vector>

#include "app/core/amounts.h"
#include "platform/canvas/forward.h"
#include "platform/canvas/text.h"
#include "state/seams/tutorial_service.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupCraftingSceneController is the workshop. It lists the recipes on offer, album by album, with the
// newest album first.

class ConsumableContainerController;
class CraftingAnimation;
class CraftingStateService;
class DynamicTemplateContainer;
class IEventSystemService;
class InventoryController;
class InventoryView;
class LocalizationService;
class MapStateService;
class RecipeController;
class TimerController;
struct AlbumRecipes;
struct RecipeConfig;

class PopupCraftingSceneRoot final : public FullScreenPopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> titleLabel;
  Handle<Text> recipeText;  // the countdown to new recipes
  Handle<InventoryView> inventoryView;
  Handle<ScrollView> scrollRect;
  Handle<DynamicTemplateContainer> consumableTemplateContainer;
  Handle<CraftingAnimation> craftingAnimation;
  Handle<Group> idlers;  // sit at the foot of the page, where a long list covers them
};

// The list is built again at each opening, and its recipes stay the same while it is open.
class PopupCraftingSceneController final : public FullScreenPopupSceneController<PopupCraftingSceneRoot> {
 public:
  void Inject(Injector& i) override;
  void Show() override;
  void Dispose() override;

  // Is raised when the player taps the grey button of a recipe whose ingredients are missing.
  Event<const RecipeConfig&> onDisabledButtonPressed;

 private:
  void AddListeners() override;
  // Returns the card of a recipe that the player has not seen yet, or null.
  RecipeController* CreateContent();
  void ClearContent();
  std::vector<std::shared_ptr<RecipeController>> AllCards() const;
  Task<> Introduce(RecipeController* newCard);
  // Hides the idlers while they would be seen only in the gaps between the cards.
  Task<> WatchIdlers();
  void OfferTutorial();
  Task<> Craft(std::shared_ptr<RecipeController> card);

  Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  MapStateService* mapStateService = nullptr;
  CraftingStateService* craftingStateService = nullptr;
  ITutorialService* tutorialService = nullptr;
  IEventSystemService* eventSystemService = nullptr;

  std::vector<std::shared_ptr<ConsumableContainerController>> containers;  // from the top down
  std::shared_ptr<InventoryController> inventoryController;
  std::shared_ptr<TimerController> timerController;
};

// The tutorials get this when the workshop has opened. It describes the first recipe.
struct TinkerTableTutorialInData final : BaseTutorialInData {
  int globalLevelNumber = 0;
  Amounts<std::string> ingredients;
  Handle<ClickButton> button;  // It is inactive while the recipe cannot be crafted.
};

class ConsumableContainerView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ClickButton> albumButton;
  Handle<Text> label;
  Handle<Object> activeImage, inactiveImage;  // for the open and the folded album
  Handle<DynamicTemplateContainer> recipeTemplateContainer;
};

// Shows one album in the workshop: a card for each of its recipes, below a header that folds them away.
class ConsumableContainerController {
 public:
  void Inject(Injector& i) { i(container, localizationService, soundService); }
  void Init(ConsumableContainerView& containerView, const AlbumRecipes& album);

  const std::vector<std::shared_ptr<RecipeController>>& Cards() const { return recipeControllers; }

 private:
  void SetOpen(bool open);

  Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  ISoundService* soundService = nullptr;

  Handle<ConsumableContainerView> view;
  std::vector<std::shared_ptr<RecipeController>> recipeControllers;
  bool isOpen = true;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
