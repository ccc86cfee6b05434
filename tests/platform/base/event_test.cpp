#include "platform/base/event.h"

#include <gtest/gtest.h>

#include <string>

namespace Vexo {

TEST(Event, CallsEveryoneWhoListenedWhenItBegan) {
  Event<> event;
  std::string calls;
  ListenerId second = 0;
  event.Add([&] {
    calls += "1";
    event.Remove(second);
    event.Add([&] { calls += "new"; });
  });
  second = event.Add([&] { calls += "2"; });

  event.Raise();
  EXPECT_EQ(calls, "12");
  calls.clear();
  event.Raise();
  EXPECT_EQ(calls, "1new");
}

TEST(Event, SkipsListenersWhoseOwnerIsGone) {
  struct Owner {
    std::weak_ptr<int> life;
    bool IsGone() const { return life.expired(); }
  };
  auto life = std::make_shared<int>();
  int calls = 0;
  Event<int> event;
  event.Add(Owner{life}, [&](int by) { calls += by; });
  event.Raise(2);
  life.reset();
  event.Raise(2);
  EXPECT_EQ(calls, 2);
}

}  // namespace Vexo
