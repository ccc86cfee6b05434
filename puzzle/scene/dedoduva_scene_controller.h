#pragma once

#include <optional>

#include "app/core/command.h"
#include "app/life/life_cycle_service.h"
#include "app/sound/sound_service.h"
#include "platform/async/completion.h"
#include "puzzle/scene/shown_attempt.h"

namespace Vexo::Platform {
class Content;
}

namespace Vexo::Pimlo {

class GameContextService;
class SceneControllerService;
class TransitionScreenController;

// Plays levels, one attempt at a time:
//
//   auto* puzzle = co_await sceneControllerService->LoadAsync<DedoduvaSceneController>();
//   puzzle->Open("l_0001");                        // the board is there, and waits
//   const OutcomeType outcome = co_await puzzle->Play();
class DedoduvaSceneController final : public SceneController<DedoduvaSceneRoot>,
                                      public IUpdateHandler,
                                      public IDisposable {
 public:
  void Inject(Platform::Injector& i) override;

  // An error when there is no such level, or it can't be played.
  void Open(const std::string& levelId);
  // Ends with the attempt. It isn't cleared away before the next one is opened, or the scene closed.
  Platform::Task<Dedoduva::OutcomeType> Play();

  void OnUpdate(float deltaTime) override { attempt->engine->Frame(deltaTime); }
  void Dispose() override;

 private:
  // The rest of a won level that the player skips takes no time.
  static constexpr float skipBlasterPhaseSpeed = 50;

  void Stop();

  Platform::Content* content = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  ISoundService* soundService = nullptr;

  std::optional<SoundServiceAdapter> soundServiceAdapter;
  std::optional<ShownAttempt> attempt;
  Platform::Completion<Dedoduva::OutcomeType> ended;
  bool isRunning = false;
};

// Plays level after level, beginning with the first. A lost one begins anew. Ends when the last is won.
class PlayLevelsCommandAsync final : public CommandAsync {
 public:
  void Inject(Platform::Injector& i) override {
    i(content, gameContextService, sceneControllerService, transitionScreenController);
  }

 protected:
  Platform::Task<> ExecuteInternal() override;

 private:
  Platform::Task<> TellLoss(Dedoduva::OutcomeType outcome);

  Platform::Content* content = nullptr;
  GameContextService* gameContextService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;
};

}  // namespace Vexo::Pimlo
