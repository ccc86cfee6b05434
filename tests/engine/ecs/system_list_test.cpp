/*
 * Runs lists of systems over a context with one entity and reads their calls from a shared log.
 * Setting Spark lets Ignite hand out fuel, which wakes the Burn systems, and these wake each other
 * and themselves until the fuel is gone. A system that is skipped leaves no mark, so the text
 * shows both the order and the skipping.
 */
#include "engine/ecs/system_list.h"

#include <gtest/gtest.h>

#include <string>

#include "platform/base/error.h"

namespace Vexo::Dedoduva::Ecs {
namespace {

struct Fuel {
  int left = 0;
};
enum { FuelIndex, SparkIndex };

class Thing : public Entity {};

// The systems keep a reference to this log, so a Bench is declared before the SystemList that owns
// them and is destroyed after it.
struct Bench {
  Context<Thing> context{"Things",
                         {KindOf<Fuel>("Fuel", "Test.Fuel", false), ComponentKind{"Spark", "Test.Spark"}}};
  std::string log;
};

// Burns one unit a run by replacing its own trigger.
class Burn : public ReactiveSystem<Thing> {
 public:
  explicit Burn(Bench& bench) : ReactiveSystem(bench.context, {Added(FuelIndex)}), log(bench.log) {}

 private:
  // Another Burn may have used up the fuel since this one was woken, and Get would then throw.
  bool Filter(Thing* thing) override { return thing->Has(FuelIndex); }
  void React(const std::vector<Thing*>& things) override {
    log += "burn" + std::to_string(things.size()) + " ";
    for (Thing* thing : things) {
      const int left = thing->Get<Fuel>(FuelIndex).left - 1;
      if (left < 0) throw Error("no fuel");
      // Fuel{3} lasts three runs: 3 to 2 and 2 to 1 by replacing, which wakes the burners again,
      // and 1 to nothing by removing, which does not.
      if (left > 0) {
        thing->Replace(FuelIndex, Fuel{left});
      } else {
        thing->Remove(FuelIndex);
      }
    }
  }
  std::string& log;
};

class Ignite : public GroupSystem<Thing>, public IInitializeSystem, public ITearDownSystem {
 public:
  explicit Ignite(Bench& bench) : GroupSystem(bench.context.GetGroup(SparkIndex)), log(bench.log) {}
  void Initialize() override { log += "init "; }
  void TearDown() override { log += "end "; }
  void Execute() override {
    log += "ignite ";
    // Clearing Spark takes the thing out of the group being walked. The walk goes on undisturbed,
    // and the emptied group keeps Ignite idle in the next pass.
    for (Thing* thing : group) {
      thing->Set(SparkIndex, false);
      thing->Replace(FuelIndex, Fuel{3});
    }
  }

 private:
  std::string& log;
};

class Always : public IExecuteSystem {
 public:
  explicit Always(Bench& bench) : log(bench.log) {}
  void Execute() override { log += ". "; }

 private:
  std::string& log;
};

TEST(SystemList, RunsThoseWithWorkInOrder) {
  Bench bench;
  SystemList list;
  Thing* first = bench.context.CreateEntity();
  list.Add(std::make_unique<Burn>(bench)).Add(std::make_unique<Always>(bench));
  list.Add(std::make_unique<Ignite>(bench)).Add(std::make_unique<Burn>(bench));
  list.Initialize();
  list.Execute();
  EXPECT_EQ(bench.log, "init . ");

  // The spark wakes the burner behind it in the same pass and the one before it in the next.
  bench.log.clear();
  first->Set(SparkIndex, true);
  list.Execute();
  EXPECT_EQ(bench.log, ". ignite burn1 ");
  bench.log.clear();
  list.Execute();
  EXPECT_EQ(bench.log, "burn1 . burn1 ") << "what a system causes itself belongs to its next turn";
  bench.log.clear();
  for (int i = 0; i < 3; ++i) list.Execute();
  EXPECT_EQ(bench.log, ". . . ") << "who has nothing to do is not called";

  first->Set(SparkIndex, true);
  // Fuel handed out from here on wakes no Burn, though Ignite still runs because its group has a
  // member.
  list.DeactivateReactiveSystems();
  bench.log.clear();
  list.Execute();
  list.TearDown();
  EXPECT_EQ(bench.log, ". ignite end ");
}

TEST(ReactiveSystem, ForgetsItsEntitiesWhenItFails) {
  Bench bench;
  SystemList list;
  list.Add(std::make_unique<Burn>(bench));
  bench.context.CreateEntity()->Add(FuelIndex, Fuel{0});
  EXPECT_THROW(list.Execute(), Error);
  // Reset is refused while a collector still holds on to former entities, so its success shows
  // that Burn let go of the thing despite the exception.
  EXPECT_NO_THROW(bench.context.Reset());
}

}  // namespace
}  // namespace Vexo::Dedoduva::Ecs
