/*
 * Fills a popup with one bundle and its price, and turns taps into a purchase or a visit to the
 * shop. The public `Offer` calls look up the bundle and pass it to the private one, which hands
 * `Ask` a step that stores the reward, the price and the turns left and then calls `Fill`.
 * `AddListeners` connects the button to `Buy`. Both a purchase and a cancelled popup end in
 * `Close`, which reports the outcome before it answers.
 */
#include "puzzle/popups/buy_item_popup.h"

#include "app/config/config_service.h"
#include "app/sound/sound_keys.h"
#include "app/text/localization_service.h"
#include "hud/bar/hud_scene_controller.h"
#include "hud/rewards/reward_display.h"
#include "puzzle/screen/level_host.h"
#include "state/commands/try_purchase_reward_command.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/maps/unlocking_service.h"
#include "state/player/resources_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/seams/navigator.h"
#include "ui/helpers/rich_text.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterType;
using Dedoduva::PowerUpType;

class TrackingBuyItemPopupClosedCommand final : public PimloSharedTrackingCommand {
 public:
  // Leaves out the level's parameters without a session, and `turns_left` without a value, instead
  // of sending a zero for them.
  void Init(const Reward& reward, int cost, bool completedTransaction, const DedoduvaSession* session,
            std::optional<int> turnsLeft) {
    SetEventId(reward.type == RewardType::Booster ? "boosters_quit" : "powerups_quit");
    AddTrackingParameter("global_level_number", mapStateService->LatestGlobalLevelNumber());
    if (session) AddLevelInfoParameters(*session);
    if (turnsLeft) AddTrackingParameter("turns_left", *turnsLeft);
    AddTrackingParameter("price", cost);
    AddTrackingParameter("item_sub_type", reward.subType);
    AddTrackingParameter("amount", reward.amount);
    AddTrackingParameter("success", completedTransaction);
  }
};

void PopupBuyItemSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(buyButton, titleText, descriptionText, rewardDisplay, boosterTypeLibrary, powerUpTypeLibrary));
}

void PopupBuyItemSceneRoot::ShowReward(const Reward& reward) const {
  // The kind has to be one of the two: `value()` throws for a reward that is neither a booster nor
  // a power-up.
  const std::optional<BoosterType> booster = reward.kind.As<BoosterType>();
  rewardDisplay->SetReward(booster ? boosterTypeLibrary->GetValue(*booster)
                                   : powerUpTypeLibrary->GetValue(reward.kind.As<PowerUpType>().value()),
                           reward.formattedAmount);
}

void PopupBuyItemSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(container, hud, configService, navigator, localizationService, resourcesStateService, rewardBundleService,
    trackingService, unlockingService);
}

Task<PopupResult> PopupBuyItemSceneController::Offer(BoosterType type, const ILevelHost* puzzle) {
  const GlobalConstants& constants = configService->GetConfig().globalConstants;
  return Offer(RewardType::Booster, NameOf(type), constants.boosters.Find(type), puzzle);
}

Task<PopupResult> PopupBuyItemSceneController::Offer(PowerUpType type, const ILevelHost* puzzle) {
  const GlobalConstants& constants = configService->GetConfig().globalConstants;
  return Offer(RewardType::PowerUp, NameOf(type), constants.powerUps.Find(type), puzzle);
}

Task<PopupResult> PopupBuyItemSceneController::Offer(RewardType type, const std::string& subType,
                                                     const BundleConfig* bundle, const ILevelHost* puzzle) {
  // A missing bundle throws before `Ask` is called. This function isn't a coroutine, so the
  // exception leaves the call itself, and not the awaited task.
  if (!bundle) throw NotFound("The configuration has no bundle of the " + NameOf(type) + " " + subType);
  // The values are captured by copy, the turns included, so the popup reports the turns as they
  // stood when the offer was made.
  return Ask([this, goods = RewardConfig{type, subType, bundle->amount}, coins = bundle->coins,
              turns = puzzle ? std::optional(puzzle->TurnsLeft()) : std::nullopt] {
    reward = rewardBundleService->CreateReward(goods);
    cost = {CurrencyType::Coins, coins};
    turnsLeft = turns;
    Fill();
  });
}

void PopupBuyItemSceneController::Fill() {
  SetSceneRootActive(true);
  const PopupBuyItemSceneRoot& root = *sceneRoot;
  root.titleText->SetText(localizationService->GetText(reward->ToTextKey()));
  // The description's key is the title's key with a suffix, so an item sold here needs both texts.
  root.descriptionText->SetText(localizationService->GetText(reward->ToTextKey() + "_Description"));
  root.ShowReward(*reward);
  root.buyButton->SetText(ToRichText(cost));
  root.buyButton->LockView(IsBuyButtonLocked());
}

bool PopupBuyItemSceneController::IsBuyButtonLocked() const {
  // With 40 coins and a price of 100, the button is locked while the shop is, and leads to the
  // shop once that is unlocked.
  return !resourcesStateService->HasEnough(cost) && !unlockingService->IsFeatureUnlocked(FeatureConst::Shop);
}

void PopupBuyItemSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  if (!IsBuyButtonLocked()) sceneRoot->buyButton->clicked.Add(listeners, [this] { showing.Run(Buy()); });
}

Task<> PopupBuyItemSceneController::Buy() {
  // Without listeners a second tap can't start a second purchase while this one runs.
  RemoveListeners();
  if (container->Create<TryPurchaseRewardCommand>()->Init(cost, *reward).Execute()) {
    soundService->Play(UiSoundKeys::BuyPowerupConfirmation);
    hud->UpdateAll();
    co_return Close(PopupResult::Confirmed);
  }
  co_await navigator->OpenShop(reward->type == RewardType::Booster ? ShopSource::Booster
                                                                   : ShopSource::Powerup);
  // The purchase isn't tried again after the shop: the player has to tap once more. The lock is
  // worked out anew here, with the coins held now.
  AddListeners();
}

void PopupBuyItemSceneController::Close(PopupResult answer) {
  trackingService->Send<TrackingBuyItemPopupClosedCommand>(
      *reward, cost.amount, answer == PopupResult::Confirmed, GetCurrentDedoduvaSession(*container).get(),
      turnsLeft);
  Answer(answer);
}

}  // namespace Vexo::Pimlo
