#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/async/completion.h"
#include "platform/motion/animator.h"

namespace Vexo::Pimlo {

// A puppet or a group of props on a stage, which is moved by the animator on the same object. The animator's
// triggers tell what the actor can do:
//
//   "intro", "outro_win", "outro_lose"   its parts at the beginning and the end of a level
//   "t_0", "t_1", ...                    its acts, in the order of their names; it begins in the first
//   any other                            a reaction that is asked for by name
class StageActorView final : public Platform::Component {
 public:
  // A reaction begins so many seconds after its cause.
  static constexpr float animationStateDelay = 0.25f;

  // A part ends with its clip, or earlier at the clip's event "OnIntroEndAnimationEvent" or
  // "OnOutroEndAnimationEvent". It ends at once for an actor who has no such trigger.
  Platform::Task<> PlayIntro() { return WhileEnabled().Own(Perform("intro", introEnd)); }
  Platform::Task<> PlayOutro(bool isWon);

  void PlayDirect(const std::string& triggerName);
  // Goes so many acts forward or back, but not beyond the first and the last.
  void PlayProgress(int step);

  void ReceiveClipEvent(const Platform::ClipEvent& event) override;

 private:
  using PartEnd = std::optional<Platform::Completion<>>;

  void Created() override;
  // These return the triggers sorted by name.
  std::vector<std::string> ProgressTriggers() const { return Triggers(true); }
  std::vector<std::string> DirectTriggers() const { return Triggers(false); }
  std::vector<std::string> Triggers(bool ofProgress) const;
  Platform::Task<> Perform(std::string trigger, PartEnd& end);

  Platform::Handle<Platform::Animator> animator;
  int currentProgress = 0;
  PartEnd introEnd, outroEnd;
  Platform::Lifetime reactions;  // those that still wait for their delay
};

// Tells a character's animator which stage it stands on, as its number "StageID". One character can then have
// a pose for each stage.
class CharacterStageView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override { f("stageId", stageId); }
  Platform::Animator* CharacterAnimator() const { return Owner().FindBelow<Platform::Animator>(); }

 private:
  void Enabled() override;

  int stageId = 0;
};

}  // namespace Vexo::Pimlo
