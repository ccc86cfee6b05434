#pragma once

#include "app/core/command.h"
#include "puzzle/flow/level_tracking.h"
#include "puzzle/flow/unseen_attempt.h"

// These commands lead through an attempt at a level, and stand in the order in which they run. The first
// binds a session, and the others work on it.
namespace Vexo::Pimlo {

class BaseLevel;
class DailyPursuitStateService;
class DedoduvaSceneController;
class GameContextService;
class HudSceneController;
class ICustomerSupportService;
class IDedoduvaLevelConfigService;
class IGameStateService;
class INavigator;
class ISoundService;
class PopupPlayDedoduvaSceneController;
class RestedBonusStateService;
class SceneControllerService;
class TransitionScreenController;

// Begins a new session for the level and opens its play popup. The command ends when the popup begins to
// open; what the player decides there is carried out later. The very first level starts without a popup.
class LoadPlayDedoduvaPopupCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override {
    i(container, sceneControllerService, transitionScreenController, mapStateService, navigator);
  }
  LoadPlayDedoduvaPopupCommandAsync& Init(BaseLevel& baseLevel) {
    level = &baseLevel;
    return *this;
  }

 private:
  Task<> ExecuteInternal() override;
  Task<> OfferLevel(PopupPlayDedoduvaSceneController* popup, std::shared_ptr<DedoduvaSession> session);
  Task<> StartLevel();

  Container* container = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;
  MapStateService* mapStateService = nullptr;
  INavigator* navigator = nullptr;
  BaseLevel* level = nullptr;
};

// Exchanges whatever is shown for the session's level, behind the iris. It ends when the goals are being
// announced. Boosters and stamina have been paid before.
class LoadDedoduvaCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override {
    i(container, sceneControllerService, transitionScreenController, soundService, gameContextService,
      trackingService, session);
  }

 private:
  Task<> ExecuteInternal() override;

  Container* container = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;
  ISoundService* soundService = nullptr;
  GameContextService* gameContextService = nullptr;
  TrackingService* trackingService = nullptr;
  std::shared_ptr<DedoduvaSession> session;
};

// Builds the level in the loaded puzzle scene. The attempt is counted only when that has succeeded.
class InitializeDedoduvaCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(puzzle, hud, levelConfigService, gameStateService, session); }

 private:
  Task<> ExecuteInternal() override;

  DedoduvaSceneController* puzzle = nullptr;
  HudSceneController* hud = nullptr;
  IDedoduvaLevelConfigService* levelConfigService = nullptr;
  IGameStateService* gameStateService = nullptr;
  std::shared_ptr<DedoduvaSession> session;
};

// Turns a won attempt into progress, within one frame: the stamina, the level's result, the rewards and the
// pursuits. It shows nothing. The puzzle runs it when the last goal is met.
class SaveWinCommand final : public Command {
 public:
  void Inject(Injector& i) override {
    i(container, puzzle, dailyPursuitStateService, gameStateService, mapStateService, restedBonusStateService,
      session);
  }
  // The type is `Win` or `CheatWin`.
  SaveWinCommand& Init(DedoduvaLeaveType type, AttemptResult attemptResult) {
    leaveType = type;
    result = std::move(attemptResult);
    return *this;
  }

 private:
  void ExecuteInternal() override;

  Container* container = nullptr;
  DedoduvaSceneController* puzzle = nullptr;
  DailyPursuitStateService* dailyPursuitStateService = nullptr;
  IGameStateService* gameStateService = nullptr;
  MapStateService* mapStateService = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
  std::shared_ptr<DedoduvaSession> session;
  DedoduvaLeaveType leaveType = DedoduvaLeaveType::Win;
  AttemptResult result;
};

// Shows what a win has brought, and leaves for the map. The win has been saved before.
class WinDedoduvaCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override {
    i(container, puzzle, sceneControllerService, transitionScreenController, restedBonusStateService,
      session);
  }
  // The type is `Win` or `CheatWin`.
  WinDedoduvaCommand& Init(DedoduvaLeaveType type) {
    leaveType = type;
    return *this;
  }

 private:
  Task<> ExecuteInternal() override;

  Container* container = nullptr;
  DedoduvaSceneController* puzzle = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
  std::shared_ptr<DedoduvaSession> session;
  DedoduvaLeaveType leaveType = DedoduvaLeaveType::Win;
};

// Closes an attempt. After a win the map is next, which finds the session still bound. After a loss or a quit
// the attempt is counted for the pursuits, and the same level is offered again.
class LeaveDedoduvaCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override {
    i(container, puzzle, sceneControllerService, navigator, customerSupportService, dailyPursuitStateService,
      restedBonusStateService, session);
  }
  LeaveDedoduvaCommand& Init(DedoduvaLeaveType type) {
    leaveType = type;
    return *this;
  }

 private:
  Task<> ExecuteInternal() override;
  Task<> LeaveForMap();
  void CountForPursuits();
  Task<> OfferRetry();

  Container* container = nullptr;
  DedoduvaSceneController* puzzle = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  INavigator* navigator = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  DailyPursuitStateService* dailyPursuitStateService = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
  std::shared_ptr<DedoduvaSession> session;
  DedoduvaLeaveType leaveType = DedoduvaLeaveType::Quit;
};

}  // namespace Vexo::Pimlo
