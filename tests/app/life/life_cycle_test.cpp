/*
 * Checks who is called in a frame, and in which order, when updates, schedules and the back key
 * are handed out. The listeners write into one shared text, so its content tells the calls and
 * their order. The tests let handlers leave, join or be destroyed during a pass, which is where a
 * plain loop over a list would go wrong.
 */
#include <gtest/gtest.h>

#include "app/life/back_button_service.h"
#include "app/life/life_cycle_service.h"
#include "app/scene/event_system_service.h"
#include "platform/canvas/touches.h"
#include "platform/headless/headless.h"
#include "tests/support/back_key_counter.h"

namespace Vexo::Pimlo {

// Shared by all listeners and cleared by the fixture, so that no test sees the calls of another.
static std::string calls;

struct Listener : IUpdateHandler, IApplicationFocusHandler, IScheduleReceiver {
  explicit Listener(std::string name) : name(std::move(name)) {}
  void OnUpdate(float) override {
    calls += name;
    if (onUpdate) onUpdate();
  }
  void OnFocusChanged(bool) override { calls += "focus " + name; }
  void Update() override { calls += "tick " + name; }

  std::string name;
  std::function<void()> onUpdate;
  // Declared last and so destroyed first: registrations tied to it end while the name and the
  // callback still exist.
  Lifetime lifetime;
};

class LifeCycleTest : public testing::Test {
 protected:
  LifeCycleTest() {
    calls.clear();
    service->Init();
  }

  Headless app;
  std::shared_ptr<LifeCycleService> service = Run::Current().Get<Container>().Create<LifeCycleService>();
};

TEST_F(LifeCycleTest, UpdatesFromTheLastToTheFirst) {
  Listener a("a"), b("b"), c("c"), late("late");
  for (Listener* listener : {&a, &b, &c}) service->Register(*listener);
  app.Step();  // components are updated from the frame after their making
  calls.clear();
  // Changes the list in the middle of a pass. The pass still reaches a, and the newcomer waits for
  // the next frame, where it goes first as the latest one.
  b.onUpdate = [&] {
    service->Deregister(b);
    service->Register(late);
  };
  app.Step();
  EXPECT_EQ(calls, "cba");
  calls.clear();
  app.Step();
  EXPECT_EQ(calls, "lateca");
  service->Dispose();
  calls.clear();
  app.Step();
  app.device.phone.Focus(false);
  app.Step();
  EXPECT_EQ(calls, "");
}

TEST_F(LifeCycleTest, ForgetsAHandlerThatIsDestroyedInTheMiddleOfAPass) {
  auto row = std::make_unique<Listener>("row");
  Listener other("other "), list("list ");
  for (Listener* listener : {row.get(), &other, &list}) service->Register(listener->lifetime, *listener);
  service->Schedule(row->lifetime, interval10Seconds, *row);
  // The row registered first and would be called last, so it is gone before its turn comes.
  list.onUpdate = [&] { row.reset(); };
  app.RunUntil([] { return !calls.empty(); });
  EXPECT_EQ(calls, "list other ");
  list.lifetime.End();
  other.lifetime.End();
  // Longer than the interval of ten seconds, so the schedule of the destroyed row would have
  // fallen due.
  app.Run(11);
  EXPECT_EQ(calls, "list other ");
  EXPECT_EQ(service->HandlerCount(), 0u);
}

TEST_F(LifeCycleTest, SchedulesShareATurnWhenTheyShareAnInterval) {
  Listener a("a"), b("b");
  service->Schedule(interval10Seconds, a);
  app.Run(6);
  // Joins the running interval after 6 seconds. Both tick at about 10, though b has waited just 4,
  // and its second registration adds no second tick.
  service->Schedule(interval10Seconds, b);
  service->Schedule(interval10Seconds, b);
  app.Run(3);
  EXPECT_EQ(calls, "");
  app.Run(2);
  EXPECT_EQ(calls, "tick atick b");
  // The shared interval goes on for b alone.
  service->Unschedule(a);
  app.Run(10);
  EXPECT_EQ(calls, "tick atick btick b");
}

TEST(BackButton, GoesToTheHighestLayerThatUsesIt) {
  Headless app;
  Container& container = Run::Current().Get<Container>();
  container.Bind<IEventSystemService>().To<EventSystemService>();
  auto* gate = container.Get<IEventSystemService>();
  gate->Init(&Run::Current().Get<Touches>());
  const auto service = container.Create<BackButtonService>();
  service->Init();
  BackKeyCounter map, popups, tutorial;
  // A handler that doesn't use the key is still asked and counts the press, and then the next
  // lower layer gets it.
  popups.usesKey = tutorial.usesKey = false;
  service->Register(map, BackButtonLayer::map);
  service->Register(popups, BackButtonLayer::popups);
  service->Register(tutorial, BackButtonLayer::tutorial);
  service->Register(map, BackButtonLayer::puzzle);  // keeps its first layer
  app.Step();

  const auto press = [&] {
    app.device.phone.keys.Press(Key::Escape);
    app.Step();
    app.device.phone.keys.Release(Key::Escape);
    app.Step();
  };
  press();
  EXPECT_EQ(std::tuple(map.presses, popups.presses, tutorial.presses), std::tuple(1, 1, 1));
  // The highest layer now keeps the key, so the counts of the two below stay at 1.
  tutorial.usesKey = true;
  press();
  EXPECT_EQ(std::tuple(map.presses, popups.presses, tutorial.presses), std::tuple(1, 1, 2));
  // With the input closed the key reaches nobody.
  gate->Enable<BackKeyCounter>(false);
  press();
  EXPECT_EQ(tutorial.presses, 2);
}

}  // namespace Vexo::Pimlo
