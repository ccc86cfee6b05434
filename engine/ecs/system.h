#pragma once

#include <initializer_list>
#include <vector>

#include "engine/ecs/context.h"

namespace Vexo::Dedoduva::Ecs {

// A system is one rule of the puzzle, or a part of one. It implements one or more of the interfaces below,
// which say when it is called.
class ISystem {
 public:
  virtual ~ISystem() = default;
};

class IInitializeSystem : public virtual ISystem {
 public:
  virtual void Initialize() = 0;
};

class IExecuteSystem : public virtual ISystem {
 public:
  virtual void Execute() = 0;
  // A system that knows when it has work returns true, and keeps the bit set while it has any. A system that
  // returns false runs in every pass.
  virtual bool Sleeps(WakeBit) { return false; }
};

class ITearDownSystem : public virtual ISystem {
 public:
  virtual void TearDown() = 0;
};

class IReactiveSystem : public IExecuteSystem {
 public:
  virtual void Deactivate() = 0;
};

// A system that runs when entities have changed since its last turn. The changes that it makes itself are
// handled in its next turn, so a countdown that replaces its own trigger runs in every tick.
template <class E>
class ReactiveSystem : public IReactiveSystem {
 public:
  ReactiveSystem(Context<E>& context, std::initializer_list<Trigger> triggers)
      : home(context), collector(context, triggers) {}

  void Execute() final {
    if (collector.Empty()) return;
    passed.clear();
    for (Entity* entity : collector.Entities())
      if (Filter(static_cast<E*>(entity))) passed.push_back(static_cast<E*>(entity));
    collector.Clear();
    if (passed.empty()) return;
    const struct Running {
      explicit Running(int& count) : count(++count) {}
      ~Running() { --count; }
      int& count;
    } running(home.running);
    React(passed);
  }
  bool Sleeps(WakeBit bit) final {
    collector.Wake(bit);
    return true;
  }
  void Deactivate() final { collector.Deactivate(); }

 protected:
  // Is called on the system's turn, not when the change happened. The entity may be destroyed by then.
  virtual bool Filter(E*) { return true; }
  // Receives the entities that passed the filter, in the order of their events. There is at least one.
  virtual void React(const std::vector<E*>& entities) = 0;

 private:
  BaseContext& home;
  BaseCollector collector;
  std::vector<E*> passed;
};

// A system that runs in every pass in which its group has members.
template <class E>
class GroupSystem : public IExecuteSystem {
 public:
  explicit GroupSystem(Group<E>& group) : group(group) {}
  bool Sleeps(WakeBit bit) final {
    group.Wake(bit);
    return true;
  }

 protected:
  Group<E>& group;
};

}  // namespace Vexo::Dedoduva::Ecs
