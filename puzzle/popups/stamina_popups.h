#pragma once

#include "app/config/currency.h"
#include "platform/canvas/text.h"
#include "puzzle/popups/ad_offer.h"
#include "ui/popups/popup_scene_controller.h"

// The two popups that a tap on a stamina bar opens: one for an empty meter, and one for any other.
namespace Vexo::Pimlo {

class HudSceneController;
class INavigator;
class LocalizationService;
class RestedBonusStateService;
class RestedPanelView;
class RewardBundleService;

class PopupRestedBonusSceneRoot : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> title, description;
  Handle<RestedPanelView> rbsView;
};

class PopupRestedBonusEmptySceneRoot final : public PopupRestedBonusSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> waitTimer;
  Handle<ClickButton> buyButton;
  Handle<RewardedAdButton> adButton;
};

// Tells how long the meter stays empty, and fills it for coins or for an advertisement.
class PopupRestedBonusEmptySceneController final
    : public PopupSceneController<PopupRestedBonusEmptySceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends when the popup has closed, with `Confirmed` when there is stamina again.
  Task<PopupResult> OfferRefill();

  Pimlo::HudGroupType HudGroupType() const override { return HudGroupType::CoinsPopup; }

 private:
  void Fill();
  CurrencyResource RefillCost() const;

  void AddListeners() override;
  Task<> OnBuyButtonClicked();
  Task<> ShowRefillAndClose();

  Container* container = nullptr;
  HudSceneController* hud = nullptr;
  INavigator* navigator = nullptr;
  LocalizationService* localizationService = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;

  AdOffer adOffer;
};

class PopupRestedBonusFullSceneRoot final : public PopupRestedBonusSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ClickButton> okButton;
};

// Tells what stamina is good for.
class PopupRestedBonusFullSceneController final : public PopupSceneController<PopupRestedBonusFullSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends when the popup has closed.
  Task<PopupResult> Explain();

 private:
  void Fill();
  void AddListeners() override;

  Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
};

}  // namespace Vexo::Pimlo
