#pragma once

#include <vector>

#include "puzzle/views/goal_view.h"

namespace Vexo::Dedoduva {
struct StarsConfig;
}

namespace Vexo::Pimlo {

// A row of a level's goals with what is still missing of each, for popups: `widgets/goals_panel`.
class GoalsPanelView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("goalTemplate", goalTemplate); }

  Platform::Handle<GoalView> goalTemplate;  // an inactive child
};

struct GoalsPanelController {
  // The amounts are the engine's, so what still flies to the counters is taken off already.
  static void Init(GoalsPanelView& view, const std::vector<GoalController>& goals);
};

// Tells what the second and the third star of a level ask for.
class DedoduvaRequirementPanelView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Show(const Dedoduva::StarsConfig& starsConfig);

 private:
  Platform::Handle<Platform::Text> turnConditionLabel, blasterStarLabel;
};

}  // namespace Vexo::Pimlo
