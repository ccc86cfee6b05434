#pragma once

#include <memory>
#include <string>

#include "engine/frame/engine_setup.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {
class Camera;
}

namespace Vexo::Pimlo {

class BaseStageController;
class ISoundService;
class LocalizationService;
class StageView;
struct StageConfig;

// The stage above the board, for one attempt: it is found, loaded and given its controller here. When this
// object goes, so does the stage, and with it the memory of its set.
class LevelStage {
 public:
  // Where a stage stands. `band` tells its part of the screen, as shares of it.
  struct Place {
    Platform::Handle<Platform::Object> parent;
    Platform::Handle<Platform::Camera> camera;
    std::function<Platform::Rect()> band;
  };

  LevelStage();
  ~LevelStage();
  void Inject(Platform::Injector& i);

  // A stage that doesn't exist is a warning, and "stage_debug" stands in. A broken one is an error.
  Platform::Task<> Load(std::string stageId, Place newPlace);
  Platform::Colour BackgroundTint() const;
  // The engine's system that tells this stage what happens on the board. The stage must outlive the engine.
  Dedoduva::MakeSystem MakeStageEventSystem();
  // Makes the controller. The intro stands at its first moment until `Begin`, so that it is not lost behind
  // the iris.
  void InitStage(int levelTurns, const std::vector<Dedoduva::GoalConfig>& goals);
  void Begin();
  Platform::Task<> PlayOutro(Dedoduva::OutcomeType outcome);

  // For debugging: shows the template at this address instead, as scenery only.
  void SwitchTo(const std::string& address) { lifetime.Run(Replace(address)); }

 private:
  Platform::Task<> LoadStageConfig(std::string stageId);
  Platform::Task<> LoadStageView(std::string address);
  Platform::Task<> Replace(std::string address);
  void ClearStageView();

  Platform::Content* content = nullptr;
  ISoundService* soundService = nullptr;
  LocalizationService* localizationService = nullptr;

  Place place;
  std::shared_ptr<StageConfig> config;  // null when the stage has none
  Platform::Handle<StageView> view;
  std::unique_ptr<BaseStageController> controller;  // null until `InitStage`
  Platform::Lifetime performance;                   // of the controller
  Platform::Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
