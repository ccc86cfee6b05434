#pragma once

#include "platform/motion/animated.h"
#include "platform/motion/clip.h"

namespace Vexo {

// An Animator is a state machine that plays a clip for each state. Its states and rules are authored as
// AnimatorStates.

struct AnimatorState {
  std::string name;
  Asset<Clip> clip;
  float speed = 1;
  bool loop = false;

  void Fields(FieldVisitor& f);
};

// When to leave a state for another: on a trigger, on the value of a flag or a number, or at the end of the
// clip.
struct AnimatorRule {
  std::string from;  // empty: from any state
  std::string to;
  std::string trigger, flag, number;  // at most one is set; with none, the rule fires at the clip's end
  int value = 1;                      // the value that the flag or number must have

  void Fields(FieldVisitor& f);
};

// The animator begins in the first state. In each frame it follows the first rule that fits, if any.
//
//   {"states": [{"name": "Idle", "clip": "arrow/idle", "loop": true},
//               {"name": "Show", "clip": "arrow/show"}],
//    "rules": [{"from": "Idle", "trigger": "Show", "to": "Show"},
//              {"from": "Show", "to": "Idle"}]}
struct AnimatorStates {
  std::vector<AnimatorState> states;
  std::vector<AnimatorRule> rules;
  // The first moment of this clip is shown whenever a state is entered, so that a clip that was cut short
  // leaves nothing out of place. Without it, a property stays where the last clip has left it.
  Asset<Clip> rest;

  void Fields(FieldVisitor& f);
};

ENUMERATION(ParameterKind, ByName, Trigger, Flag, Number);

// Whenever the animator becomes active, it starts again in its first state, without pending triggers.
class Animator final : public Animated {
 public:
  struct Parameter {
    std::string name;
    ParameterKind kind;
    int value = 0;
  };

  void Fields(FieldVisitor& f) override;

  void SetTrigger(std::string_view name) { Set(name, ParameterKind::Trigger, 1); }
  void ResetTrigger(std::string_view name) { Set(name, ParameterKind::Trigger, 0); }
  void SetFlag(std::string_view name, bool on) { Set(name, ParameterKind::Flag, on); }
  void SetNumber(std::string_view name, int value) { Set(name, ParameterKind::Number, value); }
  // Tells whether a trigger was set and no rule has used it yet.
  bool IsPending(std::string_view trigger) const;
  // Returns the parameters that the rules use.
  const std::vector<Parameter>& Parameters() const { return parameters; }

  // Enters a state immediately and plays it from the beginning. The form "Layer.State" works too. An unknown
  // state logs a warning, and is entered with a length of 0.
  void Play(std::string_view state);
  bool HasState(std::string_view name) const { return FindState(name) != nullptr; }
  const std::string& State() const { return stateName; }
  float StateLength() const { return present.Length(); }
  float StateSpeed() const { return stateSpeed; }
  // Returns the length of the first clip that is listed.
  float FirstClipLength() const;

  float Speed() const { return speed; }
  void SetSpeed(float newSpeed) { speed = newSpeed; }

  // The function is called once, when the current clip ends or its state is left. It is not called while the
  // animator stands still.
  void AtClipEnd(std::function<void()> call) { atClipEnd.push_back(std::move(call)); }

 private:
  void Created() override;
  void Enabled() override;
  void Animate(float seconds) override;

  void Set(std::string_view name, ParameterKind kind, int value);
  const AnimatorState* FindState(std::string_view name) const;
  const Asset<Clip>& ClipOf(const AnimatorState& state) const;
  void Enter(std::string_view name);
  void FollowRules(bool clipIsOver);
  bool Fits(const AnimatorRule& rule, bool clipIsOver) const;
  void TellClipEnd();

  Asset<AnimatorStates> chart;
  OrderedMap<std::string, Asset<Clip>> clips;  // by state name; each replaces that state's own clip
  float speed = 1;

  std::vector<Parameter> parameters;
  std::string stateName;
  float stateSpeed = 1;
  RunningClip present;
  std::uint64_t entered = 0;  // the frame in which the state was entered
  int entries = 0;
  std::vector<std::function<void()>> atClipEnd;
};

}  // namespace Vexo
