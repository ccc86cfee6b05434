#pragma once

#include <memory>

#include "shop/ads/ad_service.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class LocalizationService;
class RewardedAdButton;
class RewardedAdsStateService;
class TimerController;

// RewardedAdButtonController makes a button offer one advertisement. It shows whether that can be watched,
// counts down its pause, and plays it on a tap. The controller stops when it is disposed or destroyed; an
// advertisement that is playing then is still paid for.
//
//   adButton = container->Create<RewardedAdButtonController>();
//   adButton->Init(*sceneRoot->adButton, RewardedAdConstant::loseAdId);
//   adButton->adCompleted.Add([this](bool success) { … });
class RewardedAdButtonController {
 public:
  // Where the time until the charges return is shown.
  enum class Countdown { BesideButton, InsteadOfButton, None };

  void Inject(Injector& i) { i(container, adService, rewardedAdsStateService, localizationService); }
  void Init(RewardedAdButton& view, std::string_view adId, Countdown newCountdown = Countdown::BesideButton);
  void Dispose();

  // It comes after every attempt. On success the rewards are claimed by then, and their reveal is over.
  Event<bool> adCompleted;
  // Is raised with true when the countdown begins, and with false when it ends.
  Event<bool> countdownChanged;

 private:
  void AddListeners();
  void StartTimer();
  void OnCountdownChanged(bool isRunning);
  void UpdateLook();
  Task<> OnButtonClicked();

  Container* container = nullptr;
  AdService* adService = nullptr;
  RewardedAdsStateService* rewardedAdsStateService = nullptr;
  LocalizationService* localizationService = nullptr;

  Handle<RewardedAdButton> button;
  const RewardedAdConfig* adConfig = nullptr;
  Countdown countdown = Countdown::None;
  std::shared_ptr<TimerController> timer;  // It is null without a countdown or without charges.
  Lifetime listeners;                      // It ends for the time of an attempt.
  Lifetime lifetime;
};

// The view of such a button. Its template is widgets/ad_button.
class RewardedAdButton final : public ClickButton {
 public:
  void Fields(FieldVisitor& f) override;

  void UpdateState(AdState newState);
  // The parts are the button's background, icon and label.
  void ShowParts(bool isShown);

  Handle<Object> timer;  // It holds the label.
  Handle<Vexo::Text> timerLabel;

 private:
  void Update() override;

  Handle<Image> stateIcon;
  Asset<Sprite> loadingIcon, playIcon, nonAvailableIcon;
  AdState state = AdState::Fail;
};

}  // namespace Vexo::Pimlo
