/*
 * Plays the reward animation with different sets of rewards and takes pictures at chosen moments.
 * All exhibits go through Reveal, which readies the map, the counters and the card pictures,
 * claims the rewards and then starts the animation without waiting for it. The animation therefore
 * runs on while an exhibit looks, and the times in one exhibit add up: each look begins where the
 * last one ended.
 */
#include "hud/bar/hud_scene_controller.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "state/collectibles/collectible_service.h"
#include "state/maps/map_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

const RewardConfig coins{RewardType::Currency, "Coins", 250}, card{RewardType::Collectible, "card_crown", 1},
    hammer{RewardType::PowerUp, "Hammer", 3}, kites{RewardType::Booster, "Smart", 2};
// Keep the order: Summary picks the glove and the turns by their places, 0 and 5. The list also
// copies the constants above, so it has to stay below them.
const std::vector<RewardConfig> everything{{RewardType::PowerUp, "Glove", 1},
                                           hammer,
                                           {RewardType::PowerUp, "Shuffle", 1},
                                           {RewardType::Booster, "Placement", 1},
                                           kites,
                                           {RewardType::Booster, "Turns", 2},
                                           {RewardType::Currency, "Stamina", 5},
                                           {RewardType::Currency, "Keys", 1},
                                           card,
                                           coins};

const RevealStyle fromChest{.introType = RewardAnimationIntroType::Chest};

// Beyond the introduction, so that the coin counter is there.
void Reveal(Visit& visit, const std::vector<RewardConfig>& configs, const RevealStyle& style) {
  auto* maps = visit.Get<MapStateService>();
  // The map has to have a successor, as the id is used without a check.
  maps->SwitchMaps(*maps->GetNextMapId());
  visit.Load<HudSceneController>()->Init();
  visit.Await(visit.Get<CollectibleService>()->LoadAssetsForAlbumId("global"));
  std::vector<Reward> rewards;
  // The rewards leave the transaction through the captured variable, so the animation shows the
  // very ones that were claimed.
  visit.Get<IGameStateService>()->ExecuteTransaction(
      [&] { rewards = visit.Get<RewardBundleService>()->CreateAndClaimRewards(configs); });
  // Detached, since waiting for the end would leave nothing to take pictures of.
  visit.Load<RewardAnimationSceneController>()->ShowAndAwait(rewards, style).Detach();
}

void Coins(Visit& visit) {
  Reveal(visit, {coins, hammer}, fromChest);
  if (!visit.moves) return visit.Look(2.05);
  visit.Look(24, 0.075);
  visit.Look(16, 0.2);
}

void Card(Visit& visit) {
  Reveal(visit, {card}, {});
  if (!visit.moves) return visit.Look(3.2);
  // Thirty-two pictures in all: one at 1 second, twenty-three up to 2.84, one at 3.44 and seven
  // more up to 4.
  visit.Look(1);
  visit.Look(23, 0.08);
  visit.Look(0.6);
  visit.Look(7, 0.08);
}

void Items(Visit& visit) {
  Reveal(visit, everything, fromChest);
  visit.Run(1.3);
  // The strip follows the items for nearly 14 seconds; the single picture comes 2.3 seconds after
  // the start.
  visit.Look(visit.moves ? 64 : 1, visit.moves ? 0.216 : 1);
}

void Crown(Visit& visit) {
  Reveal(visit, {kites, card}, {.isCrownRewards = true});
  visit.Look(2.4);
  visit.Look(2.5);
}

void Summary(Visit& visit) {
  Reveal(visit, {coins, card, hammer, kites, everything[0], everything[5]}, fromChest);
  // Waits for the text and not for a fixed time, because the length of the animation depends on
  // the number of rewards.
  visit.player.WaitToSee(Words("General_TapToContinue"));
  if (!visit.moves) return visit.Look(2.5);
  visit.Look(16, 0.12);
  visit.Run(0.5);
  visit.player.Tap("ContinueButton");
  visit.Look(8, 0.09);
}

void LongSummary(Visit& visit) {
  Reveal(visit, everything, {});
  // Ten rewards come before the text, so the player has to wait longer than usual. This must be
  // set before the wait starts.
  visit.player.patience = 40;
  visit.player.WaitToSee(Words("General_TapToContinue"));
  visit.Look(3.5);
}

void OverAScreen(Visit& visit) {
  Reveal(visit, {hammer}, {.background = RevealStyle::Background::Darkened});
  visit.Look(2.4);
}

const Exhibits exhibits{
    {.name = "reward", .open = &Coins, .moves = true, .from = bare},
    {.name = "reward_card", .open = &Card, .moves = true, .from = bare},
    {.name = "reward_items", .open = &Items, .moves = true, .from = bare},
    {.name = "reward_crown", .open = &Crown, .from = bare},
    {.name = "reward_summary", .open = &Summary, .moves = true, .from = bare},
    {.name = "reward_summary_long", .open = &LongSummary, .from = bare},
    {.name = "reward_over_a_screen", .open = &OverAScreen, .from = bare},
};

}  // namespace
}  // namespace Vexo::Pimlo
