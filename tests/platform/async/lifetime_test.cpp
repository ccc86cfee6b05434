/*
 * Checks that ending a lifetime stops the tasks, tweens, listeners and callbacks tied to it, and
 * that it can be used again afterwards. The coroutines and callbacks add words to a shared story,
 * whose text shows both what ran and in which order.
 */
#include "platform/async/lifetime.h"

#include <gtest/gtest.h>

#include "platform/base/event.h"
#include "platform/headless/headless.h"
#include "platform/motion/tween.h"

namespace Vexo {

class LifetimeTest : public testing::Test {
 protected:
  Task<int> Sleep(std::string name) {
    // Writes on every way out, so the story also shows a task that was cancelled during its wait.
    const OnLeave guard([&] { story += name + " left. "; });
    co_await Seconds(1);
    story += name + " woke. ";
    co_return 7;
  }
  Task<> EndFromWithin() {
    co_await NextFrame();
    lifetime.End();
    story += "Went on. ";
    co_await NextFrame();
    story += "Went too far. ";
  }
  Task<> AwaitEndFromWithin() { co_await EndFromWithin(); }
  static Task<> Stumble() {
    co_await NextFrame();
    throw Error("stumbled");
  }

  Headless app;
  std::string story;
  Lifetime lifetime;
};

// The second round uses the same lifetime. A listener left over from the first would make the bell
// ring twice.
TEST_F(LifetimeTest, EndsAllThatItOwnsAndBeginsAnew) {
  Event<> bell;
  for (int life = 0; life < 2; life++) {
    story.clear();
    lifetime.Run(Sleep("Goose"));
    const Task<> wait = lifetime.Own(Seconds(1));
    const Tween tween = TweenWay(5, [](float) {}).On(lifetime);
    bell.Add(lifetime, [&] { story += "Rang. "; });
    lifetime.OnEnd([&] { story += "Undone. "; });
    bell.Raise();
    app.Run(0.5);
    lifetime.End();
    EXPECT_FALSE(tween.Active());
    bell.Raise();
    app.Run(1);
    EXPECT_EQ(story, "Rang. Goose left. Undone. ");
    EXPECT_THROW(wait.Take(), Cancelled);
  }
}

// Ending the visitor cancels only its own view of the task; the sleep runs to its end and still
// gives 7.
TEST_F(LifetimeTest, LeavesATaskToItsFirstOwner) {
  const Task<int> sleep = lifetime.Own(Sleep("Goose"));
  Lifetime visitor;
  const Task<int> visit = visitor.Own(sleep);
  visitor.End();
  app.Run(2);
  EXPECT_THROW(visit.Take(), Cancelled);
  EXPECT_EQ(sleep.Take(), 7);
}

TEST_F(LifetimeTest, EndedFromWithinItStopsAtTheNextWait) {
  lifetime.Run(AwaitEndFromWithin());
  app.Run(1);
  EXPECT_EQ(story, "Went on. ");
}

TEST_F(LifetimeTest, DoesNotHideAnError) {
  lifetime.Run(Stumble());
  EXPECT_THROW(app.Run(0.1), Error);
}

// The restart comes before the end, so the callback belongs to a run that is gone and stays
// silent.
TEST_F(LifetimeTest, UndoesNothingOfARunThatIsOver) {
  lifetime.OnEnd([&] { story += "Undone. "; });
  Run::Current().Restart();
  app.Step();
  lifetime.End();
  EXPECT_EQ(story, "");
}

}  // namespace Vexo
