#pragma once

#include <vector>

#include "puzzle/views/goal_view.h"

namespace Vexo::Dedoduva {
struct StarsConfig;
}

namespace Vexo::Pimlo {

// A row of a level's goals with what is still missing of each, for popups. Its template is
// widgets/goals_panel.
class GoalsPanelView final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(goalTemplate)); }

  Handle<GoalView> goalTemplate;  // an inactive child
};

struct GoalsPanelController {
  // Shows the engine's amounts, in which tokens that still fly to the counters are counted already.
  static void Init(GoalsPanelView& view, const std::vector<GoalController>& goals);
};

// Tells what the second and the third star of a level ask for.
class DedoduvaRequirementPanelView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Show(const Dedoduva::StarsConfig& starsConfig);

 private:
  Handle<Text> turnConditionLabel, blasterStarLabel;
};

}  // namespace Vexo::Pimlo
