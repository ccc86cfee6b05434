/*
 * Counts timers down by a fixed step per tick and removes those that have run out. One system
 * class serves every kind of timer; the kinds differ only in the component and in an optional
 * function called at the end. Removal is itself a signal, to which other systems can react.
 */
#include "engine/rules/timer_system.h"

#include "engine/frame/constants.h"
#include "engine/frame/token_helpers.h"

namespace Vexo::Dedoduva {

namespace {

class TimerSystem : public Ecs::GroupSystem<DedoduvaEntity> {
 public:
  TimerSystem(DedoduvaContext& context, DedoduvaMatcher::Component timer, TimerEnd end)
      : GroupSystem(context.GetGroup(timer)), context(context), timer(timer), end(end) {}

  void Execute() override {
    for (DedoduvaEntity* entity : group) {
      // The end of an earlier timer in this loop may have removed this one.
      if (!entity->Has(timer)) continue;
      float& secondsLeft = entity->Get<Timer>(timer).secondsLeft;
      // With a step of 0.02, for example, 0.05 seconds become 0.03, 0.01 and -0.01, so the timer
      // ends in the third tick.
      secondsLeft -= DedoduvaConstants::secondsPerTick;
      if (secondsLeft > 0) continue;
      // Removed before the call, so that a timer which `end` adds again is not lost. `secondsLeft`
      // must not be used from here on.
      entity->Remove(timer);
      if (end) end(context, entity);
    }
  }

 private:
  DedoduvaContext& context;
  DedoduvaMatcher::Component timer;
  TimerEnd end;
};

void EndMatchBuffer(DedoduvaContext&, DedoduvaEntity* token) {
  if (token->MatchableIndicator()) token->SetCheck(true);
}

void EndArrivalMatchDelay(DedoduvaContext& context, DedoduvaEntity* token) {
  AddCheckAndBuffer(token, context);
}

// The outcome belongs to the context, not to the entity. It is copied so that the callback can't
// change it underway, and removed only after the callback has returned.
void EndShuffleOutcome(DedoduvaContext& context, DedoduvaEntity*) {
  const Core::ShuffleOutcome outcome = context.ShuffleOutcome();
  outcome.shuffleCallback(outcome.shuffledFaceColorShapes, false);
  context.RemoveShuffleOutcome();
}

}  // namespace

MakeSystem CountDown(DedoduvaMatcher::Component timer, TimerEnd end) {
  return [=](const EngineParts& engine) { return std::make_unique<TimerSystem>(engine.context, timer, end); };
}

// These three have no end function; the removal of the component is their whole effect.
const MakeSystem Systems::makeMainTimer = CountDown(DedoduvaMatcher::MainTimer);
const MakeSystem Systems::makeLineProtectionTimer = CountDown(DedoduvaMatcher::LineProtectionTimer);
const MakeSystem Systems::makeBlockSectionTimer = CountDown(DedoduvaMatcher::BlockSectionTimer);
const MakeSystem Systems::makeMatchBufferTimer = CountDown(DedoduvaMatcher::MatchBufferTimer, EndMatchBuffer);
const MakeSystem Systems::makeArrivalMatchDelay =
    CountDown(DedoduvaMatcher::ArrivalMatchDelay, EndArrivalMatchDelay);
const MakeSystem Systems::makeShuffleOutcomeTimer =
    CountDown(DedoduvaMatcher::ShuffleOutcomeTimer, EndShuffleOutcome);

}  // namespace Vexo::Dedoduva
