#include "hud/hud_setup.h"

#include "hud/bar/hud_animation.h"
#include "hud/bar/hud_group.h"
#include "hud/bar/hud_scene_controller.h"
#include "hud/bar/stamina_hud.h"
#include "hud/crafting/crafting_tabs.h"
#include "hud/crafting/inventory.h"
#include "hud/crafting/recipe_card.h"
#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "hud/rewards/reward_display.h"
#include "hud/rewards/summary_view.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void RegisterHudComponents() {
  RegisterComponent<AlbumContainerView>();
  RegisterComponent<BackgroundCraftingTap>();
  RegisterComponent<BadgeHudView>();
  RegisterComponent<CollectibleContainerView>();
  RegisterComponent<CollectibleView>();
  RegisterComponent<CraftingTab>();
  RegisterComponent<CurrencyHudView>();
  RegisterComponent<HudAnimationView>();
  RegisterComponent<HudGroup>();
  RegisterComponent<HudSceneRoot>();
  RegisterComponent<InventorySlotView>();
  RegisterComponent<InventoryView>();
  RegisterComponent<RecipeView>();
  RegisterComponent<RewardAnimationSceneRoot>();
  RegisterComponent<RewardDisplay>();
  RegisterComponent<RewardView>();
  RegisterComponent<RewardsView>();
  RegisterComponent<StaminaHudView>();
  RegisterComponent<SummaryEntryView>();
  RegisterComponent<SummaryView>();
}

}  // namespace Vexo::Pimlo
