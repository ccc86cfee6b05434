#pragma once

#include "app/life/life_cycle_service.h"
#include "platform/async/lifetime.h"

namespace Vexo::Pimlo {

class IGameStateService;
class TimeService;
class TrackingService;
struct GameState;

// Reports when the player first came, and the beginning and the end of each run of the application.
class SessionTrackingService final : public IApplicationQuitHandler {
 public:
  void Inject(Injector& i) { i(trackingService, lifeCycleService, gameStateService, timeService); }

  // Does nothing for a saved game that has its first touch already.
  void TrackFirstTouch(GameState& gameState);

  void StartSession();
  // These two end the session, if one has begun. A restart is marked as a hard reload.
  void OnApplicationQuit() override { EndSession(false); }
  void Dispose() { EndSession(true); }

 private:
  void EndSession(bool hardReload);

  TrackingService* trackingService = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  IGameStateService* gameStateService = nullptr;
  TimeService* timeService = nullptr;
  bool isInSession = false;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
