/*
 * Photographs the bar above the map, at rest and in motion, together with the medal bars and
 * number badges that belong to such screens. Most scenarios first set the player's state, through
 * TravelOn or by staying where a new player starts, and then call OpenHud, which loads the bar
 * over that state. Badges needs no bar and builds a page of its own from widgets. Where a scenario
 * checks Visit::moves, it takes one picture without it and a strip with it.
 */
#include "hud/bar/hud_scene_controller.h"
#include "platform/scene/template.h"
#include "state/commands/cheats.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/player/resources_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "tools/gallery/exhibit.h"
#include "ui/transitions/transition_screen_controller.h"
#include "ui/widgets/milestone_progress_bar.h"
#include "ui/widgets/notification_display.h"

namespace Vexo::Pimlo {
namespace {

// The level and the coins are set before the controller is loaded, so Init already finds them. The
// coins are added to what the player has, not set to 1250.
HudSceneController& OpenHud(Visit& visit, HudGroupType group) {
  visit.Await(visit.Get<TransitionScreenController>()->Hide());
  visit.Create<ProgressCheats>()->DebugSetCurrentLevel(4);
  visit.Get<ResourcesStateService>()->Add(CurrencyType::Coins, 1250);
  auto* hud = visit.Load<HudSceneController>();
  hud->Init();
  hud->TryPlayShowGroupAnimation(group, true);
  return *hud;
}

// The loop ends at whichever comes first, the count or the end of the rested state. So 1 takes a
// single point at most, while 99 drains whatever there is, and still ends if the state were never
// left.
void TravelOn(Visit& visit, int spentStamina) {
  visit.Get<MapStateService>()->SwitchMaps("001_vnq_zandrel");
  auto* stamina = visit.Get<RestedBonusStateService>();
  for (int i = 0; i < spentStamina && stamina->IsRested(); i++) stamina->TryDecrementStamina();
}

void OnTheMap(Visit& visit) {
  TravelOn(visit, 1);
  HudSceneController& hud = OpenHud(visit, HudGroupType::Map);
  if (!visit.moves) return visit.Look(1);
  // These 8 pictures cover the first 0.48 s of the map group coming in; the next 8 follow the
  // change to the popup's group for 0.8 s.
  visit.Look(8, 0.06);
  hud.TryPlayShowGroupAnimation(HudGroupType::CoinsPopup, true);
  visit.Look(8, 0.1);
}

// Stamina is unlimited there, and the shop is locked.
void InTheIntroduction(Visit& visit) {
  OpenHud(visit, HudGroupType::Map);
  visit.Look(1);
}

void Exhausted(Visit& visit) {
  TravelOn(visit, 99);
  OpenHud(visit, HudGroupType::Map);
  visit.Look(1);
}

void FlyIn(Visit& visit) {
  TravelOn(visit, 4);
  HudSceneController& hud = OpenHud(visit, HudGroupType::Map);
  // Gives the group's entrance a second, so that the flight doesn't start in the middle of it.
  visit.Run(1);
  const Vec2 middle = visit.app.device.phone.screen.Size() / 2;
  const Reward reward =
      visit.Get<RewardBundleService>()->CreateAndClaimReward({RewardType::Currency, "Coins", 500});
  hud.PrepareForCurrencyAnimation(reward.amount);
  hud.PlayAddCurrencyAnimation(reward, middle);
  if (!visit.moves) return visit.Look(1.3);
  // The coins are followed for 8 × 0.29 = 2.32 s, the star after them in much finer steps, for
  // 0.36 s.
  visit.Look(8, 0.29);
  hud.PlayAddStarAnimation(middle);
  visit.Look(8, 0.045);
}

void Badges(Visit& visit) {
  visit.Await(visit.Get<TransitionScreenController>()->Hide());
  const Object& page = Copy(*visit.app.PutScene("Badges", R"({"components": [{"is": "Canvas"}], "children": [
      {"use": "widgets/panel"},
      {"use": "widgets/medal_bar", "rectangle": {"at": [0, 220]}},
      {"use": "widgets/medal_bar", "rectangle": {"at": [0, 40]}},
      {"use": "widgets/bar_button", "rectangle": {"at": [-120, -180]}},
      {"use": "widgets/bar_button", "rectangle": {"at": [120, -180]}}]})"));
  // The page has two medal bars and two buttons, so indices 0 and 1 exist in both lists. Removing
  // a widget from the JSON means changing these lines too.
  const auto bars = page.AllBelow<MileStoneProgressBar>();
  bars[0]->Init(5, 2, 3);
  bars[1]->Init(3, 0, 2);
  const auto badges = page.AllBelow<NotificationDisplay>();
  // Zero and a number of two digits are the two edge cases of a badge.
  badges[0]->Show(0);
  badges[1]->Show(12);
  if (!visit.moves) return visit.Look(1);
  bars[0]->PlayIncrementAnimation(1);
  visit.Look(16, 0.055);
}

const Exhibits exhibits{
    {.name = "hud", .open = &OnTheMap, .moves = true, .from = bare},
    {.name = "hud_introduction", .open = &InTheIntroduction, .from = bare},
    {.name = "hud_exhausted", .open = &Exhausted, .from = bare},
    {.name = "hud_fly_in", .open = &FlyIn, .moves = true, .from = bare},
    {.name = "hud_badges", .open = &Badges, .moves = true, .from = bare},
};

}  // namespace
}  // namespace Vexo::Pimlo
