/*
 * Runs two popups about stamina, which share a panel and a way of choosing their texts. The empty
 * one offers two ways to a refill, coins or an advertisement, and both end in
 * `ShowRefillAndClose`, which plays the refill before it answers. When a purchase does not go
 * through, the shop opens and the popup then takes taps again. The other popup only explains and
 * waits for its button.
 */
#include "puzzle/popups/stamina_popups.h"

#include "app/config/config_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "hud/bar/hud_scene_controller.h"
#include "hud/bar/stamina_hud.h"
#include "puzzle/popups/rested_panel.h"
#include "shop/ads/rewarded_ad_button.h"
#include "state/commands/try_purchase_reward_command.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/seams/navigator.h"
#include "ui/helpers/rich_text.h"

namespace Vexo::Pimlo {

void PopupRestedBonusSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(title, description, rbsView));
}

// In the lives test the title and the description have texts of their own.
static void ShowTexts(const PopupRestedBonusSceneRoot& root, const LocalizationService& localization,
                      const RestedBonusStateService& stamina, std::string_view descriptionKey) {
  LocalizeTexts(root.Owner(), localization);
  // The suffix is added to both keys, so each text needs a second entry whose key ends in
  // "_Energy". The two texts are set after `LocalizeTexts`, so that these versions are the ones
  // that stay.
  const std::string variant = stamina.IsEnergyTest() ? "_Energy" : "";
  root.title->SetText(localization.GetText(std::string(LocaKeys::PopupRestedBonus_Title) + variant));
  root.description->SetText(localization.GetText(std::string(descriptionKey) + variant,
                                                 {{"amount", stamina.Config().restedBonus}}));
}

// The empty meter.

void PopupRestedBonusEmptySceneRoot::Fields(FieldVisitor& f) {
  PopupRestedBonusSceneRoot::Fields(f);
  f.Each(NAMED(waitTimer, buyButton, adButton));
}

void PopupRestedBonusEmptySceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, hud, navigator, localizationService, restedBonusStateService, rewardBundleService);
}

Task<PopupResult> PopupRestedBonusEmptySceneController::OfferRefill() {
  return Ask([this] { Fill(); });
}

void PopupRestedBonusEmptySceneController::Fill() {
  SetSceneRootActive(true);
  const PopupRestedBonusEmptySceneRoot& root = *sceneRoot;
  // Only `Init` is called on this controller, and it is not kept. The panel therefore shows the
  // state at opening, without the running timer and the taps that `AddListeners` would bring.
  container->Create<RestedPanelController>()->Init(*root.rbsView);
  // Comes after `Init`, so that it stands whatever the bar's own label said. With a maximum of 5
  // it reads "0/5".
  root.rbsView->staminaView->label->SetText("0/" + std::to_string(restedBonusStateService->MaxStamina()));
  root.rbsView->HideShopButtons();

  ShowTexts(root, *localizationService, *restedBonusStateService,
            LocaKeys::PopupRestedBonusEmpty_Description);
  // Taken once, when the popup is filled. If the wait ends while the popup is open,
  // `OnBuyButtonClicked` notices it.
  root.waitTimer->SetText(
      localizationService->ToLocalizedText(restedBonusStateService->StillEmptyTime(), false));
  root.buyButton->SetText(ToRichTextIconFirst(RefillCost()));
  adOffer.Show(*container, *root.adButton, RewardedAdConstant::staminaAdId);
}

// The button's text and the purchase both take the price from here, so a change reaches what is
// shown and what is charged.
CurrencyResource PopupRestedBonusEmptySceneController::RefillCost() const {
  return {CurrencyType::Coins, restedBonusStateService->Config().refillCost};
}

void PopupRestedBonusEmptySceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->buyButton->clicked.Add(listeners, [this] { showing.Run(OnBuyButtonClicked()); });
  // No purchase happens on this path. The stamina has to be granted before this callback, since
  // the animation reads the new amount from the service.
  adOffer.AddListeners(listeners, [this] { showing.Run(ShowRefillAndClose()); });
}

Task<> PopupRestedBonusEmptySceneController::OnBuyButtonClicked() {
  // Taps are cut off first, so that a second one cannot start another purchase while this one, the
  // shop or the animation is under way. Each path below either closes the popup or adds the
  // listeners again.
  RemoveListeners();
  if (restedBonusStateService->IsRested()) co_return Answer(PopupResult::Confirmed);  // The wait is over.

  // The reward is a whole meter, which fits one that stands at zero: with a maximum of 5 the
  // player gets 5.
  const Reward refill = rewardBundleService->CreateReward(
      {RewardType::Currency, NameOf(CurrencyType::Stamina), restedBonusStateService->MaxStamina()});
  if (container->Create<TryPurchaseRewardCommand>()->Init(RefillCost(), refill).Execute()) {
    restedBonusStateService->RefreshTimer();
    co_return co_await ShowRefillAndClose();
  }
  co_await navigator->OpenShop(ShopSource::RestedBonus);
  AddListeners();
}

Task<> PopupRestedBonusEmptySceneController::ShowRefillAndClose() {
  // After a purchase the listeners are gone already. The advertisement's path comes here directly
  // and needs this call.
  RemoveListeners();
  hud->UpdateAll();
  co_await sceneRoot->rbsView->PlayRefillAnimation(restedBonusStateService->MaxStamina(),
                                                   restedBonusStateService->GetAmount());
  Answer(PopupResult::Confirmed);
}

// A meter that is not empty.

void PopupRestedBonusFullSceneRoot::Fields(FieldVisitor& f) {
  PopupRestedBonusSceneRoot::Fields(f);
  f.Each(NAMED(okButton));
}

void PopupRestedBonusFullSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, localizationService, restedBonusStateService);
}

Task<PopupResult> PopupRestedBonusFullSceneController::Explain() {
  return Ask([this] { Fill(); });
}

void PopupRestedBonusFullSceneController::Fill() {
  SetSceneRootActive(true);
  // Unlike in the empty popup, the label and the shop buttons stay as the panel has them.
  container->Create<RestedPanelController>()->Init(*sceneRoot->rbsView);
  ShowTexts(*sceneRoot, *localizationService, *restedBonusStateService,
            LocaKeys::PopupRestedBonusFull_Description);
}

void PopupRestedBonusFullSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->okButton->clicked.Add(listeners, [this] { Answer(PopupResult::Confirmed); });
}

}  // namespace Vexo::Pimlo
