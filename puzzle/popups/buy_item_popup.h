#pragma once

#include <optional>

#include "platform/canvas/forward.h"
#include "state/player/reward.h"
#include "ui/helpers/libraries.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupBuyItemSceneController is the popup that opens when the player taps a booster or a power-up of which
// none is left.

class HudSceneController;
class IConfigService;
class ILevelHost;
class INavigator;
class LocalizationService;
class ResourcesStateService;
class RewardBundleService;
class RewardDisplay;
class TrackingService;
class UnlockingService;
struct BundleConfig;

class PopupBuyItemSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;
  void ShowReward(const Reward& reward) const;

  Handle<ClickButton> buyButton;
  Handle<Text> titleText, descriptionText;

 private:
  Handle<RewardDisplay> rewardDisplay;
  // A reward's own icon would blur at the size that it has here.
  Asset<BoosterTypeLibrary> boosterTypeLibrary;
  Asset<PowerUpTypeLibrary> powerUpTypeLibrary;
};

// Sells a bundle of one booster or power-up for coins. A player with too few coins is led to the shop.
class PopupBuyItemSceneController final : public PopupSceneController<PopupBuyItemSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // These end when the popup has closed, with `Confirmed` after a purchase. `puzzle` is null on the map.
  Task<PopupResult> Offer(Dedoduva::BoosterType type, const ILevelHost* puzzle);
  Task<PopupResult> Offer(Dedoduva::PowerUpType type, const ILevelHost* puzzle);

  Pimlo::HudGroupType HudGroupType() const override { return HudGroupType::CoinsPopup; }

 private:
  Task<PopupResult> Offer(RewardType type, const std::string& subType, const BundleConfig* bundle,
                          const ILevelHost* puzzle);
  void Fill();
  bool IsBuyButtonLocked() const;

  void AddListeners() override;
  void OnClosePopup() override { Close(PopupResult::Cancelled); }
  Task<> Buy();
  void Close(PopupResult answer);

  Container* container = nullptr;
  HudSceneController* hud = nullptr;
  IConfigService* configService = nullptr;
  INavigator* navigator = nullptr;
  LocalizationService* localizationService = nullptr;
  ResourcesStateService* resourcesStateService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  TrackingService* trackingService = nullptr;
  UnlockingService* unlockingService = nullptr;

  std::optional<Reward> reward;
  CurrencyResource cost;
  std::optional<int> turnsLeft;  // of the level below the popup
};

}  // namespace Vexo::Pimlo
