#include "puzzle/flow/level_commands.h"

#include <fmt/format.h>

#include "app/life/game_context_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_keys.h"
#include "app/support/customer_support_service.h"
#include "hud/bar/hud_scene_controller.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "platform/base/log.h"
#include "puzzle/flow/dedoduva_scene_controller.h"
#include "state/commands/win_level_rewards_command.h"
#include "state/levels/dedoduva_debug_utility.h"
#include "state/levels/dedoduva_level_config_service.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/maps/rested_bonus_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/seams/navigator.h"
#include "state/tracking/progress_events.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

using namespace Platform;
using Dedoduva::OutcomeType;

Task<> LoadPlayDedoduvaPopupCommandAsync::ExecuteInternal() {
  const auto recording = container->Create<DedoduvaDebugUtility>()->TryLoad();
  container->Create<CreateAndBindDedoduvaSessionCommand>()->Init(*level, recording).Execute();
  const bool isVeryFirst = level->AsMapLevel() && level->globalLevelNumber == 1 &&
                           level->SessionCount() == 0 && mapStateService->CurrentMapConfig().isIntro;
  if (isVeryFirst) co_return co_await StartAtOnce();
  // PENDING(level-popups): instead, load the play popup and show it over the active puzzle scene, if there is
  // one.
  co_await StartAtOnce();
}

Task<> LoadPlayDedoduvaPopupCommandAsync::StartAtOnce() {
  if (transitionScreenController->IsClear())
    transitionScreenController->PrepareHintForIris(level->config.enforcedHint);
  co_await container->Create<LoadDedoduvaCommandAsync>()->Execute();
}

Task<> LoadDedoduvaCommandAsync::ExecuteInternal() {
  gameContextService->SwitchContext(GameContext::Dedoduva);
  co_await transitionScreenController->Show(TransitionScreenType::IrisFade);
  LogInfo(fmt::format("Load Level: {} (Level {})", session->levelId, session->level->globalLevelNumber));
  auto* puzzle = co_await sceneControllerService->LoadAsync<DedoduvaSceneController>(
      LoadOption::DeactivateOtherSceneControllers);
  if (!puzzle) co_return;  // Another screen was opened in its place.
  co_await container->Create<InitializeDedoduvaCommand>()->Execute();
  co_await transitionScreenController->Hide();
  if (!puzzle->HasAttempt()) co_return;  // The same, while the iris opened.
  puzzle->Start();
  soundService->PlayMusic(MusicSoundKeys::ActionMusic);
  trackingService->Send<TrackingLevelStartCommand>(*session);
  trackingService->Send<TrackingProgressCommand>(*session, TrackingProgressType::Attempts);
}

Task<> InitializeDedoduvaCommand::ExecuteInternal() {
  hud->Init();
  session->buyTurnsCount = 0;
  if (!session->levelConfig)
    session->levelConfig = co_await levelConfigService->GetLevelConfig(*session->level);
  co_await puzzle->Init(session);
  gameStateService->ExecuteTransaction([this] { session->level->IncrementSessionCount(); });
}

Task<> WinDedoduvaCommand::ExecuteInternal() {
  if (session->isLifeLost) restedBonusStateService->IncrementStamina();
  puzzle->PauseGame();
  // PENDING(level-popups): outside the lives test, await TryShowRestedBonusTransitionCommandAsync.
  const std::vector<Reward> crownRewards = RecordWin();

  // PENDING(level-popups): load the win popup and await its ShowRewards.
  if (session->outcome->metaProgression.isCrownJustUnlocked) {
    auto* reveal = co_await sceneControllerService->LoadAsync<RewardAnimationSceneController>();
    const RevealStyle style{.isCrownRewards = true};
    if (reveal) co_await reveal->ShowAndAwait(crownRewards, style);
  } else {
    co_await transitionScreenController->Show(TransitionScreenType::IrisFade);
  }
  // PENDING(level-popups): await the win popup's Close.
  co_await container->Create<LeaveDedoduvaCommand>()->Init(DedoduvaLeaveType::Win).Execute();
}

std::vector<Reward> WinDedoduvaCommand::RecordWin() {
  puzzle->CollectMessages();
  DedoduvaOutcome& outcome = session->outcome.emplace(DedoduvaOutcome{.type = OutcomeType::Win});
  outcome.metaProgression = mapStateService->WinLevel(*session);
  const WinRewards rewards =
      container->Create<WinLevelRewardsCommand>()->Init(outcome.metaProgression, *session->level).Execute();
  puzzle->SetLevelEnded(leaveType);
  gameStateService->ExecuteTransaction(
      [&] { ClaimWinRewards(rewards, outcome.metaProgression, *session->level); });
  outcome.rewards = rewards.levelRewards;
  return rewards.crownRewards;
}

Task<> LeaveDedoduvaCommand::ExecuteInternal() {
  customerSupportService->ClearReplay();
  PursuitCounts counts = puzzle->PursuitMessages();
  UpdatePursuitsMessagesFromSession(counts, *session);
  dailyPursuitStateService->UpdatePursuits(counts);

  if (leaveType == DedoduvaLeaveType::Win)
    co_await LeaveForMap();
  else if (leaveType == DedoduvaLeaveType::Lose || leaveType == DedoduvaLeaveType::Quit)
    co_await OfferRetry();
}

Task<> LeaveDedoduvaCommand::LeaveForMap() {
  co_await sceneControllerService->UnloadAsync<DedoduvaSceneController>(UnloadOption::Deactivate);
  co_await navigator->LoadMap(TransitionScreenType::IrisFade);
}

Task<> LeaveDedoduvaCommand::OfferRetry() {
  puzzle->PauseGame();
  // PENDING(level-popups): in the lives test, when session->isLifeLost, await the broken bone.
  puzzle->HideUi();
  session->outcome = DedoduvaOutcome{.type = OutcomeType::AnyFail};
  puzzle->CollectMessages();
  puzzle->SetLevelEnded(leaveType);
  // PENDING(level-popups): await TryShowRestedBonusTransitionCommandAsync.
  co_await container->Create<LoadPlayDedoduvaPopupCommandAsync>()->Init(*session->level).Execute();
}

}  // namespace Vexo::Pimlo
