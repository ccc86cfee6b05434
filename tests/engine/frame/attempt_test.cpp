/*
 * Checks how an attempt's outcome is judged, how events and messages reach their listeners, and
 * how timers are replaced. The last two use a collector to see whether a write wakes anybody.
 */
#include "engine/frame/attempt.h"

#include <gtest/gtest.h>

#include "engine/ecs/collector.h"
#include "engine/frame/timers.h"
#include "platform/base/error.h"

namespace Vexo::Dedoduva {

TEST(Attempt, IsWonWithBothBitsAndLostWithoutAny) {
  Contexts contexts;
  contexts.dedoduva.SetSessionOutcome();
  // The two bits are 4 and 8. With both the level is won, even if a lower bit is set as in 13;
  // with one of them alone it is still open. Without them 1, 2 and 3 mean lost, and 0 means
  // undecided.
  const struct {
    int outcome;
    bool won, lost;
  } outcomes[] = {{0, false, false}, {1, false, true},  {2, false, true},  {3, false, true},
                  {4, false, false}, {8, false, false}, {12, true, false}, {13, true, false}};
  for (const auto& [outcome, won, lost] : outcomes) {
    contexts.dedoduva.SessionOutcome().outcome = static_cast<OutcomeType>(outcome);
    EXPECT_EQ(IsLevelWon(contexts.dedoduva), won) << outcome;
    EXPECT_EQ(IsLevelLost(contexts.dedoduva), lost) << outcome;
    EXPECT_EQ(IsLevelOver(contexts.dedoduva), won || lost) << outcome;
  }
}

TEST(Attempt, TellsTheGameOfEachKindOfEventOnce) {
  Contexts contexts;
  DedoduvaContext& context = contexts.dedoduva;
  context.SetStageEvents();
  context.SetMessages();
  // Made after both components were set, so setting them does not count as a wake-up.
  Ecs::BaseCollector woken(context, {Added(DedoduvaMatcher::StageEvents), Added(DedoduvaMatcher::Messages)});

  AddStageEvent(context, GoalType::Mechanical, 3);
  EXPECT_EQ(woken.Entities().size(), 1u);
  woken.Clear();
  // The second event of the same kind overwrites the parameter, 3 becoming 2, but wakes nobody.
  AddStageEvent(context, GoalType::Mechanical, 2);
  EXPECT_TRUE(woken.Empty());
  const DedoduvaMessage* event = context.StageEvents().events.Find("GoalTypeMechanical");
  ASSERT_NE(event, nullptr);
  EXPECT_EQ(event->parameter, 2);
  EXPECT_EQ(event->enumValue, EnumValue(GoalType::Mechanical));

  AddMessage(context, BlasterType::Bomb, 0);
  AddMessage(context, FaceColor::Clumsy, 0);
  EXPECT_EQ(woken.Entities().size(), 1u);
  EXPECT_NE(context.Messages().queue[0].enumValue, context.Messages().queue[1].enumValue)
      << "both have the number 3";
}

TEST(Timers, AreNeverShortened) {
  Contexts contexts;
  DedoduvaEntity* square = contexts.dedoduva.CreateEntity();
  Ecs::BaseCollector woken(contexts.dedoduva, {Added(DedoduvaMatcher::BlockSectionTimer)});
  // 0.4 leaves the longer 0.6 in place, and 0.8 replaces it. The collector is woken in each case,
  // even when the time stays as it was.
  for (const auto& [seconds, expected] : {std::pair(0.6f, 0.6f), {0.4f, 0.6f}, {0.8f, 0.8f}}) {
    woken.Clear();
    ReplaceTimerWithMaxValue(square, DedoduvaMatcher::BlockSectionTimer, seconds);
    EXPECT_EQ(square->BlockSectionTimer().secondsLeft, expected);
    EXPECT_FALSE(woken.Empty());
  }
  // Position is a component without a time to compare, so it is refused.
  EXPECT_THROW(ReplaceTimerWithMaxValue(square, DedoduvaMatcher::Position, 1), Error);
}

}  // namespace Vexo::Dedoduva
