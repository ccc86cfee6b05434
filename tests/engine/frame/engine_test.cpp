/*
 * Runs an engine on a quiet level and counts, through a system added by the setup, how often it
 * ticks and starts. The counters live in the fixture and the added system holds references to
 * them, so an engine must not outlive its test. Building the engine runs one tick. After that
 * BeginPlay must come before Frame turns seconds into ticks, while RunFrame is given the number of
 * ticks itself.
 */
#include "engine/frame/engine.h"

#include <gtest/gtest.h>

#include "engine/frame/systems.h"
#include "tests/engine/support/play.h"

namespace Vexo::Dedoduva {
namespace {

class CountTicks : public Ecs::IExecuteSystem, public IStartSystem {
 public:
  CountTicks(int& ticks, int& starts) : ticks(ticks), starts(starts) {}
  void Execute() override { ticks++; }
  void Start() override { starts++; }

 private:
  int& ticks;
  int& starts;
};

class EngineTest : public testing::Test {
 protected:
  EngineSetup MakeSetup() {
    LevelConfig level = QuietLevel();
    Put(level, {7, 7}, "B3");
    return {.level = std::make_shared<LevelConfig>(level),
            .turns = 10,
            .additionalSystems = {
                [this](const EngineParts&) { return std::make_unique<CountTicks>(ticks, starts); }}};
  }

  int ticks = 0;
  int starts = 0;
};

TEST_F(EngineTest, TurnsFramesIntoTicks) {
  Engine engine(MakeSetup());
  EXPECT_EQ(ticks, 1);
  engine.Frame(1);
  EXPECT_EQ(ticks, 1) << "before play has begun";

  engine.BeginPlay();
  // At 60 ticks a second the running total is 1.5, 2.5, 3.5, 4.1, 4.7 and 34.7. Rounded, with
  // halves to even, that is 2, 2, 4, 4, 5 and 35, and the ticks expected here are the differences.
  const struct {
    float seconds;
    int ticks;
  } frames[] = {{0.025f, 2}, {1 / 60.0f, 0}, {1 / 60.0f, 2}, {0.01f, 0}, {0.01f, 1}, {0.5f, 30}};
  for (const auto& [seconds, expected] : frames) {
    const int before = ticks;
    engine.Frame(seconds);
    EXPECT_EQ(ticks - before, expected) << seconds;
  }
  engine.SetSpeed(50);
  const int before = ticks;
  engine.Frame(1 / 60.0f);
  EXPECT_EQ(ticks - before, 50);
}

TEST_F(EngineTest, StartsWhenNoTutorialHoldsTheInput) {
  Engine engine(MakeSetup());
  engine.contexts.input.SetOverrideInput();
  engine.BeginPlay();
  engine.RunFrame(3);
  EXPECT_EQ(starts, 0);
  engine.contexts.input.RemoveOverrideInput();
  engine.RunFrame(1);
  engine.RunFrame(1);
  EXPECT_EQ(starts, 1);
}

TEST_F(EngineTest, MayBeDestroyedWhenItTellsTheEnd) {
  EngineSetup setup = MakeSetup();
  setup.additionalSystems.push_back([](const EngineParts& engine) -> std::unique_ptr<Ecs::ISystem> {
    struct EndIt : Ecs::IExecuteSystem {
      explicit EndIt(const EngineParts& engine) : engine(engine) {}
      void Execute() override {
        // Holds again on each tick from 5 to 11, yet the test expects one outcome to be told.
        if (engine.context.Tick().current > 4) engine.callbacks.endDedoduva(OutcomeType::OutOfTurns);
      }
      const EngineParts& engine;
    };
    return std::make_unique<EndIt>(engine);
  });
  std::unique_ptr<Engine> engine;
  std::vector<OutcomeType> ends;
  setup.callbacks.endDedoduva = [&](OutcomeType how) {
    ends.push_back(how);
    engine.reset();
  };
  engine = std::make_unique<Engine>(setup);
  engine->BeginPlay();
  while (engine) engine->RunFrame(10);
  EXPECT_EQ(ends, std::vector{OutcomeType::OutOfTurns});
  // The tick from building the engine and the ten of RunFrame, although the end was called at tick
  // 5.
  EXPECT_EQ(ticks, 11) << "the frame was finished first";
}

}  // namespace
}  // namespace Vexo::Dedoduva
