#include "engine/frame/level/board_setup.h"
#include "engine/frame/level/obstacle_layers.h"
#include "engine/frame/level/square_objects.h"
#include "engine/frame/ports.h"
#include "engine/frame/random.h"
#include "engine/frame/systems.h"

// What an attempt begins with.
namespace Vexo::Dedoduva {

namespace {

using Step = void (*)(const EngineParts& engine);

// Runs one step of the setup, once, before the first tick.
class SetupSystem : public Ecs::IInitializeSystem {
 public:
  SetupSystem(const EngineParts& engine, Step step) : engine(engine), step(step) {}
  void Initialize() override { step(engine); }

 private:
  const EngineParts& engine;
  Step step;
};

MakeSystem AtStart(Step step) {
  return [step](const EngineParts& engine) { return std::make_unique<SetupSystem>(engine, step); };
}

void InitTurns(const EngineParts& engine) {
  engine.context.SetSafeTurns(engine.turns);
  engine.context.SetProcessedTurns(engine.turns);
}

void InitRandom(const EngineParts& engine) {
  engine.context.SetRandom(std::make_shared<SeededRandom>(engine.seed), engine.seed);
}

void InitTokenFaces(const EngineParts& engine) { engine.context.SetGenericTokenFaces(engine.colorMapping); }

// The pools from which spawners draw, in the colours of this attempt.
void InitWeightPool(const EngineParts& engine) {
  Core::WeightPool pools;
  Core::DonutTracking tracking;
  for (const Weights& weights : engine.level->weights) {
    std::vector<FaceColor>& colors = pools.pools.emplace_back();
    for (const TokenTypeConfig& color : weights.pool)
      for (int i = 0; i < color.amount; i++) colors.push_back(engine.colorMapping[color.subType]);

    const ParameterWeightConfig& obstacle = weights.parameterWeight;
    pools.obstacleProbabilities.push_back(
        {.probability = obstacle.probability,
         .parameterDefinition = FindTokenParameterDefinition(obstacle.obstacleSymbol),
         .hp = obstacle.hp});

    const SpecialTokenWeightConfig& special = weights.specialTokenWeight;
    pools.specialProbabilities.push_back({.probability = special.probability,
                                          .first = FindSquareObjectDefinition(special.first.symbol),
                                          .second = FindSquareObjectDefinition(special.second.symbol),
                                          .balance = special.balance,
                                          .firstArg = special.first.index,
                                          .secondArg = special.second.index});

    DonutWeightPoolEntry& donuts = pools.donutSettings.emplace_back();
    for (const DonutWeightConfig& donut : weights.donutsWeigh.donutConfigs) {
      donuts.donutValues[donut.donutFace] = donut.fillUpValue;
      tracking.donuts[donut.donutFace] = 0;
    }
  }
  engine.context.SetWeightPool(std::move(pools));
  engine.context.SetDonutTracking(std::move(tracking));
}

void InitGoals(const EngineParts& engine) {
  std::vector<DedoduvaEntity*> goals;
  for (const GoalConfig& config : engine.goals) {
    DedoduvaEntity* goal = goals.emplace_back(engine.context.CreateEntity());
    goal->AddGoalProgress(0, config.amount);
    goal->AddGoalDefinition(config.type);
    if (engine.ui) engine.ui->SetUpGoal(goal);
  }
  engine.context.SetAllGoals(std::move(goals));
}

// A spawner gives as many tokens as the pool of its square says. The board stands by then.
void InitSpawnerRefillAmount(const EngineParts& engine) {
  for (DedoduvaEntity* spawner : engine.context.GetGroup(DedoduvaMatcher::Spawner)) {
    const int pool = spawner->Outlet().mainSquare->WeightPoolIndex().index;
    spawner->Spawner().refillAmount = engine.level->weights[pool].refillAmount;
  }
}

// Drops the messages of the last tick: the game has read them by then.
class ResetMessagesSystem : public Ecs::IInitializeSystem, public Ecs::IExecuteSystem {
 public:
  explicit ResetMessagesSystem(const EngineParts& engine) : context(engine.context) {}

  void Initialize() override { context.SetMessages(); }
  void Execute() override { context.Messages().queue.clear(); }

 private:
  DedoduvaContext& context;
};

}  // namespace

const MakeSystem Systems::makeInitTurnSystem = AtStart(InitTurns);
const MakeSystem Systems::makeInitRandomSystem = AtStart(InitRandom);
const MakeSystem Systems::makeInitGenericTokenFaces = AtStart(InitTokenFaces);
const MakeSystem Systems::makeInitWeightPoolSystem = AtStart(InitWeightPool);
const MakeSystem Systems::makeInitGoalSystem = AtStart(InitGoals);
const MakeSystem Systems::makeSimpleGridSetup =
    AtStart([](const EngineParts& engine) { SetUpBoard(engine.context, *engine.level); });
const MakeSystem Systems::makeInitSpawnerRefillAmountSystem = AtStart(InitSpawnerRefillAmount);
const MakeSystem Systems::makeStageEventSystem =
    AtStart([](const EngineParts& engine) { engine.context.SetStageEvents(); });
const MakeSystem Systems::makeResetMessagesSystem = Make<ResetMessagesSystem>;
const MakeSystem Systems::makeInitMessagesCollectorSystem =
    AtStart([](const EngineParts& engine) { engine.context.SetMessagesCollector(); });
const MakeSystem Systems::makeInitLevelFeaturesSystem =
    AtStart([](const EngineParts& engine) { NoteLevelFeatures(engine.context); });
const MakeSystem Systems::makeInitPowerUpSystem =
    AtStart([](const EngineParts& engine) { engine.contexts.input.SetPowerUp(); });

}  // namespace Vexo::Dedoduva
