#include "puzzle/screen/goals_panel.h"

#include "engine/entities/contexts.h"
#include "engine/frame/level/level_config.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

void GoalsPanelController::Init(GoalsPanelView& view, const std::vector<GoalController>& goals) {
  for (Object* child : view.Owner().Children())
    if (child != &view.goalTemplate->Owner()) Destroy(*child);
  for (const GoalController& controller : goals) {
    const DedoduvaEntity& goal = *controller.goal;
    GoalView& shown = Copy(*view.goalTemplate, &view.Owner());
    shown.Owner().SetActive(true);
    shown.Init(goal.GoalDefinition().type, goal.GoalProgress().target - goal.GoalProgress().collected);
  }
}

void DedoduvaRequirementPanelView::Fields(FieldVisitor& f) {
  f.Each(NAMED(turnConditionLabel, blasterStarLabel));
}

void DedoduvaRequirementPanelView::Show(const Dedoduva::StarsConfig& starsConfig) {
  turnConditionLabel->SetText(std::to_string(starsConfig.turns));
  blasterStarLabel->SetText(std::to_string(starsConfig.blasterAmount));
}

}  // namespace Vexo::Pimlo
