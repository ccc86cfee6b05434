#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/motion/animator.h"

namespace Vexo::Pimlo {

// Helpers for driving an Animator and waiting for it.

// Ends when the animator is in that state or is destroyed, or when the token is cancelled.
Task<> AwaitState(Handle<Animator> animator, std::string state, CancelToken token = CancelToken());
// Plays a state and ends with its clip. When the token is cancelled, it ends early and without an error.
Task<> PlayAnimationAndAwait(Handle<Animator> animator, std::string state, CancelToken token = CancelToken());

// Sets the trigger after the delay, if the animator still exists.
void SetTrigger(Handle<Animator> animator, std::string trigger, float delaySeconds);
void ResetTriggers(Animator& animator, const std::vector<std::string>& triggers);
bool HasTrigger(const Animator& animator, std::string_view trigger);
// Returns the names that are both a state and a trigger.
std::vector<std::string> GetAnimationStatesWithMatchingTriggers(const Animator* animator);

}  // namespace Vexo::Pimlo
