#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/motion/animator.h"

namespace Vexo::Pimlo {

// Ends when the animator is in that state or gone, or when nobody wants to know any more.
Platform::Task<> AwaitState(Platform::Handle<Platform::Animator> animator, std::string state,
                            Platform::CancelToken token = Platform::CancelToken());
// Plays a state and ends with its clip. Cancelled, it ends early and without an error.
Platform::Task<> PlayAnimationAndAwait(Platform::Handle<Platform::Animator> animator, std::string state,
                                       Platform::CancelToken token = Platform::CancelToken());

// Some seconds later, if the animator is still there.
void SetTrigger(Platform::Handle<Platform::Animator> animator, std::string trigger, float delaySeconds);
void ResetTriggers(Platform::Animator& animator, const std::vector<std::string>& triggers);
bool HasTrigger(const Platform::Animator& animator, std::string_view trigger);
// The triggers that are called like a state.
std::vector<std::string> GetAnimationStatesWithMatchingTriggers(const Platform::Animator* animator);

}  // namespace Vexo::Pimlo
