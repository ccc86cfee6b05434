#include "engine/ecs/collector.h"

#include "engine/ecs/context.h"

namespace Vexo::Dedoduva::Ecs {

BaseCollector::BaseCollector(BaseContext& context, std::initializer_list<Trigger> triggers)
    : context(&context) {
  context.Register(this, triggers);
}

BaseCollector::~BaseCollector() { Deactivate(); }

void BaseCollector::Clear() {
  for (Entity* entity : entities) entity->collectors.Clear(number);
  entities.clear();
  sleeper.Clear();
}

void BaseCollector::Deactivate() {
  if (!context) return;
  Clear();
  context->Unregister(this);
  context = nullptr;
}

void BaseCollector::Wake(WakeBit bit) {
  sleeper = bit;
  if (!Empty()) bit.Set();
}

void BaseCollector::Take(Entity* entity) {
  if (entities.empty()) sleeper.Set();
  entities.push_back(entity);
}

}  // namespace Vexo::Dedoduva::Ecs
