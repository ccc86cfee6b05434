#pragma once

#include <vector>

#include "platform/async/task.h"
#include "platform/base/curve.h"
#include "platform/motion/tween.h"
#include "platform/scene/component.h"

namespace Vexo::Platform {
class Animator;
class Group;
class ScrollView;
class Text;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

class DynamicTemplateContainer;
class ISoundService;
class Reward;
class RewardDisplay;

// The panel that lists all rewards at the end of a reveal.
class SummaryView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // Ends when the last entry has popped in.
  Platform::Task<> Show(std::vector<Reward> rewards, ISoundService* soundService);
  Platform::Task<> Hide();

  Platform::Handle<Platform::Text> title;

 private:
  Platform::Handle<Platform::Animator> animator;
  Platform::Handle<Platform::ScrollView> scrollRect;
  Platform::Handle<DynamicTemplateContainer> entries;
  float deltaYFor2 = 0, deltaYFor3 = 0;  // the panel's height for one row of entries, and for more
};

// One reward in the summary.
class SummaryEntryView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  // The entry takes its place, but is not seen before `PopIn`.
  void Prepare(const Reward& reward);
  Platform::Tween PopIn();

 private:
  Platform::Handle<Platform::Group> canvasGroup;
  Platform::Handle<RewardDisplay> rewardDisplay;
  Platform::Curve showScaleCurve;
};

}  // namespace Vexo::Pimlo
