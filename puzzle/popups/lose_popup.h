#pragma once

#include <memory>
#include <optional>

#include "app/config/config_service.h"
#include "puzzle/popups/ad_offer.h"
#include "puzzle/screen/goals_panel.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupLoseDedoduvaSceneController is the popup that opens when an attempt has failed.

class AppInfo;
class DynamicTemplateContainer;
class HudSceneController;
class IGameStateService;
class ILevelHost;
class INavigator;
class LevelTypeView;
class LocalizationService;
class ResourcesStateService;
class RewardDisplay;
class TrackingService;
class UnlockingService;
struct DedoduvaSession;

// What a player who has run out of turns is offered. It depends on what was taken before in the attempt.
struct ExtraTurnsOffers {
  ExtraTurnsConfig forCoins;
  std::optional<int> forAdvertisement;  // It is empty when the attempt's advertisements are used up.

  static ExtraTurnsOffers Of(const GameConfig& config, const DedoduvaSession& session);
};

class PopupLoseDedoduvaSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;
  void ShowBonuses(const std::vector<BlasterType>& bonuses) const;

  // One of the two is shown.
  Handle<Object> outOfTurnsPanel, failedPanel;

  Handle<LevelTypeView> levelTypeView;
  Handle<GoalsPanelView> goalsPanelView;

  Handle<Text> buyTurnsDescriptionText;
  Handle<RewardDisplay> buyTurnsDisplay;
  Handle<ClickButton> buyTurnsButton;

  Handle<Object> watchAdPanel;
  Handle<Text> adDescriptionText;
  Handle<RewardDisplay> watchAdTurnsDisplay;
  Handle<RewardedAdButton> watchAdButton;

  Handle<ClickButton> failedConfirmButton, exportButton;

 private:
  Handle<Object> plusSign;
  Handle<DynamicTemplateContainer> bonusContainer;
  Asset<GoalTypeLib> goalTypeLib;
};

// Tells that an attempt has failed. When it was for lack of turns, it sells more of them, for coins or for an
// advertisement.
class PopupLoseDedoduvaSceneController final : public PopupSceneController<PopupLoseDedoduvaSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends when the popup has closed: with the turns that the player has paid for, or with none to give up. The
  // session must have its outcome.
  Task<std::optional<ExtraTurnsConfig>> AskToPlayOn(std::shared_ptr<DedoduvaSession> lostSession,
                                                    const std::vector<GoalController>& goals,
                                                    ILevelHost& host);

  Pimlo::HudGroupType HudGroupType() const override {
    return isOutOfTurns ? HudGroupType::CoinsPopup : HudGroupType::Hidden;
  }

 private:
  void FillOutOfTurns(const std::vector<GoalController>& goals);
  void FillCoinOffer();
  void FillAdOffer();

  void AddListeners() override;
  bool IsBuyButtonLocked() const;
  Task<> BuyTurns();
  void OnAdWatched();
  void PlayOn(ExtraTurnsConfig turns);

  Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  HudSceneController* hud = nullptr;
  IConfigService* configService = nullptr;
  IGameStateService* gameStateService = nullptr;
  INavigator* navigator = nullptr;
  LocalizationService* localizationService = nullptr;
  ResourcesStateService* resourcesStateService = nullptr;
  TrackingService* trackingService = nullptr;
  UnlockingService* unlockingService = nullptr;

  std::shared_ptr<DedoduvaSession> session;
  ILevelHost* puzzle = nullptr;
  bool isOutOfTurns = false;
  ExtraTurnsOffers offers;
  AdOffer adOffer;
  std::optional<ExtraTurnsConfig> paidTurns;
};

}  // namespace Vexo::Pimlo
