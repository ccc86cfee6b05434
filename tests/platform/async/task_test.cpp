/*
 * Checks how tasks start, wait, fail, are dropped and end with their run. Small coroutines write
 * into notes, and the tests drive the run frame by frame and compare the notes, mostly in full, so
 * order counts as well. A log listener gathers what the run reports, which shows the errors that
 * nobody took.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "platform/async/run.h"
#include "platform/base/log.h"

namespace Vexo {

using testing::ElementsAre;
using Notes = std::vector<std::string>;

class TaskTest : public testing::Test {
 protected:
  TaskTest() {
    // The listener captures this, so the destructor must remove it before the fixture is gone.
    logListener = AddLogListener(
        [this](const LogLine& line) { log.push_back(NameOf(line.kind) + " " + line.condition); });
  }
  ~TaskTest() override { RemoveLogListener(logListener); }

  void Frames(int count) {
    while (count-- > 0) run->Frame(1.0 / 60);
  }

  std::unique_ptr<Vexo::Run> run = std::make_unique<Vexo::Run>();
  Notes notes, log;
  std::uint64_t logListener;
};

static Task<std::string> Fetch(Notes& notes, Completion<std::string> answer) {
  notes.push_back("asked");
  const std::string text = co_await answer;
  notes.push_back("got " + text);
  co_return text + "!";
}

static Task<> Show(Notes& notes, Task<std::string> fetched, std::string name) {
  notes.push_back(name + " " + co_await fetched);
}

TEST_F(TaskTest, StartsAtOnceAndTellsEveryWaiterInTheCallThatEndsIt) {
  const Completion<std::string> answer;
  {
    // The handle goes out of scope with the block, but both waiters hold the task, so the fetch
    // goes on.
    const Task<std::string> fetched = Fetch(notes, answer);
    Show(notes, fetched, "first").Detach();
    Show(notes, fetched, "second").Detach();
  }
  EXPECT_THAT(notes, ElementsAre("asked"));
  EXPECT_TRUE(answer.TrySet("mail"));
  // The first answer stays; a second one is refused and changes nothing.
  EXPECT_FALSE(answer.TrySet("late"));
  EXPECT_THAT(notes, ElementsAre("asked"));  // never inside the call
  // Setting the answer only makes the waiters ready. The next frame resumes the fetch and, in the
  // same call, everyone who waits for it.
  Frames(1);
  EXPECT_THAT(notes, ElementsAre("asked", "got mail", "first mail!", "second mail!"));
  EXPECT_EQ(run->SuspendedTasks(), 0u);
}

static Task<int> Fail(bool waitFirst) {
  if (waitFirst) co_await NextFrame();
  throw NotFound("no such shop");
  co_return 1;
}

static Task<> FailAsCancelled() {
  co_await NextFrame();
  throw Cancelled();
}

static Task<> Catch(Notes& notes, Task<int> failing) {
  try {
    co_await failing;
  } catch (const NotFound& error) {
    notes.push_back(error.what());
  }
}

// Errors caught by a waiter are not logged, nor is a cancellation, even in a detached task.
TEST_F(TaskTest, LogsAnErrorThatNobodyAwaits) {
  Catch(notes, Fail(true)).Detach();
  Catch(notes, Fail(false)).Detach();
  FailAsCancelled().Detach();
  Frames(2);
  EXPECT_THAT(notes, ElementsAre("no such shop", "no such shop"));
  EXPECT_THAT(log, ElementsAre());
  Task<int> held = Fail(false);
  EXPECT_THAT(log, ElementsAre());  // somebody may still await it
  // Gives up the last handle to the failed task, so nobody can await it any more and its error is
  // logged.
  held = Task<int>();
  Fail(true).Detach();
  Frames(2);
  EXPECT_THAT(log, ElementsAre("Exception NotFound: no such shop", "Exception NotFound: no such shop"));
}

static Task<> Blink(Notes& notes, std::string name, Task<> step) {
  const OnLeave left([&notes, name] { notes.push_back(name + " left"); });
  co_await step;
  notes.push_back(name + " ended");
}

// Inner is awaited by outer alone and goes with it. The test still holds shared, so dropping other
// leaves it waiting as the one suspended task.
TEST_F(TaskTest, DroppingReachesWhatOnlyTheDroppedTaskAwaits) {
  Task<> outer = Blink(notes, "outer", Blink(notes, "inner", Seconds(1)));
  const Task<> shared = Blink(notes, "shared", Seconds(1));
  Task<> other = Blink(notes, "other", shared);
  outer.Drop();
  other.Drop();
  EXPECT_THAT(notes, ElementsAre("outer left", "inner left", "other left"));
  EXPECT_EQ(run->SuspendedTasks(), 1u);
  // One frame more than the second that shared waits for.
  Frames(61);
  EXPECT_EQ(notes.back(), "shared left");
}

static Task<> DropItself(Notes& notes, Task<>* self) {
  co_await NextFrame();
  self->Drop();
  notes.push_back("runs on");
  co_await NextFrame();
  notes.push_back("never");
}

TEST_F(TaskTest, ARunningTaskIsDroppedAtItsNextWait) {
  // Declared before it is assigned, because the coroutine needs the address of its own handle.
  Task<> task;
  task = DropItself(notes, &task);
  Frames(4);
  EXPECT_THAT(notes, ElementsAre("runs on"));
  EXPECT_TRUE(task.IsOver());
}

// Not even "task left" is noted: a task that was waiting when its run ended does not run its leave
// guard.
TEST_F(TaskTest, NothingOfARunGoesOnAfterIt) {
  const Completion<> answer;
  Blink(notes, "task", answer.Wait()).Detach();
  // Stays tied to the run in which it was made, so its post is lost after the reset, while the
  // plain Post reaches the new run.
  const Poster poster;
  run.reset();
  run = std::make_unique<Vexo::Run>();
  answer.TrySet();
  poster.Post([&] { notes.push_back("old answer"); });
  Post([&] { notes.push_back("new answer"); });
  Frames(2);
  EXPECT_THAT(notes, ElementsAre("new answer"));
}

static Task<> Note(Notes& notes, std::string name, Task<> wait) {
  try {
    co_await wait;
    notes.push_back(name);
  } catch (const Cancelled&) {
    notes.push_back(name + " cancelled");
  }
}

TEST_F(TaskTest, WaitsEndWithTheirFrameInTheOrderInWhichTheyBegan) {
  bool ready = false;
  CancelSource cancel;
  run->On(Stage::Update, [&] { notes.push_back("update"); });
  run->On(Stage::Late, [&] { notes.push_back("late"); });
  Note(notes, "until", Until([&] { return ready; })).Detach();
  Note(notes, "cancel", Seconds(9, cancel.Token())).Detach();
  Note(notes, "next", NextFrame()).Detach();
  Note(notes, "end", EndOfFrame()).Detach();
  // The waits for the next frame end after the update stage and before the late one, and the end
  // of the frame comes last.
  Frames(1);
  EXPECT_THAT(notes, ElementsAre("update", "next", "late", "end"));
  notes.clear();
  ready = true;
  cancel.Cancel();
  Frames(1);
  // A cancelled wait ends before the update stage, but a condition is looked at after it, so it
  // sees what the update has changed.
  EXPECT_THAT(notes, ElementsAre("cancel cancelled", "update", "until", "late"));
}

TEST_F(TaskTest, TheClockOfTheGameSkipsLongInterruptions) {
  Note(notes, "game", Seconds(1)).Detach();
  Note(notes, "wall", RealSeconds(1)).Detach();
  Frames(59);
  EXPECT_THAT(notes, ElementsAre());
  run->Frame(1.0 / 60);
  EXPECT_THAT(notes, ElementsAre("game", "wall"));
  Note(notes, "game again", Seconds(1)).Detach();
  Note(notes, "wall again", RealSeconds(1)).Detach();
  // The real clock takes the whole minute, while the game's clock takes only a limited part of it,
  // less than a second. Three such frames together reach the second that the game waits for.
  run->Frame(60);
  EXPECT_EQ(notes.back(), "wall again");
  run->Frame(60);
  run->Frame(60);
  EXPECT_EQ(notes.back(), "game again");
}

static Task<> Race(Notes& notes) {
  // A failure counts as being first too. Fail ends after one frame, so the race gives index 1 and
  // does not throw. The others go on, which is why "third ended" is still noted.
  const std::size_t first = co_await WhenAny(Seconds(2), Fail(true), Blink(notes, "third", Seconds(0.5f)));
  notes.push_back("first was " + std::to_string(first));
}

static Task<> Join(Notes& notes, Task<int> failing) {
  try {
    // Waits for all three even though one fails at once: the error arrives only after the full
    // second.
    co_await WhenAll(Seconds(0.5f), failing, Seconds(1));
  } catch (const Error& error) {
    notes.push_back(error.what());
  }
}

TEST_F(TaskTest, RacesAndJoins) {
  Race(notes).Detach();
  Join(notes, Fail(true)).Detach();
  Frames(30);
  EXPECT_THAT(notes, ElementsAre("first was 1", "third ended", "third left"));
  Frames(32);
  EXPECT_EQ(notes.back(), "no such shop");

  notes.clear();
  // The race is the only one to wait for its tasks, so dropping it drops them as well.
  Task<> dropped = Race(notes);
  dropped.Drop();
  EXPECT_THAT(notes, ElementsAre("third left"));  // nobody else waits for it
}

TEST_F(TaskTest, AnyThreadMayPost) {
  const std::thread::id here = std::this_thread::get_id();
  bool called = false;
  // The thread has been joined when the flag is checked, so the call is already queued, yet it
  // waits for the next frame and runs on the thread of that frame.
  std::thread([&] { Post([&] { called = std::this_thread::get_id() == here; }); }).join();
  EXPECT_FALSE(called);
  Frames(1);
  EXPECT_TRUE(called);
}

}  // namespace Vexo
