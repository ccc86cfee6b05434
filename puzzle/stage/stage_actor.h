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
class StageActorView final : public Component {
 public:
  // A reaction begins so many seconds after its cause.
  static constexpr float animationStateDelay = 0.25f;

  // A part ends with its clip, or earlier at the clip's event "OnIntroEndAnimationEvent" or
  // "OnOutroEndAnimationEvent". It ends at once for an actor who has no such trigger.
  Task<> PlayIntro() { return WhileEnabled().Own(Perform("intro", introEnd)); }
  Task<> PlayOutro(bool isWon);

  void PlayDirect(const std::string& triggerName);
  // Goes so many acts forward or back, but not beyond the first and the last.
  void PlayProgress(int step);

  void ReceiveClipEvent(const ClipEvent& event) override;

 private:
  using PartEnd = std::optional<Completion<>>;

  void Created() override;
  // These return the triggers sorted by name.
  std::vector<std::string> ProgressTriggers() const { return Triggers(true); }
  std::vector<std::string> DirectTriggers() const { return Triggers(false); }
  std::vector<std::string> Triggers(bool ofProgress) const;
  Task<> Perform(std::string trigger, PartEnd& end);

  Handle<Animator> animator;
  int currentProgress = 0;
  PartEnd introEnd, outroEnd;
  Lifetime reactions;  // those that still wait for their delay
};

// Tells a character's animator which stage it stands on, as its number "StageID". One character can then have
// a pose for each stage.
class CharacterStageView final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(stageId)); }
  Animator* CharacterAnimator() const { return Owner().FindBelow<Animator>(); }

 private:
  void Enabled() override;

  int stageId = 0;
};

}  // namespace Vexo::Pimlo
