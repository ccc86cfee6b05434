#include <benchmark/benchmark.h>

#include "engine/ecs/system_list.h"
#include "engine/entities/contexts.h"
#include "engine/frame/factory.h"

// What the rules pay for every tick and every change, before they do anything.
namespace Vexo::Dedoduva {
namespace {

class Waiting : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  Waiting(DedoduvaContext& context, int component) : ReactiveSystem(context, {Added(component)}) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& entities) override {
    benchmark::DoNotOptimize(entities.data());
  }
};

// A board at rest with as many systems as the game has, nearly all of them reactive.
struct Idle {
  Contexts contexts;
  Ecs::SystemList systems;
  std::vector<DedoduvaEntity*> tokens;

  Idle() {
    for (int i = 0; i < 79; ++i) systems.Add(std::make_unique<Waiting>(contexts.dedoduva, 2 * i));
    for (int i = 0; i < 64; ++i) {
      CreateSquare(contexts.dedoduva, i / 8, i % 8);
      tokens.push_back(CreateBaseToken(contexts.dedoduva));
      tokens.back()->AddPosition(0.f, 0.f);
    }
    systems.Execute();
  }
};

void IdleTick(benchmark::State& state) {
  Idle idle;
  for (auto _ : state) idle.systems.Execute();
}
BENCHMARK(IdleTick);

// All tokens fall: each is replaced, collected and handed to a system.
void TickWithEverythingMoving(benchmark::State& state) {
  Idle idle;
  idle.systems.Add(std::make_unique<Waiting>(idle.contexts.dedoduva, DedoduvaMatcher::Position));
  float y = 0;
  for (auto _ : state) {
    y += 0.1f;
    for (DedoduvaEntity* token : idle.tokens) token->ReplacePosition(0.f, y);
    idle.systems.Execute();
  }
}
BENCHMARK(TickWithEverythingMoving);

void CreateAndDestroyToken(benchmark::State& state) {
  Idle idle;
  int count = 0;
  for (auto _ : state) {
    CreateBaseToken(idle.contexts.dedoduva)->Destroy();
    if (++count % 1000 != 0) continue;
    idle.systems.Execute();  // lets go of what was collected
    idle.contexts.Reset();
  }
}
BENCHMARK(CreateAndDestroyToken);

}  // namespace
}  // namespace Vexo::Dedoduva
