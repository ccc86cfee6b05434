#include "state/tracking/session_tracking_service.h"

#include "app/core/time_service.h"
#include "state/document/game_state.h"
#include "state/saving/game_state_service.h"
#include "state/tracking/shared_tracking_command.h"

namespace Vexo::Pimlo {

class TrackingFirstTouchCommand final : public TrackingCommand {
 public:
  void Init() { SetEventId("first_touch"); }
};

class TrackingSessionCommand final : public PimloSharedTrackingCommand {
 public:
  enum class SessionPhase { SessionStart, SessionEnd };

  void Init(SessionPhase phase, bool hardReload) {
    SetEventId(phase == SessionPhase::SessionStart ? "session_start" : "session_end");
    AddCoins();
    AddGlobalStars();
    if (hardReload) AddTrackingParameter("hard_reload", true);
  }
};

void SessionTrackingService::TrackFirstTouch(GameState& gameState) {
  if (gameState.firstTouchTimestamp.IsSet()) return;
  gameStateService->ExecuteTransaction([&] {
    gameState.firstTouchTimestamp = timeService->UtcNow();
    trackingService->Send<TrackingFirstTouchCommand>();
  });
}

void SessionTrackingService::StartSession() {
  lifeCycleService->Register(lifetime, *this);
  trackingService->Send<TrackingSessionCommand>(TrackingSessionCommand::SessionPhase::SessionStart, false);
  isInSession = true;
}

void SessionTrackingService::EndSession(bool hardReload) {
  if (!std::exchange(isInSession, false)) return;
  trackingService->Send<TrackingSessionCommand>(TrackingSessionCommand::SessionPhase::SessionEnd, hardReload);
}

}  // namespace Vexo::Pimlo
