/*
 * Shows the shop in different states, from its front to single offers. Most exhibits start from
 * the same saved game, put offers, bonuses or used-up ads into the state services, and only then
 * open the shop, so that it appears with them. Those with a strip take many close pictures where
 * the others take one or two.
 */
#include "shop/ads/ad_service.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "shop/offers/offer_popups.h"
#include "shop/offers/reach_level_offer_command.h"
#include "shop/sales/login_bonus_state_service.h"
#include "state/commands/cheats.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

// A saved game with the tutorial map behind the player, a second map just begun and 1250 coins to
// spend.
std::string InZandrel() {
  return R"({"Resources": {"Currencies": {"Coins": 1250}},
    "Maps": [{"MapId": "000_vnq_tutorial"}, {"MapId": "001_vnq_zandrel", "LastPlayedLevelNumber": 0}]})";
}

void Open(Visit& visit) {
  visit.player.Tap("Tickets/ShopButton");
  visit.player.WaitToSee("Shop");
}

// Open has waited until the shop is visible, so the button can be tapped at once.
void OpenFullShop(Visit& visit) {
  Open(visit);
  visit.player.Tap("MoreButton");
}

void AddOffer(Visit& visit, const std::string& id) { visit.Get<ShopStateService>()->AddOffer(id, 1, 48); }

void Front(Visit& visit) {
  Open(visit);
  if (!visit.moves) return visit.Look(1);
  visit.Look(8, 0.05);
  visit.player.Tap("Shop/SafeZone/CloseButton");
  visit.Look(5, 0.05);
}

// The shift counts from wherever the app's clock starts, so the season reached depends on that
// start.
void Winter(Headless& app) { app.MoveClock(Span::Days(285)); }

void CardAndOffer(Visit& visit) {
  visit.Get<LoginBonusStateService>()->ForceReward({RewardType::Collectible, "card_sheep", 2});
  AddOffer(visit, "bundle_starter");
  Front(visit);
}

void AllTaken(Visit& visit) {
  // Each round uses up one charge of the shop's ad before the shop opens, so that it is shown as
  // taken.
  for (int i = 0; i < 3; i++)
    visit.Get<RewardedAdsStateService>()->TryReduceChargeAndSetTimer(RewardedAdConstant::shopAdId);
  Open(visit);
  visit.player.Tap("ClaimButton");
  visit.player.WaitToSee("LoginBonus/Taken");
  visit.Look(1);
}

void FullShop(Visit& visit) {
  OpenFullShop(visit);
  if (visit.moves) return visit.Look(12, 0.1);
  visit.Look(2);
  visit.player.Drag("Shop/Tickets/ScrollRect", {0, 700});
  visit.Look(2);
}

void AllOffers(Visit& visit) {
  for (const char* id : {"offer_sandpit", "offer_night_shift", "offer_finale"}) AddOffer(visit, id);
  OpenFullShop(visit);
  visit.Look(2);
}

void SoldOut(Visit& visit) {
  AddOffer(visit, "bundle_starter");
  Open(visit);
  // The store's answer has to be ready before the tap that buys.
  visit.app.services.store.purchase.Script({});
  // Several offers can have a button of this name; the one beside the starter bundle is meant.
  visit.player.Tap(Element("BuyButton").Near("bundle_starter"));
  visit.moves ? visit.Look(10, 0.08) : visit.Look(2);
}

void BuyOffer(Visit& visit) {
  visit.Get<ProgressCheats>()->DebugSetCurrentLevel(9);
  visit.Create<ReachLevelOfferCommand>()->Execute().Detach();
  visit.player.WaitToSee("PopupBuyOffer");
  visit.moves ? visit.Look(8, 0.1) : visit.Look(1);
}

void DeclineOffer(Visit& visit) {
  // Reckoned from the app's own clock, which exhibits can move, and not from the real time. That
  // keeps the time left at 24 hours on every run.
  const DateTime end = visit.app.clock.UtcNow() + Span::Hours(24);
  visit.Load<PopupDeclineBuyOfferSceneController>()->ShowAndAwait(end).Detach();
  visit.Look(1);
}

const Exhibits exhibits{
    {.name = "shop_front", .open = &Front, .moves = true, .savedGame = &InZandrel},
    {.name = "shop_winter", .open = &CardAndOffer, .savedGame = &InZandrel, .prepare = &Winter},
    {.name = "shop_all_taken", .open = &AllTaken, .savedGame = &InZandrel},
    {.name = "shop_full", .open = &FullShop, .moves = true, .savedGame = &InZandrel},
    {.name = "shop_offers", .open = &AllOffers, .savedGame = &InZandrel},
    {.name = "shop_sold_out", .open = &SoldOut, .moves = true, .savedGame = &InZandrel},
    {.name = "shop_buy_offer", .open = &BuyOffer, .moves = true, .savedGame = &InZandrel},
    {.name = "shop_decline_offer", .open = &DeclineOffer, .savedGame = &InZandrel}};

}  // namespace
}  // namespace Vexo::Pimlo
