#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/motion/animator.h"

namespace Vexo::Pimlo {

// Helpers for driving an Animator and waiting for it.

// Ends when the animator is in that state or is destroyed, or when the token is cancelled.
Platform::Task<> AwaitState(Platform::Handle<Platform::Animator> animator, std::string state,
                            Platform::CancelToken token = Platform::CancelToken());
// Plays a state and ends with its clip. When the token is cancelled, it ends early and without an error.
Platform::Task<> PlayAnimationAndAwait(Platform::Handle<Platform::Animator> animator, std::string state,
                                       Platform::CancelToken token = Platform::CancelToken());

// Sets the trigger after the delay, if the animator still exists.
void SetTrigger(Platform::Handle<Platform::Animator> animator, std::string trigger, float delaySeconds);
void ResetTriggers(Platform::Animator& animator, const std::vector<std::string>& triggers);
bool HasTrigger(const Platform::Animator& animator, std::string_view trigger);
// Returns the names that are both a state and a trigger.
std::vector<std::string> GetAnimationStatesWithMatchingTriggers(const Platform::Animator* animator);

}  // namespace Vexo::Pimlo
