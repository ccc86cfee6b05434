#pragma once

#include "app/core/command.h"
#include "shop/ads/rewarded_ad_button.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupShopLeaveAdSceneController offers an advertisement to a player who leaves the shop without having
// tried anything.

class AdRewardView;

class PopupShopLeaveAdSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> header, description;
  Handle<AdRewardView> reward;
  Handle<RewardedAdButton> adButton;
};

// The popup closes after one attempt. Saying no spends a charge as well, so that the player is not asked at
// every visit.
class PopupShopLeaveAdSceneController final : public PopupSceneController<PopupShopLeaveAdSceneRoot> {
 public:
  void Inject(Injector& i) override;
  // Ends when the popup has closed.
  Task<> ShowAdAndAwait();

 private:
  void Init();
  void AddListeners() override;
  void OnClosePopup() override;

  Container* container = nullptr;
  LocalizationService* localizationService = nullptr;
  AdService* adService = nullptr;
  RewardedAdsStateService* rewardedAdsStateService = nullptr;
};

// Shows that popup, if the feature is unlocked and the advertisement has charges and is not recharging. It
// ends when the popup has closed.
class TryShowLeaveShopAdCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(container); }

 private:
  Task<> ExecuteInternal() override;

  Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
