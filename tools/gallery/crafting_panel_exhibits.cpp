/*
 * Puts the inventory and three recipe cards on a scene of their own, without the screen that
 * normally holds them. Panels first fills the player's stock, then builds the scene and joins each
 * view to a controller. The strip plays a card's unlocking and the arrival of a reward at the same
 * time.
 */
#include "hud/crafting/inventory.h"
#include "hud/crafting/recipe_card.h"
#include "state/collectibles/collectible_service.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/player/resources_state_service.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

using namespace Platform;

// It needs as many recipe cards as there are recipes below, because Panels pairs them by position.
constexpr const char* sheet =
    R"({"name": "Panels", "components": [{"is": "Canvas", "band": "Popups"}], "children": [
  {"name": "Cloth", "rectangle": {"anchorMin": [0, 0], "anchorMax": [1, 1]},
   "components": [{"is": "Image", "colour": "#4B3168"}, {"is": "Column", "spacing": 24}], "children": [
    {"use": "crafting/inventory"}, {"use": "crafting/recipe_card"}, {"use": "crafting/recipe_card"},
    {"use": "crafting/recipe_card"}]}]})";

// One can be crafted, one lacks a card, and one has no craft left.
constexpr const char* recipes = R"([
  {"Id": "a", "Limit": 3, "Ingredients": {"card_ticket": 2, "card_feather": 1, "card_fan": 1},
   "Reward": {"Type": "PowerUp", "SubType": "Hammer", "Amount": 2}},
  {"Id": "b", "Limit": 1, "Ingredients": {"card_ticket": 3, "card_monocle": 1},
   "Reward": {"Type": "Collectible", "SubType": "card_crown", "Amount": 1}},
  {"Id": "c", "Limit": 0, "Ingredients": {"card_feather": 10},
   "Reward": {"Type": "Currency", "SubType": "Coins", "Amount": 1000}}])";

void Panels(Visit& visit) {
  Container& container = *visit.Get<Container>();
  visit.Await(visit.Get<CollectibleService>()->LoadAssetsForAlbumId("global"));
  // The first recipe finds all it needs. The second has 4 tickets for 3 but no monocle. The third
  // has 12 feathers for 10, but its limit is 0.
  visit.Get<CollectibleStateService>()->Add(
      ReadJson<Amounts<std::string>>(R"({"card_ticket": 4, "card_feather": 12, "card_fan": 1})"));
  visit.Get<ResourcesStateService>()->Add(CurrencyType::Coins, 12500);
  const Object& panels = Copy(*visit.app.PutScene("Panels", sheet));

  const auto inventory = container.Create<InventoryController>();
  inventory->Init(*panels.FindBelow<InventoryView>());
  const auto configs = ReadJson<std::vector<RecipeConfig>>(recipes);
  // Holds the controllers until the last picture is taken.
  std::vector<std::shared_ptr<RecipeController>> cards;
  for (RecipeView* view : panels.AllBelow<RecipeView>()) {
    // The number of cards made so far is the index of the next recipe: 0, 1, 2. The controller
    // gets a pointer into `configs`, which therefore must not change while the cards live.
    const RecipeConfig& recipe = configs[cards.size()];
    cards.emplace_back(container.Create<RecipeController>())->Init(*view, &recipe);
  }
  if (!visit.moves) return visit.Look(1);
  cards[1]->PlayUnlockAnimation();
  // The first card gives up its reward, and the inventory animates just that.
  inventory->PlayUpdateAnimation(cards[0]->TakeReward());
  visit.Look(24, 0.075);
}

const Exhibits exhibits{
    {.name = "crafting_panels", .open = &Panels, .moves = true, .from = Game::Until::LoadingScreen}};

}  // namespace
}  // namespace Vexo::Pimlo
