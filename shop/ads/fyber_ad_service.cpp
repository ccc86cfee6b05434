#include "shop/ads/fyber_ad_service.h"

#include "platform/content/content.h"

namespace Vexo::Pimlo {

static constexpr std::string_view settingsResourceName = "AdNetwork";
static constexpr std::string_view interstitialPlacementName = "Interstitial";
static constexpr int mostRepeatedRequests = 10;

void FyberAdService::Settings::Fields(FieldVisitor& f) {
  f("AppId", appId);
  f("RewardedPlacement", rewardedPlacement);
  f("InterstitialPlacement", interstitialPlacement);
}

void FyberAdService::Init() {
  if (const auto text = content->BuiltInText(settingsResourceName))
    FillFromJson(settings, *text, settingsResourceName);
  AdService::Init();
  lifeCycleService->Register(lifetime, *this);
  network->Start(settings.appId);
  RequestAd();
  LogInfo("Rewarded ad service initialized: Fyber");
}

void FyberAdService::Dispose() {
  lifetime.End();
  network->SetRewardedListener(nullptr);
}

AdState FyberAdService::GetState(const std::string& placementId) {
  return IsAdLoaded(placementId) ? AdState::Loaded : AdState::Fail;
}

bool FyberAdService::IsAdLoaded(const std::string& placementId) {
  if (placementId == interstitialPlacementName)
    return network->IsInterstitialReady(settings.interstitialPlacement);
  if (network->IsRewardedReady(settings.rewardedPlacement)) return true;
  lastRequestedPlacement = placementId;
  RequestAd();
  return false;
}

void FyberAdService::RequestAd() {
  network->SetRewardedListener([this](AdNotice notice) { OnNotice(notice); });
  network->RequestRewarded(settings.rewardedPlacement);
}

void FyberAdService::Show(const std::string& placementId) {
  if (!IsAdLoaded(placementId)) return SetState(placementId, AdState::Fail);
  lastShownPlacement = placementId;
  if (placementId == interstitialPlacementName)
    network->ShowInterstitial(settings.interstitialPlacement);
  else
    network->ShowRewarded(settings.rewardedPlacement);
}

// Any button may request the next advertisement while one is playing, for example when its countdown ends.
// The answer says nothing about the show, and must not end it.
void FyberAdService::SetAvailability(const std::string& placementId, AdState state) {
  if (!IsPlaying(placementId)) SetState(placementId, state);
}

void FyberAdService::OnNotice(AdNotice notice) {
  switch (notice) {
    case AdNotice::Available:
      unsuccessfulRequests = 0;
      return SetAvailability(std::exchange(lastRequestedPlacement, {}), AdState::Loaded);
    case AdNotice::Unavailable:
      SetAvailability(lastRequestedPlacement, AdState::Loading);
      if (unsuccessfulRequests >= mostRepeatedRequests) return;
      unsuccessfulRequests++;
      return RequestAd();
    case AdNotice::Completed:
    case AdNotice::CompletedWithoutReward:  // In doubt the player is paid.
      return SetState(lastShownPlacement, AdState::Success);
    case AdNotice::Skipped:  // The placement is forgotten, since `Hidden` would still pay for it.
      return SetState(std::exchange(lastShownPlacement, {}), AdState::Skipped);
    case AdNotice::Hidden:
      SetState(std::exchange(lastShownPlacement, {}), AdState::Success);
      return RequestAd();
    case AdNotice::ShowFailed:
      return SetState(lastShownPlacement, AdState::Fail);
    case AdNotice::Shown:
      return;
  }
}

}  // namespace Vexo::Pimlo
