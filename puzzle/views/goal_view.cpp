#include "puzzle/views/goal_view.h"

#include "engine/entities/contexts.h"
#include "platform/motion/moves.h"
#include "platform/scene/scenes.h"

namespace Vexo::Pimlo {

void GoalView::Fields(FieldVisitor& f) { f.Each(NAMED(iconSingle, checkMark, label, goalTypeLib)); }

void GoalView::Init(GoalType type, int amount) {
  const GoalTypeLibEntry& entry = goalTypeLib->GetValue(type);
  if (!entry.sprite) throw NotFound("There is no icon for the goal " + NameOf(type));
  iconSingle->SetSprite(entry.sprite);
  completedColor = entry.completedColor;
  SetAmount(amount);
}

void GoalView::SetAmount(int amount) {
  const bool isMet = amount <= 0;
  iconSingle->SetColour(isMet ? completedColor : Colour());
  label->SetText(std::to_string(amount));
  label->SetEnabled(!isMet);
  checkMark->SetEnabled(isMet);
}

GoalController::GoalController(GoalView& view, DedoduvaEntity& goal)
    : goal(&goal), view(&view), toCollect(goal.GoalProgress().target - goal.GoalProgress().collected) {
  view.Init(goal.GoalDefinition().type, toCollect);
}

void GoalController::Dispose() {
  if (view) Destroy(view->Owner());
}

void GoalController::DecrementLabel() {
  toCollect--;
  labelTween.Complete();
  view->SetAmount(toCollect);
  constexpr float growth = 0.25f;  // A larger number would cover the next goal, or the edge of the panel.
  Object& punched = Fulfilled() ? view->checkMark->Owner() : view->label->Owner();
  labelTween = Sequence().Append(PunchScale(punched, growth, 0.2f, 0, 0));
}

}  // namespace Vexo::Pimlo
