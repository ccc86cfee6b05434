#pragma once

#include <vector>

#include "platform/async/task.h"
#include "platform/base/curve.h"
#include "platform/canvas/forward.h"
#include "platform/motion/forward.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

class DynamicTemplateContainer;
class ISoundService;
class Reward;
class RewardDisplay;

// The panel that lists all rewards at the end of a reveal.
class SummaryView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // Ends when the last entry has popped in.
  Task<> Show(std::vector<Reward> rewards, ISoundService* soundService);
  Task<> Hide();

  Handle<Text> title;

 private:
  Handle<Animator> animator;
  Handle<ScrollView> scrollRect;
  Handle<DynamicTemplateContainer> entries;
  float deltaYFor2 = 0, deltaYFor3 = 0;  // the panel's height for one row of entries, and for more
};

// One reward in the summary.
class SummaryEntryView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  // The entry takes its place, but is not seen before `PopIn`.
  void Prepare(const Reward& reward);
  Tween PopIn();

 private:
  Handle<Group> canvasGroup;
  Handle<RewardDisplay> rewardDisplay;
  Curve showScaleCurve;
};

}  // namespace Vexo::Pimlo
