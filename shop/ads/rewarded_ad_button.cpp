#include "shop/ads/rewarded_ad_button.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/async/run.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "shop/ads/show_ad_commands.h"
#include "ui/widgets/timer_controller.h"

namespace Vexo::Pimlo {

void RewardedAdButtonController::Init(RewardedAdButton& view, std::string_view adId, Countdown newCountdown) {
  button = &view;
  adConfig = &adService->GetConfig(adId);
  countdown = newCountdown;
  button->SetText(localizationService->GetText(LocaKeys::Button_RewardedAd));
  button->ShowParts(true);
  button->timer->SetActive(false);
  AddListeners();
  UpdateLook();
  if (countdown != Countdown::None && rewardedAdsStateService->GetState(adId)) StartTimer();
}

void RewardedAdButtonController::Dispose() {
  lifetime.End();
  listeners.End();
  timer = nullptr;
  adCompleted.Clear();
  countdownChanged.Clear();
}

void RewardedAdButtonController::AddListeners() {
  listeners.End();
  button->clicked.Add(listeners, [this] { lifetime.Run(OnButtonClicked()); });
  adService->adStateChanged.Add(listeners, [this](const std::string& placementId) {
    if (placementId == adConfig->placementId) UpdateLook();
  });
}

void RewardedAdButtonController::StartTimer() {
  timer = container->Create<TimerController>();
  timer->Init(rewardedAdsStateService->GetState(adConfig->id)->rechargeTime, button->timerLabel,
              "<sprite name=\"hour_glass\">");
  timer->timerActivated.Add(lifetime, [this] { OnCountdownChanged(true); });
  timer->timeOutReached.Add(lifetime, [this] { OnCountdownChanged(false); });
}

void RewardedAdButtonController::OnCountdownChanged(bool isRunning) {
  if (!button) return;
  button->timer->SetActive(isRunning);
  if (countdown == Countdown::InsteadOfButton) button->ShowParts(!isRunning);
  UpdateLook();
  countdownChanged.Raise(isRunning);
}

void RewardedAdButtonController::UpdateLook() {
  if (!button) return;
  const bool isRecharging = rewardedAdsStateService->IsRecharging(adConfig->id);
  button->UpdateState(isRecharging ? AdState::Fail : adService->GetState(adConfig->placementId));
}

Task<> RewardedAdButtonController::OnButtonClicked() {
  listeners.End();
  const bool success = co_await container->Create<TryShowRewardedAdCommand>()->Init(*adConfig).Execute();
  if (!button) co_return;
  AddListeners();
  if (timer) timer->SetDueDate(rewardedAdsStateService->GetState(adConfig->id)->rechargeTime);
  UpdateLook();
  adCompleted.Raise(success);  // This comes last, since a listener may destroy the controller.
}

void RewardedAdButton::Fields(FieldVisitor& f) {
  ClickButton::Fields(f);
  f.Each(NAMED(stateIcon, loadingIcon, playIcon, nonAvailableIcon, timer, timerLabel));
}

void RewardedAdButton::UpdateState(AdState newState) {
  state = newState;
  const bool isLoading = state == AdState::Loading;
  const bool canPlay = state == AdState::Loaded || state == AdState::Playing;
  LockView(!isLoading && !canPlay);
  stateIcon->Owner().SetLocalAngles({});
  stateIcon->SetSprite(isLoading ? loadingIcon : canPlay ? playIcon : nonAvailableIcon);
}

void RewardedAdButton::ShowParts(bool isShown) {
  GetImage()->SetEnabled(isShown);
  stateIcon->SetEnabled(isShown);
  Text()->SetEnabled(isShown);
}

void RewardedAdButton::Update() {
  ClickButton::Update();
  if (state != AdState::Loading) return;
  constexpr float degreesPerSecond = 100;
  Object& icon = stateIcon->Owner();
  icon.SetLocalAngles({0, 0, icon.LocalAngles().z - degreesPerSecond * Run::Current().Delta()});
}

}  // namespace Vexo::Pimlo
