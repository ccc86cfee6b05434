#pragma once

#include <memory>
#include <string>

#include "engine/frame/engine_setup.h"
#include "platform/scene/component.h"
#include "platform/world/forward.h"

namespace Vexo::Pimlo {

class BaseStageController;
class ISoundService;
class LocalizationService;
class StageView;
struct StageConfig;

// Loads the stage above the board for one attempt, and makes its controller. The destructor removes the
// stage, which frees the memory of its set.
class LevelStage {
 public:
  // Where a stage stands. `band` returns its part of the screen, in fractions of the screen's size.
  struct Place {
    Handle<Object> parent;
    Handle<Camera> camera;
    std::function<Rect()> band;
  };

  LevelStage();
  ~LevelStage();
  void Inject(Injector& i);

  // A stage that doesn't exist is a warning, and "stage_debug" stands in. A broken one is an error.
  Task<> Load(std::string stageId, Place newPlace);
  Colour BackgroundTint() const;
  // Makes the engine's system that tells this stage what happens on the board. The stage must outlive the
  // engine.
  Dedoduva::MakeSystem MakeStageEventSystem();
  // Makes the controller. The intro stands at its first moment until `Begin`, so that it does not play unseen
  // behind the iris. The seed of the attempt chooses the lines that the puppets speak.
  void InitStage(int levelTurns, const std::vector<Dedoduva::GoalConfig>& goals, int seed);
  void Begin();
  Task<> PlayOutro(Dedoduva::OutcomeType outcome);

  // Shows the template at this address instead, as scenery only. This is for debugging.
  void SwitchTo(const std::string& address) { lifetime.Run(Replace(address)); }

 private:
  Task<> LoadStageConfig(std::string stageId);
  Task<> LoadStageView(std::string address);
  Task<> Replace(std::string address);
  void ClearStageView();

  Content* content = nullptr;
  ISoundService* soundService = nullptr;
  LocalizationService* localizationService = nullptr;

  Place place;
  std::shared_ptr<StageConfig> config;  // null when the stage has none
  Handle<StageView> view;
  std::unique_ptr<BaseStageController> controller;  // null until `InitStage`
  Lifetime performance;                             // of the controller
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
