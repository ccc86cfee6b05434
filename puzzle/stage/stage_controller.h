#pragma once

#include "engine/entities/components.h"
#include "puzzle/stage/stage_trigger.h"
#include "puzzle/stage/stage_view.h"

namespace Vexo::Pimlo {

class LocalizationService;

// Directs the stage of one attempt.
class BaseStageController {
 public:
  // Translates the view's labels.
  BaseStageController(StageView& view, const LocalizationService& localizationService);
  virtual ~BaseStageController() = default;

  virtual void ProcessDedoduvaMessage(const Dedoduva::DedoduvaMessage& message) = 0;
  virtual Task<> PlayIntro() = 0;
  virtual Task<> PlayOutro(Dedoduva::OutcomeType outcome) = 0;
};

// Directs a stage that is only scenery. Its intro and its outro end at once.
class DefaultStageController final : public BaseStageController {
 public:
  using BaseStageController::BaseStageController;

  void ProcessDedoduvaMessage(const Dedoduva::DedoduvaMessage&) override {}
  Task<> PlayIntro() override { co_return; }
  Task<> PlayOutro(Dedoduva::OutcomeType) override { co_return; }
};

// Lets the actors react to the puzzle, between the end of their intro and the beginning of their outro.
class CutsceneStageController final : public BaseStageController {
 public:
  CutsceneStageController(CutsceneStageView& view, const LocalizationService& localizationService,
                          const CutsceneStageConfig& config, int levelTurns,
                          const std::vector<Dedoduva::GoalConfig>& correctedGoals);

  void ProcessDedoduvaMessage(const Dedoduva::DedoduvaMessage& message) override;
  Task<> PlayIntro() override;
  Task<> PlayOutro(Dedoduva::OutcomeType outcome) override;

 private:
  Handle<CutsceneStageView> view;
  std::vector<StageActorTrigger> actorTriggers;
  bool hasIntroEnded = false;
  bool isOver = false;  // from the beginning of an outro on
};

}  // namespace Vexo::Pimlo
