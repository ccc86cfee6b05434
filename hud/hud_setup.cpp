#include "hud/hud_setup.h"

#include "hud/bar/hud_animation.h"
#include "hud/bar/hud_group.h"
#include "hud/bar/hud_scene_controller.h"
#include "hud/bar/stamina_hud.h"
#include "hud/crafting/inventory.h"
#include "hud/crafting/recipe_card.h"
#include "hud/rewards/collectible_card.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "hud/rewards/reward_display.h"
#include "hud/rewards/summary_view.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void RegisterHudComponents() {
  Platform::RegisterComponent<CollectibleView>();
  Platform::RegisterComponent<InventorySlotView>();
  Platform::RegisterComponent<InventoryView>();
  Platform::RegisterComponent<RecipeView>();
  Platform::RegisterComponent<RewardAnimationSceneRoot>();
  Platform::RegisterComponent<RewardDisplay>();
  Platform::RegisterComponent<RewardView>();
  Platform::RegisterComponent<RewardsView>();
  Platform::RegisterComponent<SummaryEntryView>();
  Platform::RegisterComponent<SummaryView>();
  using Platform::RegisterComponent;
  RegisterComponent<BadgeHudView>();
  RegisterComponent<CurrencyHudView>();
  RegisterComponent<HudAnimationView>();
  RegisterComponent<HudGroup>();
  RegisterComponent<HudSceneRoot>();
  RegisterComponent<StaminaHudView>();
}

}  // namespace Vexo::Pimlo
