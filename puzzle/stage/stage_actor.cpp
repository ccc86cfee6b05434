#include "puzzle/stage/stage_actor.h"

#include <algorithm>

#include "platform/async/run.h"
#include "platform/base/log.h"
#include "ui/motion/animator_helpers.h"

namespace Vexo::Pimlo {

// The level waits for an outro, so an animator that doesn't take the trigger within these seconds is left
// out.
static constexpr float patience = 5;

void StageActorView::Created() {
  animator = Owner().Get<Animator>();
  if (!animator) throw Error(Owner().Path() + " is an actor without an Animator");
}

std::vector<std::string> StageActorView::Triggers(bool ofProgress) const {
  std::vector<std::string> names;
  for (const Animator::Parameter& parameter : animator->Parameters())
    if (parameter.kind == ParameterKind::Trigger && parameter.name.starts_with("t_") == ofProgress)
      names.push_back(parameter.name);
  std::ranges::sort(names);
  return names;
}

// No reaction may begin after the outro has, since it would cut that short.
Task<> StageActorView::PlayOutro(bool isWon) {
  reactions.End();
  ResetTriggers(*animator, DirectTriggers());
  ResetTriggers(*animator, ProgressTriggers());
  return WhileEnabled().Own(Perform(isWon ? "outro_win" : "outro_lose", outroEnd));
}

Task<> StageActorView::Perform(std::string trigger, PartEnd& end) {
  if (!animator->IsRunning() || !HasTrigger(*animator, trigger)) co_return;
  const Completion<> over = end.emplace();
  animator->SetTrigger(trigger);
  for (float waited = 0; animator->IsPending(trigger); waited += Run::Current().Delta()) {
    if (waited > patience) co_return LogWarning(Owner().Path() + " never began its \"" + trigger + "\"");
    co_await NextFrame();
  }
  animator->AtClipEnd([over] { over.TrySet(); });
  co_await over;
}

void StageActorView::ReceiveClipEvent(const ClipEvent& event) {
  if (event.function == "OnIntroEndAnimationEvent" && introEnd) introEnd->TrySet();
  if (event.function == "OnOutroEndAnimationEvent" && outroEnd) outroEnd->TrySet();
}

void StageActorView::PlayDirect(const std::string& triggerName) {
  ResetTriggers(*animator, DirectTriggers());
  Sequence()
      .InsertCall(animationStateDelay, [this, triggerName] { animator->SetTrigger(triggerName); })
      .On(reactions);
}

void StageActorView::PlayProgress(int step) {
  const std::vector<std::string> acts = ProgressTriggers();
  if (acts.empty()) return;
  const int progress = std::clamp(currentProgress + step, 0, static_cast<int>(acts.size()) - 1);
  if (std::exchange(currentProgress, progress) != progress) PlayDirect(acts[progress]);
}

void CharacterStageView::Enabled() {
  if (Animator* animator = CharacterAnimator()) animator->SetNumber("StageID", stageId);
}

}  // namespace Vexo::Pimlo
