#include "engine/rules/timer_system.h"

#include "engine/frame/constants.h"

namespace Vexo::Dedoduva {

namespace {

class TimerSystem : public Ecs::GroupSystem<DedoduvaEntity> {
 public:
  TimerSystem(DedoduvaContext& context, DedoduvaMatcher::Component timer, TimerEnd end)
      : GroupSystem(context.GetGroup(timer)), context(context), timer(timer), end(end) {}

  void Execute() override {
    for (DedoduvaEntity* entity : group) {
      // An earlier end may have taken this one with it.
      if (!entity->Has(timer)) continue;
      float& secondsLeft = entity->Get<Timer>(timer).secondsLeft;
      secondsLeft -= DedoduvaConstants::secondsPerTick;
      if (secondsLeft > 0) continue;
      entity->Remove(timer);
      if (end) end(context, entity);
    }
  }

 private:
  DedoduvaContext& context;
  DedoduvaMatcher::Component timer;
  TimerEnd end;
};

}  // namespace

MakeSystem CountDown(DedoduvaMatcher::Component timer, TimerEnd end) {
  return [=](const EngineParts& engine) { return std::make_unique<TimerSystem>(engine.context, timer, end); };
}

void ListTimerSystem(SystemCatalog& systems) {
  systems.Add("MainTimer", CountDown(DedoduvaMatcher::MainTimer));
  systems.Add("LineProtectionTimer", CountDown(DedoduvaMatcher::LineProtectionTimer));
  systems.Add("BlockSectionTimer", CountDown(DedoduvaMatcher::BlockSectionTimer));
}

}  // namespace Vexo::Dedoduva
