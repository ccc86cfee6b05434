/*
 * Shows the popups around rewarded advertisements in several states: a chain at different steps, a
 * network with nothing to offer, an advertisement closed too soon, and the offer on leaving the
 * shop. The functions prepare the state, open the popup and act as the player would, and the table
 * at the end names them.
 */
#include "shop/ads/popup_sequential_ad_scene_controller.h"
#include "shop/ads/popup_shop_leave_ad_scene_controller.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

// The steps are collected before the popup loads, so that it opens with them done. With 0 the loop
// doesn't run and the chain is new.
void OpenChain(Visit& visit, int collected) {
  while (collected-- > 0)
    visit.Get<RewardedAdsStateService>()->TryReduceChargeAndSetTimer(RewardedAdConstant::sequenceAdId);
  visit.Load<PopupSequentialAdSceneController>()->Show();
}

// Ends when the reveal has gone, and the road is seen again.
void Watch(Visit& visit) {
  visit.app.services.advertisements.show.Script({});
  visit.player.Tap("AdButton");
  // Without this wait the next condition could hold at once, before the reveal has even begun.
  visit.player.WaitToSee("RewardAnimation");
  visit.RunUntil([&] { return !visit.player.Sees("RewardAnimation"); }, 20);
}

void NewChain(Visit& visit) {
  OpenChain(visit, 0);
  if (!visit.moves) return visit.Look(1);
  visit.Look(10, 0.05);
  // The first ten pictures show the opening, and the six after the back button show the closing.
  visit.player.PressBack();
  visit.Look(6, 0.05);
}

void ChainStep(Visit& visit) {
  OpenChain(visit, 1);
  Watch(visit);
  visit.moves ? visit.Look(8, 0.07) : visit.Look(1);
}

// Four steps are collected beforehand, so the one watched here is the fifth.
void ChainChest(Visit& visit) {
  OpenChain(visit, 4);
  Watch(visit);
  visit.moves ? visit.Look(8, 0.07) : visit.Look(1);
}

void NoAdvertisement(Visit& visit) {
  OpenChain(visit, 3);
  visit.Look(1);
}

void ClosedEarly(Visit& visit) {
  OpenChain(visit, 1);
  visit.player.Tap("AdButton");
  // Takes a picture of the advertisement itself, so the sheet shows it beside the toast that
  // follows.
  visit.Look(2);
  visit.player.Tap("AdvertisementSheet/Page/Close");
  visit.player.WaitToSee(Words("Toast_Ad_Skipped"));
  visit.Look(0.5);
}

void EmptyNetwork(Headless& app) {
  app.services.advertisements.request.Script({.result = false, .isLasting = true});
}

void LeaveShop(Visit& visit) {
  visit.Load<PopupShopLeaveAdSceneController>()->ShowAdAndAwait().Detach();
  visit.moves ? visit.Look(8, 0.1) : visit.Look(1);
}

const Exhibits exhibits{{.name = "ad_chain", .open = &NewChain, .moves = true},
                        {.name = "ad_chain_step", .open = &ChainStep, .moves = true},
                        {.name = "ad_chain_chest", .open = &ChainChest, .moves = true},
                        {.name = "ad_chain_unavailable", .open = &NoAdvertisement, .prepare = &EmptyNetwork},
                        {.name = "ad_closed_early", .open = &ClosedEarly},
                        {.name = "ad_leave_shop", .open = &LeaveShop, .moves = true}};

}  // namespace
}  // namespace Vexo::Pimlo
