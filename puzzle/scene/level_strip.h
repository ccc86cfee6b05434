#pragma once

#include "engine/frame/ports.h"
#include "platform/canvas/text.h"
#include "platform/world/camera.h"
#include "puzzle/views/goal_view.h"

namespace Vexo::Pimlo {

class DedoduvaInputReceiver;
class ISoundService;
class LocalizationService;
class SceneControllerService;

// What stands over the board: the turns that are left and the goals. It is the screen that the engine talks
// to.
class LevelStrip final : public Platform::Component, public IDedoduvaUI {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override {
    i.Optional(sceneControllerService, localizationService, soundService);
  }

  // Ready for the next attempt.
  void Clear();
  // The board's part of the screen, as shares of it. Eight squares of whole pixels fill it.
  Rect GetBoardViewPortRect() const;

  void SetTurns(int turns) override;
  void DeregisterTurnsListener() override;
  void RegisterTurnsListener(float delay) override;
  void IncrementTurns() override;
  void SetUpGoal(DedoduvaEntity* goal) override;
  void DecrementGoal(DedoduvaEntity* goal) override;
  Vec2 GetGoalWorldSpacePosition(bool moveToTurns) override;
  void ShowPostPuzzlePhase(std::function<void()> onComplete) override;
  void ShowPostPuzzlePhaseSkipable() override;
  void ShowToast(Dedoduva::LocaWorkaround first, Dedoduva::LocaWorkaround second) override;

  // Nothing here shows these.
  void IncrementBlasterStar() override {}
  void ActivatePowerUp(Dedoduva::PowerUpType) override {}
  void OnPowerUpUsed(Dedoduva::PowerUpType) override {}
  void OnPowerUpCancelled() override {}
  void PlayPowerUpAnimation(Dedoduva::PowerUpType, Vec2, Vec2) override {}
  void UpdateBusyState(bool) override {}

 private:
  void Created() override;
  void ShowTurns(int newTurns);
  void PlayGoalSound();
  bool AllGoalsFulfilled() const;
  // Texts are given by their keys.
  Platform::Task<> ShowToast(std::string first, std::string second) const;

  // None in tools.
  SceneControllerService* sceneControllerService = nullptr;
  LocalizationService* localizationService = nullptr;
  ISoundService* soundService = nullptr;

  Platform::Handle<Platform::Camera> camera;
  Platform::Handle<DedoduvaInputReceiver> input;
  Platform::Handle<Object> boardReference;
  Platform::Handle<Object> turnContainer;
  Platform::Handle<Platform::Text> turnsLabel;
  Platform::Handle<Platform::Text> skipText;
  Platform::Handle<Object> goalContainer;
  Platform::Handle<GoalView> goalTemplate;  // inactive

  std::vector<GoalController> goals;
  int turns = 0;
  bool followsTurns = true;  // not while turns fly here
  bool isSkipable = false;
  int goalSoundStep = 0;  // the next goal sounds higher, unless it comes late
  Tween turnsTween, registration, goalSoundReset;
};

}  // namespace Vexo::Pimlo
