#pragma once

#include <memory>
#include <optional>

#include "app/life/life_cycle_service.h"
#include "engine/frame/input/recording.h"
#include "puzzle/flow/level_tracking.h"
#include "puzzle/flow/unseen_attempt.h"
#include "puzzle/scene/shown_attempt.h"
#include "puzzle/scene/sound_service_adapter.h"
#include "puzzle/screen/level_host.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

class AttemptRecorder;
class BoardAnimationsController;
class DedoduvaUISceneController;
class LevelStage;
class StageDebugTool;
class RestedBonusStateService;
class ICustomerSupportService;
class ITutorialService;
class SceneControllerService;
struct BaseTutorialInData;

// Plays a level on the screen, one attempt at a time. It builds the engine, gives it the time of each frame,
// and hands over to the win or the loss when it ends. The commands in level_commands.h lead through an
// attempt:
//
//   Init    the board is there, behind the iris
//   Start   the goals are announced, the boosters play, and then the player may move
//   PauseGame and ResumeGame, around each popup
//   SetLevelEnded, and then the next Init or Dispose
//
// A win is saved as soon as the last goal is met, some seconds before the board has come to rest. What
// follows only shows it.
//
// The controller outlives its attempts, and so does the scene.
class DedoduvaSceneController final : public ContextSceneController<DedoduvaSceneRoot>,
                                      public ILevelHost,
                                      public IUpdateHandler,
                                      public IEnterBackgroundHandler,
                                      public IApplicationQuitHandler,
                                      public IHudScreen,
                                      public IDisposable {
 public:
  // When the player skips the last blasters, the engine runs unseen at this speed for this many seconds.
  static constexpr float skipBlasterPhaseSpeed = 50, skipBlasterPhaseTime = 0.75f;
  // How far the unseen attempt comes in a frame. It costs a phone a few milliseconds.
  static constexpr int unseenTicksPerFrame = 600;

  void Inject(Injector& i) override;
  std::vector<SceneControllerType> GetSubSceneControllerTypes() const override;

  // Clears the last attempt away and builds this one. The session must have its level's definition.
  Task<> Init(std::shared_ptr<DedoduvaSession> newSession);
  void Start();
  // It may be called twice.
  void Dispose() override { Clear(); }

  bool CanPause() const override;
  // Each does nothing when the level is in that state already. A running tutorial is hidden meanwhile.
  void PauseGame();
  void ResumeGame();
  // Takes the loss back and resumes. It is called for turns that were bought or earned with an advertisement.
  void ResumeWithExtraTurns(int turns, const std::vector<BlasterType>& bonuses);

  // Hides the board and the screen of a lost level. The stage stays, behind the popup of the retry.
  void HideUi();
  // What the attempt has come to so far.
  AttemptResult Result() const;
  // Saves the win, unless that has been done.
  void SaveWin(DedoduvaLeaveType leaveType);
  // Tells analytics, and saves the recording.
  void SetLevelEnded(DedoduvaLeaveType leaveType, int turnsLeft);

  void ShowQuitPopup() override;
  Task<> OfferPowerUp(Dedoduva::PowerUpType type) override;
  void ShowHelp() override;
  void ExportSessionRecordings() override;
  bool HasBlastersOnBoard() const override;

  // There is an attempt from the end of `Init` until it is cleared away. The functions below need one.
  bool HasAttempt() const { return attempt.has_value(); }
  Dedoduva::Contexts& Contexts() { return attempt->engine->contexts; }
  int TurnsLeft() const override { return Context().SafeTurns().amount; }
  Dedoduva::DebuggingInputProvider& Replay() { return *replay; }

 private:
  const Dedoduva::DedoduvaContext& Context() const { return attempt->engine->contexts.dedoduva; }
  int GetTurns() const;
  Task<> BuildAttempt();
  Task<> LoadStage();
  void InitSystems();
  Task<> OpenLevel();
  void BoosterAnimationsFinished();
  void TriggerTutorial(const BaseTutorialInData& inData);
  void Clear();

  void OnUpdate(float deltaTime) override;
  void AfterTick();
  void CheckLifeLost();
  void OnEnterBackground() override { FinishUnseenAttempt(); }
  void OnApplicationQuit() override;

  void FinishUnseenAttempt();
  void SaveForeseenWin();

  void OnDedoduvaEnd(Dedoduva::OutcomeType outcome);
  Task<> ShowOutro(Dedoduva::OutcomeType outcome);
  Task<> ShowWon(Dedoduva::OutcomeType outcome);
  Task<> ShowLose();
  Task<> AskToQuit();

  Container* container = nullptr;
  DedoduvaUISceneController* ui = nullptr;
  IConfigService* configService = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  ISoundService* soundService = nullptr;
  ITutorialService* tutorialService = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  Files* files = nullptr;
  RestedBonusStateService* restedBonusStateService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TrackingService* trackingService = nullptr;

  // The engine of `attempt` points to what is declared before it.
  std::shared_ptr<DedoduvaSession> session;
  std::shared_ptr<AttemptRecorder> recorder;
  std::optional<Dedoduva::DebuggingInputProvider> replay;
  std::optional<SoundServiceAdapter> soundServiceAdapter;
  std::shared_ptr<BoardAnimationsController> boardAnimationsController;
  std::shared_ptr<LevelStage> stage;
  std::shared_ptr<StageDebugTool> stageDebugTool;  // only in debug mode
  PursuitCounts pursuitMessages;
  std::optional<ShownAttempt> attempt;
  std::optional<UnseenAttempt> unseenAttempt;  // from the last goal on

  bool hasStarted = false;  // The goals have been announced, and time runs.
  bool isPaused = false;
  Lifetime flows;    // owns the attempt's opening, its end, and the waits for popups
  Lifetime running;  // ends with each pause
};

}  // namespace Vexo::Pimlo
