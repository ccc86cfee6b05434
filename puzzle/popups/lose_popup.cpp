/*
 * Tells the player that an attempt has failed and, when the turns ran out, works out and sells
 * more. `AskToPlayOn` fills one of two panels and waits in `Ask`; meanwhile `BuyTurns` or
 * `OnAdWatched` raises its own counter in the session and calls `PlayOn`, which stores the turns
 * and answers. `AskToPlayOn` then returns what was stored. The counters live in the session, so
 * the next popup of the same attempt makes its offers from them.
 */
#include "puzzle/popups/lose_popup.h"

#include "app/config/app_info.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "engine/frame/kinds.h"
#include "hud/bar/hud_scene_controller.h"
#include "hud/rewards/reward_display.h"
#include "puzzle/screen/level_host.h"
#include "puzzle/screen/level_type_view.h"
#include "shop/ads/rewarded_ad_button.h"
#include "state/commands/try_purchase_reward_command.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/unlocking_service.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/seams/navigator.h"
#include "ui/helpers/rich_text.h"
#include "ui/lists/template_pool.h"

namespace Vexo::Pimlo {

// The last offer for coins repeats. An attempt has as many advertisements as there are offers for coins, and
// each gives one turn more than the one before.
ExtraTurnsOffers ExtraTurnsOffers::Of(const GameConfig& config, const DedoduvaSession& session) {
  const int count = static_cast<int>(config.extraTurns.size());
  if (count == 0) throw NotFound("The configuration offers no extra turns");
  // With three offers, the counts 0, 1 and 2 pick the offers 0, 1 and 2, and a count of 5 picks 2
  // again. An empty list has been refused above, or the index would be -1.
  ExtraTurnsOffers offers{
      config.extraTurns[static_cast<std::size_t>(std::min(session.buyTurnsCount, count - 1))], {}};
  const int turns = config.globalConstants.loseDedoduvaAdTurns + session.watchAdCount;
  // With three offers and `loseDedoduvaAdTurns` at 1, the advertisements give 1, 2 and 3 turns,
  // and there is no fourth. A sum of zero or less gives no offer either.
  if (session.watchAdCount < count && turns > 0) offers.forAdvertisement = turns;
  return offers;
}

void PopupLoseDedoduvaSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(outOfTurnsPanel, failedPanel, levelTypeView, goalsPanelView, buyTurnsDescriptionText,
               buyTurnsDisplay, buyTurnsButton, plusSign, bonusContainer, goalTypeLib, watchAdPanel,
               adDescriptionText, watchAdTurnsDisplay, watchAdButton, failedConfirmButton, exportButton));
}

void PopupLoseDedoduvaSceneRoot::ShowBonuses(const std::vector<BlasterType>& bonuses) const {
  plusSign->SetActive(!bonuses.empty());
  // Cleared first, or the bonuses of an earlier showing would stay beside the new ones.
  bonusContainer->Clear();
  for (const BlasterType bonus : bonuses)
    bonusContainer->Spawn<Image>().SetSprite(goalTypeLib->GetValue(Dedoduva::ToGoalType(bonus)).sprite);
}

void PopupLoseDedoduvaSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, appInfo, hud, configService, gameStateService, navigator, localizationService,
    resourcesStateService, trackingService, unlockingService);
}

Task<std::optional<ExtraTurnsConfig>> PopupLoseDedoduvaSceneController::AskToPlayOn(
    std::shared_ptr<DedoduvaSession> lostSession, const std::vector<GoalController>& goals,
    ILevelHost& host) {
  session = std::move(lostSession);
  puzzle = &host;
  // The popup keeps its fields between showings, so turns bought earlier would otherwise be
  // returned again when the player gives up.
  paidTurns.reset();
  isOutOfTurns = session->outcome->type == Dedoduva::OutcomeType::OutOfTurns;

  SetSceneRootActive(true);
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
  const PopupLoseDedoduvaSceneRoot& root = *sceneRoot;
  root.exportButton->Owner().SetActive(appInfo->IsDebugMode());
  root.outOfTurnsPanel->SetActive(isOutOfTurns);
  root.failedPanel->SetActive(!isOutOfTurns);
  // A stray touch must not give up a level that could still be saved.
  root.backgroundButton->SetEnabled(!isOutOfTurns);
  if (isOutOfTurns)
    FillOutOfTurns(goals);
  else
    AddAnimatedElement(*root.failedConfirmButton);

  co_await Ask();
  co_return paidTurns;
}

void PopupLoseDedoduvaSceneController::FillOutOfTurns(const std::vector<GoalController>& goals) {
  const PopupLoseDedoduvaSceneRoot& root = *sceneRoot;
  root.levelTypeView->Show(session->level->LevelType(), *localizationService);
  GoalsPanelController::Init(*root.goalsPanelView, goals);

  // Worked out before the two fills, which read it, and kept for the purchase, so the player gets
  // what was shown.
  offers = ExtraTurnsOffers::Of(configService->GetConfig(), *session);
  FillCoinOffer();
  FillAdOffer();
  AddAnimatedElement(*root.closeButton);
}

void PopupLoseDedoduvaSceneController::FillCoinOffer() {
  const PopupLoseDedoduvaSceneRoot& root = *sceneRoot;
  const ExtraTurnsConfig& offer = offers.forCoins;
  root.buyTurnsDescriptionText->SetText(
      localizationService->GetText(LocaKeys::PopupLoseDedoduva_OutOfTurns_Body, {{"amount", offer.turns}}));
  root.buyTurnsDisplay->SetReward({}, offer.turns);
  root.ShowBonuses(offer.bonuses);
  root.buyTurnsButton->SetText(ToRichTextIconFirst(offer.cost));
  root.buyTurnsButton->LockView(IsBuyButtonLocked());
  AddAnimatedElement(*root.buyTurnsButton);
}

void PopupLoseDedoduvaSceneController::FillAdOffer() {
  const PopupLoseDedoduvaSceneRoot& root = *sceneRoot;
  root.watchAdPanel->SetActive(offers.forAdvertisement.has_value());
  // `AddListeners` makes the same check, since `adOffer` gets its controller for this offer from
  // the `Show` below.
  if (!offers.forAdvertisement) return;
  const int turns = *offers.forAdvertisement;
  root.adDescriptionText->SetText(
      localizationService->GetText(turns == 1 ? LocaKeys::PopupLoseDedoduva_Ad_Description_Single
                                              : LocaKeys::PopupLoseDedoduva_Ad_Description_Multiple));
  root.watchAdTurnsDisplay->SetReward({}, turns);
  adOffer.Show(*container, *root.watchAdButton, RewardedAdConstant::loseAdId);
  AddAnimatedElement(*root.watchAdButton);
}

// Runs again after a visit to the shop. The lock is checked each time, so coins bought there can
// make the button answer.
void PopupLoseDedoduvaSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  if (!IsBuyButtonLocked())
    sceneRoot->buyTurnsButton->clicked.Add(listeners, [this] { showing.Run(BuyTurns()); });
  sceneRoot->failedConfirmButton->clicked.Add(listeners, [this] { Answer(PopupResult::Cancelled); });
  sceneRoot->exportButton->clicked.Add(listeners, [this] { puzzle->ExportSessionRecordings(); });
  if (isOutOfTurns && offers.forAdvertisement) adOffer.AddListeners(listeners, [this] { OnAdWatched(); });
}

// Without enough coins the button leads to the shop, which a new player doesn't have yet.
bool PopupLoseDedoduvaSceneController::IsBuyButtonLocked() const {
  return !resourcesStateService->HasEnough(offers.forCoins.cost) &&
         !unlockingService->IsFeatureUnlocked(FeatureConst::Shop);
}

Task<> PopupLoseDedoduvaSceneController::BuyTurns() {
  const ExtraTurnsConfig offer = offers.forCoins;
  // Nobody is to pay for a mistyped amount that gives no turns, or takes some.
  if (offer.turns <= 0 || !resourcesStateService->HasEnough(offer.cost)) {
    // Taps are ignored while the shop is open. Afterwards the popup waits for a new tap and
    // doesn't buy by itself.
    RemoveListeners();
    co_await navigator->OpenShop(ShopSource::OutOfTurns);
    co_return AddListeners();
  }
  gameStateService->ExecuteTransaction([&] { resourcesStateService->Remove(offer.cost); });
  hud->UpdateAll();
  // Sent before the counter goes up, so a purchase that follows two others reports 2.
  trackingService->Send<TrackingTransactionCommand>("Lose", "ExtraTurns", offer.turns, offer.cost.amount,
                                                    session->buyTurnsCount);
  session->buyTurnsCount++;
  PlayOn(offer);
}

void PopupLoseDedoduvaSceneController::OnAdWatched() {
  // The promised turns were worked out before this, so raising the counter changes the next offer
  // and not this one: an offer of 1 still gives 1, and the next is for 2.
  session->watchAdCount++;
  // Just the turns are set, so an advertisement brings no bonuses.
  PlayOn({.turns = *offers.forAdvertisement});
}

void PopupLoseDedoduvaSceneController::PlayOn(ExtraTurnsConfig turns) {
  // Stored before the answer, which ends the `Ask` in `AskToPlayOn`.
  paidTurns = std::move(turns);
  Answer(PopupResult::Confirmed);
}

}  // namespace Vexo::Pimlo
