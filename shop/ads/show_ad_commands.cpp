#include "shop/ads/show_ad_commands.h"

#include "app/life/game_context_service.h"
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

using namespace Platform;

ENUMERATION(RewardedAdStep, Plain, Triggered, Skipped, Displayed, TimedOut, Rewarded, Failed);

// "rewarded_ad_triggered" and so on.
class TrackRewardedAdCommand final : public TrackingCommand {
 public:
  void Init(RewardedAdStep step, const RewardedAdConfig& config) {
    SetEventId("rewarded_ad_" + ToLower(NameOf(step)));
    Add("ad_id", config.id);
    Add("reward_id", config.rewardId);
  }
};

// The step's own event is sent before this one.
class TrackRewardedAdFunnelCommand final : public TrackingCommand {
 public:
  void Init(RewardedAdStep step, const RewardedAdConfig& config) {
    trackingService->Send<TrackRewardedAdCommand>(step, config);
    SetEventId("rewarded_ad_funnel");
    Add("step", static_cast<int>(step));
    Add("step_name", step);
    Add("ad_id", config.id);
    Add("reward_id", config.rewardId);
  }
};

static Task<> ShowToast(SceneControllerService* sceneControllerService, std::string_view textKey) {
  auto* toast = co_await sceneControllerService->LoadAsync<PopupToastSceneController>();
  if (toast) co_await toast->ShowAndAwait(std::string(textKey));
}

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
    if (rewards.empty() || !config->showRewardAnimation) co_return;
    auto* reveal = co_await sceneControllerService->LoadAsync<RewardAnimationSceneController>();
    const RevealStyle style{.background = RevealStyle::Background::Darkened};
    if (reveal) co_await reveal->ShowAndAwait(rewards, style);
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

// Plays an advertisement that is ready, if it has a charge.
class ShowRewardedAdCommand final : public ResultCommandAsync<bool> {
 public:
  void Inject(Injector& i) override {
    i(container, adService, sceneControllerService, gameContextService, rewardedAdsStateService,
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
  Task<AdState> PlayAd();
  Task<> Grant(AdState result);
  Task<> Refuse(AdState result);
  void Track(RewardedAdStep step) { trackingService->Send<TrackRewardedAdFunnelCommand>(step, *config); }

  Container* container = nullptr;
  AdService* adService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  GameContextService* gameContextService = nullptr;
  RewardedAdsStateService* rewardedAdsStateService = nullptr;
  TrackingService* trackingService = nullptr;
  const RewardedAdConfig* config = nullptr;
};

Task<bool> ShowRewardedAdCommand::ExecuteInternal() {
  if (rewardedAdsStateService->IsRecharging(config->id)) co_return false;
  rewardedAdsStateService->RefillIfSpent(config->id);
  Track(RewardedAdStep::Triggered);
  const AdState result = co_await PlayAd();
  const bool isEarned = result == AdState::Success || result == AdState::TimedOut;
  const Task<> outcome = isEarned ? Grant(result) : Refuse(result);
  co_await outcome;
  co_return isEarned;
}

Task<AdState> ShowRewardedAdCommand::PlayAd() {
  const OnLeave switchBack([this, before = gameContextService->Current()] {
    // The back key can have led to another screen meanwhile, whose context then stays.
    if (gameContextService->Current() == GameContext::Transition) gameContextService->SwitchContext(before);
  });
  gameContextService->SwitchContext(GameContext::Transition);

  auto* overlay = co_await sceneControllerService->LoadAsync<BlockingOverlaySceneController>();
  if (!overlay) throw Cancelled();
  const OnLeave uncover([overlay] {
    if (overlay->IsSceneInstanceValid()) overlay->RemoveListener();
    overlay->SetSceneRootActive(false);
  });
  overlay->SetSceneRootActive(true);
  overlay->SetClickListener([this, start = Run::Current().Time()] {
    if (Run::Current().Time() - start >= timeOutSeconds) adService->TriggerTimeOut(config->placementId);
  });
  co_return co_await adService->PlayRewardedVideoAd(config->placementId);
}

Task<> ShowRewardedAdCommand::Grant(AdState result) {
  Track(result == AdState::Success ? RewardedAdStep::Displayed : RewardedAdStep::TimedOut);
  const auto claim = container->Create<CreateAndClaimAdRewardsCommandAsync>();
  co_await claim->Execute(config);
  Track(RewardedAdStep::Rewarded);
}

Task<> ShowRewardedAdCommand::Refuse(AdState result) {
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
