#include "puzzle/stage/stage_controller.h"

#include "app/text/localization_service.h"
#include "platform/base/log.h"
#include "puzzle/stage/stage_actor.h"

namespace Vexo::Pimlo {

using Dedoduva::OutcomeType;

BaseStageController::BaseStageController(StageView& view, const LocalizationService& localizationService) {
  for (const Handle<Text>& label : view.textsToLocalize) {
    if (label)
      label->SetText(localizationService.GetText(label->GetText()));
    else
      LogWarning("Please clean up the array with null elements. 'TextsToLocalize' in " + view.Owner().Name());
  }
}

CutsceneStageController::CutsceneStageController(CutsceneStageView& stage,
                                                 const LocalizationService& localizationService,
                                                 const CutsceneStageConfig& config, int levelTurns,
                                                 const std::vector<Dedoduva::GoalConfig>& correctedGoals)
    : BaseStageController(stage, localizationService), view(&stage) {
  for (const StageActorTriggerConfig& trigger : config.actorTriggers) {
    if (view->FindActor(trigger.actorName))
      actorTriggers.emplace_back(trigger, levelTurns, correctedGoals);
    else
      LogWarning("The stage " + config.asset + " has no actor \"" + trigger.actorName + "\"");
  }
}

// Of several direct reactions an actor shows the last; its steps add up.
void CutsceneStageController::ProcessDedoduvaMessage(const Dedoduva::DedoduvaMessage& message) {
  if (!hasIntroEnded || isOver) return;
  OrderedMap<std::string, std::string> direct;
  OrderedMap<std::string, int> steps;
  for (StageActorTrigger& trigger : actorTriggers) {
    if (!trigger.DoesTrigger(message.enumValue, message.parameter)) continue;
    const StageActorTriggerConfig& config = trigger.config;
    if (config.animatorCall == StageAnimatorCall::Direct)
      direct[config.actorName] = config.animatorTriggerName;
    else
      steps[config.actorName] += config.step;
  }
  for (const auto& [actor, triggerName] : direct) view->FindActor(actor)->PlayDirect(triggerName);
  for (const auto& [actor, step] : steps) view->FindActor(actor)->PlayProgress(step);
}

Task<> CutsceneStageController::PlayIntro() {
  co_await view->PlayIntro();
  hasIntroEnded = true;
}

// After a loss the actors listen again, since the player may buy more turns.
Task<> CutsceneStageController::PlayOutro(OutcomeType outcome) {
  const bool isWon = Dedoduva::IntersectsWith(outcome, OutcomeType::Win);
  isOver = true;
  co_await view->PlayOutro(isWon);
  isOver = isWon;
}

}  // namespace Vexo::Pimlo
