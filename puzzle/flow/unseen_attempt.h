#pragma once

#include <memory>
#include <optional>

#include "engine/frame/engine.h"
#include "engine/frame/input/recording.h"
#include "engine/frame/stand_in_ui.h"
#include "puzzle/flow/pursuits_collector.h"

namespace Vexo::Pimlo {

// What an attempt has come to.
struct AttemptResult {
  Amounts<EnumValue> messages;  // the engine's counts
  PursuitCounts pursuits;
  int turnsLeft = 0;
};

// Plays a won attempt once more, from its recording and without a screen. No input counts after the last
// goal, so the recording already says how the attempt will end, while on the screen the blasters that are
// left still go off one by one. The win can thus be saved before the player has seen it.
class UnseenAttempt {
 public:
  // Call this in the tick in which the shown attempt has met its last goal. The recording must outlive this
  // object.
  UnseenAttempt(const Dedoduva::DedoduvaRecording& recording, const Dedoduva::DedoduvaContext& shown);

  // Plays so many ticks more, or fewer if the attempt ends.
  void Play(int ticks);
  void PlayToTheEnd();
  bool IsOver() const { return state != State::Playing; }
  // The result is null until the attempt has ended, and for good if it has gone another way than the shown
  // one.
  std::optional<AttemptResult> Result() const;

 private:
  enum class State { Playing, Won, Strayed };

  const Dedoduva::DedoduvaContext& Context() const { return engine.contexts.dedoduva; }
  void PlayTick();
  bool HasStrayed() const;

  // What the shown attempt had counted when it met its last goal.
  const int lastGoalTick;
  const Amounts<EnumValue> lastGoalMessages;

  Dedoduva::DebuggingInputProvider inputs;
  Dedoduva::StandInUI ui;
  PursuitCounts pursuits;
  State state = State::Playing;
  Dedoduva::Engine engine;
};

}  // namespace Vexo::Pimlo
