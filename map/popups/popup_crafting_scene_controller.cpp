#include "map/popups/popup_crafting_scene_controller.h"

#include <algorithm>

#include "app/scene/event_system_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "hud/crafting/inventory.h"
#include "hud/crafting/recipe_card.h"
#include "map/popups/craft_recipe_command.h"
#include "platform/canvas/layout.h"
#include "platform/canvas/scroll_view.h"
#include "state/crafting/crafting_state_service.h"
#include "state/maps/map_state_service.h"
#include "ui/lists/template_pool.h"
#include "ui/widgets/click_button.h"
#include "ui/widgets/timer_controller.h"

namespace Vexo::Pimlo {

void PopupCraftingSceneRoot::Fields(FieldVisitor& f) {
  FullScreenPopupSceneRoot::Fields(f);
  f.Each(NAMED(titleLabel, recipeText, inventoryView, scrollRect, consumableTemplateContainer,
               craftingAnimation, idlers));
}

void PopupCraftingSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, localizationService, mapStateService, craftingStateService, tutorialService,
    eventSystemService);
}

// Returns the scroll position that puts the card in the middle. The list's content must have its pivot at the
// top.
static float PositionThatCentres(const ScrollView& list, const Object& card) {
  const float height = list.Owner().Size().y, way = list.Content()->Size().y - height;
  const float depth = -list.Content()->ToLocal(card.WorldPosition()).y;
  return way > 0 ? 1 - Clamp01((depth - height / 2) / way) : 1;
}

static bool AreCovered(const Object& idlers, const ScrollView& list) {
  const float top = idlers.Corners()[1].y;
  return std::ranges::any_of(list.Content()->Children(), [&](const Object* album) {
    return album->IsActive() && album->Corners()[0].y < top;
  });
}

void PopupCraftingSceneController::Show() {
  RemoveListeners();
  ClearContent();
  SetSceneRootActive(true);
  RecipeController* newCard = CreateContent();
  LayoutNow(sceneRoot->Owner());
  ScrollView& list = *sceneRoot->scrollRect;
  list.SetVerticalPosition(newCard ? PositionThatCentres(list, newCard->View().Owner()) : 1);
  PopupSceneController::Show();
  showing.Run(Introduce(newCard));
  showing.Run(WatchIdlers());
}

RecipeController* PopupCraftingSceneController::CreateContent() {
  const PopupCraftingSceneRoot& root = *sceneRoot;
  root.titleLabel->SetText(localizationService->GetText(LocaKeys::PopupCrafting_Title));
  inventoryController = container->Create<InventoryController>();
  inventoryController->Init(*root.inventoryView);

  AvailableRecipes available = craftingStateService->GetAvailableRecipesGroupedByAlbum();
  std::ranges::reverse(available.albums);
  RecipeController* newCard = nullptr;
  for (const AlbumRecipes& album : available.albums) {
    if (std::ranges::all_of(album.recipes, &MapRecipe::IsLocked)) continue;
    const auto shown = containers.emplace_back(container->Create<ConsumableContainerController>());
    shown->Init(root.consumableTemplateContainer->Spawn<ConsumableContainerView>(), album);
    if (available.highLightLastRecipe && album.albumId == mapStateService->LastUnlockedMap().albumId)
      newCard = shown->Cards().back().get();
  }

  // The date is read last, because asking for the recipes may have begun a new period.
  timerController = container->Create<TimerController>();
  timerController->Init(craftingStateService->RecipeDueDate(), root.recipeText,
                        localizationService->GetText(LocaKeys::PopupCrafting_Consumables_RefreshLabel));
  return newCard;
}

void PopupCraftingSceneController::ClearContent() {
  timerController = nullptr;
  containers.clear();
  sceneRoot->consumableTemplateContainer->Clear();
}

void PopupCraftingSceneController::Dispose() {
  PopupSceneController::Dispose();
  ClearContent();
}

CraftRecipeCommand::Cards PopupCraftingSceneController::AllCards() const {
  CraftRecipeCommand::Cards cards;
  for (const auto& album : containers)
    cards.insert(cards.end(), album->Cards().begin(), album->Cards().end());
  return cards;
}

void PopupCraftingSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  for (const std::shared_ptr<RecipeController>& card : AllCards()) {
    card->onCraftingButtonClicked.Add(listeners, [this, tapped = std::weak_ptr(card)](const RecipeConfig&) {
      showing.Run(Craft(tapped.lock()));
    });
    card->onDisabledButtonClicked.Add(
        listeners, [this](const RecipeConfig& recipe) { onDisabledButtonPressed.Raise(recipe); });
  }
}

// A new card pops up once the page has come down. The tutorial may point at that card, so the input gate is
// closed until the card is at rest.
Task<> PopupCraftingSceneController::Introduce(RecipeController* newCard) {
  if (newCard) {
    const OnLeave blocked = eventSystemService->BlockInput();
    co_await newCard->PlayUnlockAnimation(0.4f);
  } else {
    co_await Seconds(0.5f);
  }
  OfferTutorial();
}

Task<> PopupCraftingSceneController::WatchIdlers() {
  constexpr float fadeSeconds = 0.15f;
  Group& idlers = *sceneRoot->idlers;
  for (float step = 1;; step = Run::Current().Delta() / fadeSeconds) {
    const bool areCovered = AreCovered(idlers.Owner(), *sceneRoot->scrollRect);
    idlers.SetAlpha(Clamp01(idlers.Alpha() + (areCovered ? -step : step)));
    co_await NextFrame();
  }
}

void PopupCraftingSceneController::OfferTutorial() {
  if (containers.empty() || result != PopupResult::Undefined) return;  // A popup with a result is closing.
  const RecipeController& first = *containers.front()->Cards().front();
  TinkerTableTutorialInData opened;
  opened.globalLevelNumber = mapStateService->CurrentGlobalLevelNumber();
  opened.ingredients = first.Recipe()->ingredients;
  opened.button = first.View().craftButton;
  tutorialService->TriggerTutorial(opened);
}

Task<> PopupCraftingSceneController::Craft(std::shared_ptr<RecipeController> card) {
  card->ActivateHighlight(false);
  const Task<Reward> craft = container->Create<CraftRecipeCommand>()
                                 ->Init(card, AllCards(), *sceneRoot->craftingAnimation)
                                 .Execute();
  const Reward reward = co_await craft;
  inventoryController->PlayUpdateAnimation(reward);
}

void ConsumableContainerView::Fields(FieldVisitor& f) {
  f.Each(NAMED(albumButton, label, activeImage, inactiveImage, recipeTemplateContainer));
}

void ConsumableContainerController::Init(ConsumableContainerView& containerView, const AlbumRecipes& album) {
  view = &containerView;
  view->label->SetText(localizationService->GetText(album.albumId));
  view->albumButton->SetSoundService(*soundService);
  view->albumButton->clicked.Add(lifetime, [this] { SetOpen(!isOpen); });
  for (const MapRecipe& entry : album.recipes) {
    if (entry.IsLocked()) continue;
    recipeControllers.emplace_back(container->Create<RecipeController>())
        ->Init(view->recipeTemplateContainer->Spawn<RecipeView>(), entry.recipeConfig);
  }
  SetOpen(true);
}

void ConsumableContainerController::SetOpen(bool open) {
  isOpen = open;
  view->activeImage->SetActive(isOpen);
  view->inactiveImage->SetActive(!isOpen);
  for (const auto& card : recipeControllers) card->Show(isOpen);
}

}  // namespace Vexo::Pimlo
