#pragma once

#include <string>
#include <vector>

#include "app/config/map_config.h"
#include "platform/async/lifetime.h"
#include "platform/base/time.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

// CraftingStateService knows which recipes the workshop offers, and crafts them.

class AlbumConfigService;
class CollectibleStateService;
class IConfigService;
class IGameStateService;
class MapStateService;
class NotificationService;
class Reward;
class TimeService;
class TrackingService;
struct CraftingState;

// A location and the recipe that it offers in this period.
struct MapRecipe {
  const MapConfig* mapConfig = nullptr;
  // The recipe is null while the location is locked or has no crafting slot.
  const RecipeConfig* recipeConfig = nullptr;

  bool IsLocked() const { return !recipeConfig; }
};

struct AlbumRecipes {
  std::string albumId;
  std::vector<MapRecipe> recipes;
};

// What the workshop shows when it opens.
struct AvailableRecipes {
  std::vector<AlbumRecipes> albums;
  bool highLightLastRecipe = false;  // The latest location's recipe is new to the player.
};

// Crafting turns collectibles into rewards. Each unlocked location with a crafting slot offers one of its
// recipes, a limited number of times. When the period is over, all of them are drawn again.
class CraftingStateService {
 public:
  void Inject(Injector& i) {
    i(configService, albumConfigService, gameStateService, mapStateService, collectibleStateService,
      timeService, notificationService, trackingService);
  }
  // Call it after MapStateService has been initialised.
  void Init(CraftingState& craftingState);

  // Begins a new period when it is time, and brings the badge up to date. The map calls it every ten seconds.
  void Update();
  // The workshop calls this when it opens. A new location is highlighted only once.
  AvailableRecipes GetAvailableRecipesGroupedByAlbum();
  // Returns the end of the present period.
  DateTime RecipeDueDate() const;

  // Returns how often the recipe can still be crafted in this period.
  int GetRecipeAvailableAmount(const RecipeConfig& recipe) const;
  // Returns the recipes on offer that have crafts left, and whose ingredients the player owns.
  std::vector<const RecipeConfig*> GetCraftableRecipeConfigs() const;
  bool CanCraftAnyRecipe() const { return !GetCraftableRecipeConfigs().empty(); }
  bool CanCraftAnyRecipeWithReward(RewardType type) const;

  // Takes the ingredients and one of the crafts, and claims the reward, in one transaction. The caller has
  // made the reward from the recipe, and has checked that it can be crafted.
  void Craft(const RecipeConfig& recipe, const Reward& reward);

 private:
  Span RenewalPeriod() const;
  bool IsRenewalDue();
  void RefreshRecipes();
  void CreateAndSaveFreshRecipeList();
  void CreateRecipeList();
  MapRecipe FindRecipe(const std::string& recipeId) const;
  MapRecipe ChooseRecipe(const MapConfig& map) const;
  void Offer(const MapRecipe& entry);
  bool HasEntry(const MapConfig& map) const;
  void SetNotify(bool notify);
  void OnMapOpened(const MapConfig& left, const MapConfig& opened);
  void DecrementRecipe(const RecipeConfig& recipe);

  IConfigService* configService = nullptr;
  AlbumConfigService* albumConfigService = nullptr;
  IGameStateService* gameStateService = nullptr;
  MapStateService* mapStateService = nullptr;
  CollectibleStateService* collectibleStateService = nullptr;
  TimeService* timeService = nullptr;
  NotificationService* notificationService = nullptr;
  TrackingService* trackingService = nullptr;

  CraftingState* state = nullptr;
  std::vector<MapRecipe> currentMapRecipes;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
