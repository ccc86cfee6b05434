/*
 * Plays the clip of the current state and moves between states by rules. Created gathers the
 * parameters that the rules name, and the setters only store values in them. Animate advances the
 * clip, sends its events and then looks for a rule that fits. Every change of state goes through
 * Enter, which raises a count by which Animate notices that a callback has changed the state
 * meanwhile.
 */
#include "platform/motion/animator.h"

#include <algorithm>

#include "platform/async/guard.h"
#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace Vexo {

void AnimatorState::Fields(FieldVisitor& f) { f.Each(NAMED(name, clip, speed, loop)); }

void AnimatorRule::Fields(FieldVisitor& f) { f.Each(NAMED(from, to, trigger, flag, number, value)); }

void AnimatorStates::Fields(FieldVisitor& f) { f.Each(NAMED(states, rules, rest)); }

void Animator::Fields(FieldVisitor& f) {
  f("states", chart);
  f.Each(NAMED(clips, speed));
}

void Animator::Created() {
  if (!chart) return;
  const auto add = [&](const std::string& name, ParameterKind kind) {
    const auto isSame = [&](const Parameter& parameter) { return parameter.name == name; };
    // Rules can share a parameter. A name keeps the kind under which it is met first.
    if (!name.empty() && std::none_of(parameters.begin(), parameters.end(), isSame))
      parameters.push_back({name, kind});
  };
  for (const AnimatorRule& rule : chart->rules) {
    add(rule.trigger, ParameterKind::Trigger);
    add(rule.flag, ParameterKind::Flag);
    add(rule.number, ParameterKind::Number);
  }
}

void Animator::Enabled() {
  Animated::Enabled();
  // Flags and numbers keep their values while the animator is disabled.
  for (Parameter& parameter : parameters)
    if (parameter.kind == ParameterKind::Trigger) parameter.value = 0;
  if (chart && !chart->states.empty()) Enter(chart->states[0].name);
}

void Animator::Set(std::string_view name, ParameterKind kind, int value) {
  for (Parameter& parameter : parameters) {
    if (parameter.name != name || parameter.kind != kind) continue;
    parameter.value = value;
    return;
  }
  LogWarning(Owner().Path() + ": no rule asks for the " + ToLower(NameOf(kind)) + " \"" + std::string(name) +
             "\"");
}

bool Animator::IsPending(std::string_view trigger) const {
  return std::any_of(parameters.begin(), parameters.end(), [&](const Parameter& parameter) {
    return parameter.kind == ParameterKind::Trigger && parameter.name == trigger && parameter.value != 0;
  });
}

// Without a dot, rfind gives npos, and adding 1 wraps to 0, so the whole name is kept.
void Animator::Play(std::string_view state) { Enter(state.substr(state.rfind('.') + 1)); }

const AnimatorState* Animator::FindState(std::string_view name) const {
  if (!chart) return nullptr;
  for (const AnimatorState& state : chart->states)
    if (state.name == name) return &state;
  return nullptr;
}

const Asset<Clip>& Animator::ClipOf(const AnimatorState& state) const {
  const Asset<Clip>* own = clips.Find(state.name);
  return own ? *own : state.clip;
}

float Animator::FirstClipLength() const {
  if (!chart) return 0;
  for (const AnimatorState& state : chart->states)
    if (const Asset<Clip>& clip = ClipOf(state)) return clip->length;
  return 0;
}

void Animator::Enter(std::string_view name) {
  const AnimatorState* state = FindState(name);
  if (!state) LogWarning(Owner().Path() + " has no state \"" + std::string(name) + "\"");
  stateName = name;
  stateSpeed = state ? state->speed : 1;
  // Must come before the RunningClip is made, which shows its own first moment on top of this one.
  if (chart && chart->rest) ShowClip(this, chart->rest, 0);
  present = state ? RunningClip(Owner(), ClipOf(*state), state->loop) : RunningClip();
  entered = Run::Current().FrameNumber();
  entries++;
  // Comes last, so that a callback sees the new state and may itself call Play.
  TellClipEnd();
}

// Move stands left of the && so that the clip advances even in the frame of entry, when its end
// does not count yet.
void Animator::Animate(float seconds) {
  const int entry = entries;
  // A clip without a length still lasts until the next frame.
  const bool isOver = present.Move(seconds * speed * stateSpeed) && entered < Run::Current().FrameNumber();
  present.CallEvents();
  if (isOver && entry == entries) TellClipEnd();
  if (entry == entries) FollowRules(isOver);
}

void Animator::FollowRules(bool clipIsOver) {
  if (!chart) return;
  for (const AnimatorRule& rule : chart->rules) {
    if (!Fits(rule, clipIsOver)) continue;
    // Reset before Enter, whose callbacks may set the same trigger again; that new request must
    // survive.
    if (!rule.trigger.empty()) ResetTrigger(rule.trigger);
    Enter(rule.to);
    return;
  }
}

bool Animator::Fits(const AnimatorRule& rule, bool clipIsOver) const {
  if (!rule.from.empty() && rule.from != stateName) return false;
  if (!rule.trigger.empty()) return IsPending(rule.trigger);
  const std::string& asked = rule.flag.empty() ? rule.number : rule.flag;
  // A looping clip reaches its end too, once per round.
  if (asked.empty()) return clipIsOver;
  if (rule.from.empty() && rule.to == stateName) return false;  // it would begin anew in every frame
  // Parameters start at 0, so a rule with value 0 fits before anything is set.
  return std::any_of(parameters.begin(), parameters.end(), [&](const Parameter& parameter) {
    return parameter.name == asked && parameter.value == rule.value;
  });
}

void Animator::TellClipEnd() {
  // The list is emptied first, so a callback that is added during the loop waits for the next end.
  for (const std::function<void()>& call : std::exchange(atClipEnd, {})) Guard(call);
}

}  // namespace Vexo
