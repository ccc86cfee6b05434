#include "ui/motion/animator_helpers.h"

#include "platform/async/run.h"

namespace Vexo::Pimlo {

Task<> AwaitState(Handle<Animator> animator, std::string state, CancelToken token) {
  while (animator && animator->State() != state && !token.IsCancelled()) co_await NextFrame();
}

Task<> PlayAnimationAndAwait(Handle<Animator> animator, std::string state, CancelToken token) {
  if (!animator) co_return;
  animator->Play(state);
  co_await AwaitState(animator, state, token);
  if (!animator) co_return;
  const float length = animator->StateLength() * animator->StateSpeed() * animator->Speed();
  try {
    co_await Seconds(length, token);
  } catch (const Cancelled&) {
  }
}

static Task<> SetTriggerLater(Handle<Animator> animator, std::string trigger, float seconds) {
  co_await Seconds(seconds);
  if (animator) animator->SetTrigger(trigger);
}

void SetTrigger(Handle<Animator> animator, std::string trigger, float delaySeconds) {
  SetTriggerLater(std::move(animator), std::move(trigger), delaySeconds).Detach();
}

void ResetTriggers(Animator& animator, const std::vector<std::string>& triggers) {
  for (const std::string& trigger : triggers) animator.ResetTrigger(trigger);
}

bool HasTrigger(const Animator& animator, std::string_view trigger) {
  for (const Animator::Parameter& parameter : animator.Parameters())
    if (parameter.name == trigger) return true;
  return false;
}

std::vector<std::string> GetAnimationStatesWithMatchingTriggers(const Animator* animator) {
  std::vector<std::string> names;
  if (!animator) return names;
  for (const Animator::Parameter& parameter : animator->Parameters())
    if (parameter.kind == ParameterKind::Trigger && animator->HasState(parameter.name))
      names.push_back(parameter.name);
  return names;
}

}  // namespace Vexo::Pimlo
