#include "shop/ads/show_ad_commands.h"

#include "app/life/back_button_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "app/tracking/tracking_command.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "platform/async/run.h"
#include "platform/base/text.h"
#include "shop/ads/rewarded_ads_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_toast_scene_controller.h"

namespace Vexo::Pimlo {

ENUMERATION(RewardedAdStep, Plain, Triggered, Skipped, Displayed, TimedOut, Rewarded, Failed);

// Sends one event for each step, such as "rewarded_ad_triggered".
class TrackRewardedAdCommand final : public TrackingCommand {
 public:
  void Init(RewardedAdStep step, const RewardedAdConfig& config) {
    SetEventId("rewarded_ad_" + ToLower(NameOf(step)));
    AddTrackingParameter("ad_id", config.id);
    AddTrackingParameter("reward_id", config.rewardId);
  }
};

// Sends "rewarded_ad_funnel", after the step's own event.
class TrackRewardedAdFunnelCommand final : public TrackingCommand {
 public:
  void Init(RewardedAdStep step, const RewardedAdConfig& config) {
    trackingService->Send<TrackRewardedAdCommand>(step, config);
    SetEventId("rewarded_ad_funnel");
    AddTrackingParameter("step", static_cast<int>(step));
    AddTrackingParameter("step_name", step);
    AddTrackingParameter("ad_id", config.id);
    AddTrackingParameter("reward_id", config.rewardId);
  }
};

// Pays for a watched advertisement and spends its charge, in one transaction.
class CreateAndClaimAdRewardsCommandAsync {
 public:
  void Inject(Injector& i) {
    i(gameStateService, rewardBundleService, rewardedAdsStateService, sceneControllerService);
  }

  Task<> Execute(const RewardedAdConfig* config) {
    const std::vector<Reward> rewards = CreateRewards(*config);
    gameStateService->ExecuteTransaction([&] {
      ClaimAll(rewards);
      rewardedAdsStateService->TryReduceChargeAndSetTimer(config->id);
    });
    if (config->showRewardAnimation)
      co_await RevealRewards(sceneControllerService, rewards, RevealStyle::Background::Darkened);
  }

 private:
  std::vector<Reward> CreateRewards(const RewardedAdConfig& config) const {
    if (config.type == RewardedAdType::Sequential)
      return rewardedAdsStateService->GetSequentialAdReward(config.id);
    if (config.rewardId.empty()) return {};
    return rewardBundleService->CreateRewards(config.rewardId);
  }

  IGameStateService* gameStateService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  RewardedAdsStateService* rewardedAdsStateService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
};

// Lets the back key do nothing for as long as the guard lives. The key gets past the blocking overlay, and
// would close the popup whose offer the player is just earning.
static OnLeave HoldBackKey(IBackButtonService* backButtonService) {
  static struct : IBackButtonHandler {
    bool OnBackButtonPressed() override { return true; }
  } handler;
  backButtonService->Register(handler, BackButtonLayer::advertisement);
  return OnLeave([backButtonService] { backButtonService->Deregister(handler); });
}

// Plays an advertisement that is ready, if it has a charge.
class ShowRewardedAdCommand final : public ResultCommandAsync<bool> {
 public:
  void Inject(Injector& i) override {
    i(container, adService, backButtonService, sceneControllerService, rewardedAdsStateService,
      trackingService);
  }
  ShowRewardedAdCommand& Init(const RewardedAdConfig& adConfig) {
    config = &adConfig;
    return *this;
  }

 private:
  static constexpr float toastDelay = 0.3f;
  // After so many seconds a tap on the overlay gives up on an advertisement that hangs.
  static constexpr double timeOutSeconds = 2;

  Task<bool> ExecuteInternal() override;
  Task<> PlayAd();
  void OnOverlayTapped();
  Task<> Grant();
  Task<> Refuse();
  void Track(RewardedAdStep step) { trackingService->Send<TrackRewardedAdFunnelCommand>(step, *config); }

  Container* container = nullptr;
  AdService* adService = nullptr;
  IBackButtonService* backButtonService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  RewardedAdsStateService* rewardedAdsStateService = nullptr;
  TrackingService* trackingService = nullptr;

  const RewardedAdConfig* config = nullptr;
  double startTime = 0;
  AdState result = AdState::Fail;
};

Task<bool> ShowRewardedAdCommand::ExecuteInternal() {
  if (rewardedAdsStateService->IsRecharging(config->id)) co_return false;
  rewardedAdsStateService->RefillIfSpent(config->id);
  Track(RewardedAdStep::Triggered);
  const Task<> show = RunBehindBlockingOverlay(
      container, [this] { return PlayAd(); }, [this] { OnOverlayTapped(); });
  co_await show;
  const bool isEarned = result == AdState::Success || result == AdState::TimedOut;
  const Task<> outcome = isEarned ? Grant() : Refuse();
  co_await outcome;
  co_return isEarned;
}

Task<> ShowRewardedAdCommand::PlayAd() {
  const OnLeave held = HoldBackKey(backButtonService);
  startTime = Run::Current().Time();
  result = co_await adService->PlayRewardedVideoAd(config->placementId);
}

void ShowRewardedAdCommand::OnOverlayTapped() {
  if (Run::Current().Time() - startTime >= timeOutSeconds) adService->TriggerTimeOut(config->placementId);
}

Task<> ShowRewardedAdCommand::Grant() {
  Track(result == AdState::Success ? RewardedAdStep::Displayed : RewardedAdStep::TimedOut);
  const auto claim = container->Create<CreateAndClaimAdRewardsCommandAsync>();
  co_await claim->Execute(config);
  Track(RewardedAdStep::Rewarded);
}

Task<> ShowRewardedAdCommand::Refuse() {
  if (config->reduceChargeOnAnyResult) rewardedAdsStateService->TryReduceChargeAndSetTimer(config->id);
  const bool isSkipped = result == AdState::Skipped;
  Track(isSkipped ? RewardedAdStep::Skipped : RewardedAdStep::Failed);
  co_await Seconds(toastDelay);
  co_await ShowToast(sceneControllerService,
                     isSkipped ? LocaKeys::Toast_Ad_Skipped : LocaKeys::Toast_Ad_Error);
}

Task<bool> TryShowRewardedAdCommand::ExecuteInternal() {
  const AdState state = adService->GetState(adConfig->placementId);
  if (state == AdState::Loaded)
    co_return co_await container->Create<ShowRewardedAdCommand>()->Init(*adConfig).Execute();
  if (state == AdState::Loading) co_await ShowToast(sceneControllerService, LocaKeys::Toast_Ad_Loading);
  if (state == AdState::Fail) co_await ShowToast(sceneControllerService, LocaKeys::Toast_Ad_NotAvailable);
  co_return false;
}

}  // namespace Vexo::Pimlo
