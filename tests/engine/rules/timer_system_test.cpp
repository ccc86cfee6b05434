#include "engine/rules/timer_system.h"

#include <gtest/gtest.h>

namespace Vexo::Dedoduva {
namespace {

TEST(CountDown, LastsWholeTicksInSinglePrecision) {
  const struct {
    float seconds;
    int ticks;
  } cases[] = {{1 / 60.0f, 1}, {0.025f, 2}, {0.05f, 3}, {0.175f, 11}, {0.2f, 13}, {0.4f, 24},
               {0.5f, 30},     {0.7f, 42},  {1, 61},    {1.1f, 67},   {1.6f, 97}, {2, 121}};
  for (const auto& [seconds, ticks] : cases) {
    Contexts contexts;
    const auto system = CountDown(DedoduvaMatcher::MainTimer)({{}, contexts, contexts.dedoduva});
    DedoduvaEntity* token = contexts.dedoduva.CreateEntity();
    token->AddMainTimer(seconds);
    int passed = 0;
    while (token->HasMainTimer()) {
      dynamic_cast<Ecs::IExecuteSystem&>(*system).Execute();
      passed++;
    }
    EXPECT_EQ(passed, ticks) << seconds;
  }
}

// An end may put its timer back, and may take others with it that wait in the same tick.
TEST(CountDown, LetsItsEndChangeTheOthers) {
  Contexts contexts;
  DedoduvaContext& context = contexts.dedoduva;
  const TimerEnd end = [](DedoduvaContext&, DedoduvaEntity* entity) {
    entity->AddOutOfTurnsTimer(1.0f);
    if (entity->HasLocation()) entity->Location().square->Destroy();
  };
  const auto system = CountDown(DedoduvaMatcher::OutOfTurnsTimer, end)({{}, contexts, context});
  DedoduvaEntity* first = context.CreateEntity();
  DedoduvaEntity* second = context.CreateEntity();
  first->AddOutOfTurnsTimer(0.01f);
  first->AddLocation(second);
  second->AddOutOfTurnsTimer(0.01f);
  dynamic_cast<Ecs::IExecuteSystem&>(*system).Execute();
  EXPECT_EQ(first->OutOfTurnsTimer().secondsLeft, 1);
  EXPECT_FALSE(second->IsAlive());
}

}  // namespace
}  // namespace Vexo::Dedoduva
