#pragma once

#include "platform/motion/animated.h"
#include "platform/motion/clip.h"

namespace Vexo::Platform {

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
  std::string trigger, flag, number;  // one of them, or none for the end of the clip
  int value = 1;                      // of the flag or the number

  void Fields(FieldVisitor& f);
};

// The states of an animator; the first is where it begins. The first rule that fits wins, once in a frame.
//
//   {"states": [{"name": "Idle", "clip": "arrow/idle", "loop": true},
//               {"name": "Show", "clip": "arrow/show"}],
//    "rules": [{"from": "Idle", "trigger": "Show", "to": "Show"},
//              {"from": "Show", "to": "Idle"}]}
struct AnimatorStates {
  std::vector<AnimatorState> states;
  std::vector<AnimatorRule> rules;
  // Its first moment is shown whenever a state is entered, so that a clip that was cut short leaves nothing
  // out of place. Without it, a property stays where the last clip has left it.
  Asset<Clip> rest;

  void Fields(FieldVisitor& f);
};

ENUMERATION(ParameterKind, ByName, Trigger, Flag, Number);

// Goes from state to state and plays the clip of each. Becoming active it begins anew, without pending
// triggers.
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
  // Whether a trigger was set and has not led anywhere yet.
  bool IsPending(std::string_view trigger) const;
  // Those that the rules ask for.
  const std::vector<Parameter>& Parameters() const { return parameters; }

  // At once, from its beginning. "Layer.State" is understood too. One that doesn't exist is a warning, and is
  // entered all the same, with no length.
  void Play(std::string_view state);
  bool HasState(std::string_view name) const { return FindState(name) != nullptr; }
  const std::string& State() const { return stateName; }
  float StateLength() const { return present.Length(); }
  float StateSpeed() const { return stateSpeed; }
  // Of the first clip that is listed.
  float FirstClipLength() const;

  float Speed() const { return speed; }
  void SetSpeed(float newSpeed) { speed = newSpeed; }

  // Called once, when the present clip ends or its state is left. An animator that stands still doesn't call.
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
  OrderedMap<std::string, Asset<Clip>> clips;  // by the name of a state: played in the place of its own clip
  float speed = 1;

  std::vector<Parameter> parameters;
  std::string stateName;
  float stateSpeed = 1;
  RunningClip present;
  std::uint64_t entered = 0;  // in which frame
  int entries = 0;
  std::vector<std::function<void()>> atClipEnd;
};

}  // namespace Vexo::Platform
