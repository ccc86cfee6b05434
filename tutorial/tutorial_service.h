#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

class GameStateInfoService;
class SceneControllerService;
class Tutorial;
class TutorialSceneController;

// Runs the tutorials, one at a time, and notes the finished ones in the saved game. Each is offered once
// between two starts of the game, and never again when it was finished; two of them play always.
class TutorialService final : public ITutorialService {
 public:
  // With this on the command line no tutorial is registered.
  static constexpr std::string_view noTutorialsArgument = "--no-tutorials";

  void Inject(Injector& i) { i(container, sceneControllerService, gameStateInfoService, phone); }
  // Loads the overlay, and registers the tutorials that the player has not finished.
  Task<> Init();

  // The names under which the tutorials are saved.
  static std::vector<std::string> Names();
  // It is empty while none runs.
  std::string CurrentTutorialName() const;

  void TriggerTutorial(const BaseTutorialInData& inData) override;
  bool HasCurrentTutorial() const override { return currentTutorial != nullptr; }
  void AbortCurrentTutorial() override;
  void SetHiddenCurrentTutorial(bool hidden) override;
  void ExecuteDedoduvaTick() override;

 private:
  struct Registered {
    std::shared_ptr<Tutorial> tutorial;
    bool playsAlways = false;
    bool wasActivated = false;
  };

  const BaseTutorialOutData* CurrentOutData() const override;
  void ParseConfigs();
  void ActivateTutorial(Tutorial& tutorial, const BaseTutorialInData& inData);
  void OnCompleted();

  Container* container = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  GameStateInfoService* gameStateInfoService = nullptr;
  Phone* phone = nullptr;

  TutorialSceneController* tutorialScene = nullptr;
  std::vector<Registered> tutorials;  // in the order in which they are asked
  Tutorial* currentTutorial = nullptr;
  Lifetime listeners;  // of the current tutorial
};

}  // namespace Vexo::Pimlo
