#include "puzzle/flow/unseen_attempt.h"

namespace Vexo::Pimlo {

using Dedoduva::DedoduvaContext;
using Dedoduva::OutcomeType;

// The blasters that are left take seconds. An attempt that is not over by then has gone astray.
static constexpr int mostTicksAfterLastGoal = 36000;

UnseenAttempt::UnseenAttempt(const Dedoduva::DedoduvaRecording& recording, const DedoduvaContext& shown)
    : lastGoalTick(shown.Tick().current),
      lastGoalMessages(shown.MessagesCollector().values),
      inputs(recording.events),
      engine({.level = recording.level,
              .levelId = recording.levelId.value_or(""),
              .seed = recording.seed,
              .turns = recording.turns,
              .activeBoosters = recording.activeBoosters,
              .inputProvider = &inputs,
              .ui = &ui,
              .additionalSystems = {MakePursuitsCollectorSystem(pursuits)},
              // An attempt may have been lost before, and gone on with extra turns.
              .callbacks = {.endDedoduva = [this](OutcomeType outcome) {
                if (IntersectsWith(outcome, OutcomeType::Win)) state = State::Won;
              }}}) {
  engine.BeginPlay();
}

void UnseenAttempt::Play(int ticks) {
  for (; ticks > 0 && !IsOver(); ticks--) PlayTick();
}

void UnseenAttempt::PlayToTheEnd() {
  while (!IsOver()) PlayTick();
}

void UnseenAttempt::PlayTick() {
  engine.RunFrame(1);
  if (HasStrayed()) state = State::Strayed;
}

bool UnseenAttempt::HasStrayed() const {
  const int tick = Context().Tick().current;
  if (tick < lastGoalTick) return IsOver();
  if (tick == lastGoalTick) return Context().MessagesCollector().values != lastGoalMessages;
  return tick > lastGoalTick + mostTicksAfterLastGoal;
}

std::optional<AttemptResult> UnseenAttempt::Result() const {
  if (state != State::Won) return std::nullopt;
  return AttemptResult{Context().MessagesCollector().values, pursuits, Context().SafeTurns().amount};
}

}  // namespace Vexo::Pimlo
