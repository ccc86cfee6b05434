#pragma once

#include <initializer_list>
#include <vector>

#include "engine/ecs/context.h"

namespace Vexo::Dedoduva::Ecs {

// A piece of the rules. What it takes part in follows from the interfaces it has, and it may have several.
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
  // A system that knows when it has nothing to do keeps the bit set while it has, and answers true. The
  // others run at every pass.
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

// Runs when something happened to entities of a context since its last turn. What it causes itself belongs to
// its next turn: a countdown that replaces its own trigger runs every tick.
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
  // Asked when the system's turn comes, not when the event happened. The entity may be destroyed by then.
  virtual bool Filter(E*) { return true; }
  // Gets the entities that passed, at least one, in the order of their events.
  virtual void React(const std::vector<E*>& entities) = 0;

 private:
  BaseContext& home;
  BaseCollector collector;
  std::vector<E*> passed;
};

// Runs at every pass in which a group has members.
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
