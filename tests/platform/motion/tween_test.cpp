/*
 * Pins down when tweens and sequences start, end, loop, rewind and call back. Move tweens the
 * field x and counts the writes, Say gives a call that adds a word to said, and Pass moves the run
 * on in equal frames. The tests build tweens from these and compare x and said, so the order of
 * calls is checked along with their number. Time passes only in Pass, while Complete, Kill and
 * Rewind act at once.
 */
#include "platform/motion/tween.h"

#include <gtest/gtest.h>

#include <string>

#include "platform/async/run.h"
#include "platform/motion/swing.h"

namespace Vexo {

// Something for On to tie a tween to; when it is deleted, the tween ends.
struct Owner : HandleTarget {};

class TweenTest : public testing::Test {
 protected:
  static constexpr float frame = 1 / 60.0f;

  Tween Move(float to, float seconds) {
    return TweenTo([this] { return x; }, [this](float value) { x = value, writes++; }, to, seconds);
  }
  std::function<void()> Say(std::string text) {
    return [this, text] { said += text + " "; };
  }
  void Pass(float seconds, float step = frame) {
    // Rounds to whole steps, so 2 seconds in steps of 0.3 become seven steps, or 2.1 seconds.
    for (int i = 0; i < std::lround(seconds / step); i++) run.Frame(step);
  }

  Vexo::Run run;
  // Refers into run, which therefore has to be declared above.
  Tweens& tweens = run.Get<Tweens>();
  float x = 0;
  int writes = 0;
  std::string said;
};

// Two movements in a sequence, in the middle of the first. Each way of ending it promises something else.
TEST_F(TweenTest, EndsByTheRules) {
  auto owner = std::make_unique<Owner>();
  // Running out and completing make all the calls still due, with the kill call last. Killing or
  // losing the owner makes the kill call alone, and closing the run makes none. In these last
  // three cases x stays at 5, where it was.
  struct {
    const char* name;
    std::function<void(Tween)> end;
    float x;
    const char* said;
  } rules[] = {
      {"runs out", [&](Tween) { Pass(1); }, 20, "start first call inner second outer killed "},
      {"complete", [&](Tween tween) { tween.Complete(); }, 20, "start first call inner second outer killed "},
      {"kill", [&](Tween tween) { tween.Kill(); }, 5, "start killed "},
      {"owner gone", [&](Tween) { owner.reset(), Pass(1); }, 5, "start killed "},
      {"run closes", [&](Tween) { tweens.Drop(), Pass(1); }, 5, "start "},
  };
  for (const auto& rule : rules) {
    SCOPED_TRACE(rule.name);
    // A rule may have deleted the owner, so each gets a new one.
    owner = std::make_unique<Owner>();
    x = 0, said.clear();
    // Put in at 0.5 with a pause of 0.1, it calls at 0.6, between the end of the first move at 0.5
    // and that of the second at 1.
    const Tween inner = Sequence().AppendPause(0.1f).AppendCall(Say("inner"));
    const Tween tween = Sequence()
                            .Append(Move(10, 0.5f).Ease(Ease::Linear).OnComplete(Say("first")))
                            .AppendCall(Say("call"))
                            .Append(Move(20, 0.5f).OnComplete(Say("second")))
                            .Insert(0.5f, inner)
                            .On(owner.get())
                            .OnStart(Say("start"))
                            .OnComplete(Say("outer"))
                            .OnKill(Say("killed"));
    Pass(0.25f);
    EXPECT_NEAR(x, 5, 1e-4f);

    rule.end(tween);
    EXPECT_NEAR(x, rule.x, 1e-4f);
    EXPECT_EQ(said, rule.said);
    EXPECT_FALSE(tween.Active());

    tween.OnComplete(Say("late")).OnKill(Say("late"));  // it is dead, and says no more
    tween.Restart();
    tween.Complete();
    Pass(1);
    EXPECT_EQ(said, rule.said);
    EXPECT_EQ(tweens.Count(), 0u);
  }
}

TEST_F(TweenTest, StartsInTheNextStepFromWhereItsObjectStandsThen) {
  const Tween tween = Move(10, 0.5f).Ease(Ease::Linear);
  // Set after the tween was made but before its first step. The start is read in that step, so
  // half way from 4 to 10 is 7.
  x = 4;
  EXPECT_TRUE(tween.Playing());
  Pass(0.25f);
  EXPECT_NEAR(x, 7, 1e-4f);
  Pass(0.25f);
  EXPECT_EQ(x, 10);
  EXPECT_FALSE(tween.Active());
}

TEST_F(TweenTest, CompletingWritesOnce) {
  int updates = 0;
  const Tween tween = Move(10, 5).Delay(1).OnUpdate([&] { updates++; });
  tween.Complete();
  EXPECT_EQ(x, 10);
  // The delay and the five seconds are skipped in one go, with a single write and a single update.
  EXPECT_EQ(writes, 1);
  EXPECT_EQ(updates, 1);
}

TEST_F(TweenTest, Loops) {
  struct {
    Loop loop;
    // The checks fall at 0.5, 1.25 and 2 seconds. At 1.25 the second pass is a quarter done:
    // starting over gives 2.5, going back 10 - 2.5 = 7.5, and adding 10 + 2.5 = 12.5.
    float halfWayThrough, secondPass, end;
  } cases[] = {{Loop::Restart, 5, 2.5f, 10}, {Loop::YoYo, 5, 7.5f, 0}, {Loop::Add, 5, 12.5f, 20}};
  for (const auto& expected : cases) {
    SCOPED_TRACE(NameOf(expected.loop));
    for (const bool sequence : {false, true}) {
      // Adding is checked on a single tween only.
      if (sequence && expected.loop == Loop::Add) continue;
      x = 0;
      Tween tween = Move(10, 1).Ease(Ease::Linear);
      if (sequence) tween = Sequence().Append(tween);
      // The number counts passes in all, the first included.
      tween.Loops(2, expected.loop);
      Pass(0.5f);
      EXPECT_NEAR(x, expected.halfWayThrough, 1e-3f);
      Pass(0.75f);
      EXPECT_NEAR(x, expected.secondPass, 1e-3f);
      Pass(0.75f);
      EXPECT_EQ(x, expected.end);
      EXPECT_FALSE(tween.Active());
    }
  }
}

TEST_F(TweenTest, AnEndlessOneCompletesWithItsPresentPass) {
  // An endless tween has no last pass, so Complete goes to the end of the present one: 10 on the
  // way out and 0 on the way back.
  const Tween there = Move(10, 1).Loops(endless, Loop::YoYo);
  Pass(0.5f);
  there.Complete();
  EXPECT_EQ(x, 10);

  x = 0;
  const Tween andBack = Move(10, 1).Loops(endless, Loop::YoYo);
  Pass(1.5f);
  andBack.Complete();
  EXPECT_EQ(x, 0);
}

TEST_F(TweenTest, SequencesCallAgainInEveryPassAndOnceWhenCompleted) {
  const Tween tween = Sequence().AppendPause(0.5f).AppendCall(Say("tick")).Loops(10);
  Pass(0.5f * 3);
  EXPECT_EQ(said, "tick tick tick ");
  // Three passes are over. Completing finishes the fourth with its call and leaves out the calls
  // of the other six.
  tween.Complete();
  EXPECT_EQ(said, "tick tick tick tick ");
}

// One long frame has to tell the same story as many short ones.
TEST_F(TweenTest, CallsComeInTheOrderOfTheirTimes) {
  for (const float step : {frame, 0.3f}) {
    said.clear();
    // Join starts with the item added last, the call at 0.5, so its calls come at 0.7 and 0.9, and
    // Insert gives 0.2 + 0.6 = 0.8. The pause put in front moves all of these by 0.5, and begin,
    // added at 0 after that, stays first. Calls with the same time keep the order in which they
    // were added.
    Sequence()
        .Append(Move(1, 1).OnComplete(Say("moved")))
        .InsertCall(0.5f, Say("half"))
        .InsertCall(0.5f, Say("way"))
        .Join(Sequence().AppendPause(0.2f).AppendCall(Say("0.7")).AppendPause(0.2f).AppendCall(Say("0.9")))
        .Insert(0.2f, Sequence().AppendPause(0.6f).AppendCall(Say("0.8")))
        .PrependPause(0.5f)
        .InsertCall(0, Say("begin"));
    Pass(2, step);
    EXPECT_EQ(said, "begin half way 0.7 0.8 0.9 moved ") << step;
  }
}

TEST_F(TweenTest, PartsCanEndOnTheirOwn) {
  const Tween first = Move(10, 1), second = Move(20, 1);
  const Tween whole =
      Sequence().Append(first).AppendCall(Say("between")).Append(second).OnComplete(Say("end"));
  // Once it is part of a sequence, a tween no longer plays by itself.
  EXPECT_FALSE(first.Playing());
  Pass(0.5f);
  first.Complete();
  EXPECT_EQ(x, 10);
  // Completing a part moves its value, but the call after it still waits for its time in the
  // sequence.
  EXPECT_EQ(said, "");
  Pass(0.5f);
  second.Kill();
  Pass(1);
  EXPECT_NEAR(x, 10, 1e-4f);
  // The killed part leaves its stretch of time empty, and the sequence runs on to its end.
  EXPECT_EQ(said, "between end ");
  EXPECT_FALSE(whole.Active());
}

TEST_F(TweenTest, SkipsPartsWhoseObjectIsGone) {
  auto owner = std::make_unique<Owner>();
  Sequence().Append(Move(10, 1).On(owner.get())).AppendCall(Say("call"));
  Pass(0.5f);
  const float before = x;
  owner.reset();
  Pass(0.5f);
  // The part stops where it was, while the call after it still comes at its time.
  EXPECT_EQ(x, before);
  EXPECT_EQ(said, "call ");
}

// The ease of a whole sequence may overshoot; the parts are then held at the end, and called but once.
TEST_F(TweenTest, AnEaseOverASequenceWarpsItsTime) {
  Sequence().AppendPause(1).Append(Move(10, 0.4f).OnComplete(Say("there"))).Ease(Ease::OutBack);
  Pass(0.8f);
  // After 0.8 of 1.4 seconds OutBack is already beyond the end, so the move has finished early. On
  // the way back it must not write or call again.
  EXPECT_EQ(x, 10);
  Pass(0.6f);
  EXPECT_EQ(x, 10);
  EXPECT_EQ(said, "there ");

  x = 0, said.clear();
  Sequence().Append(Move(10, 1).Ease(Ease::Linear).OnComplete(Say("there"))).Ease(Ease::OutBounce);
  // OutBounce touches the end at about 0.36 and is back at about three quarters here, so x has
  // gone down to some 7.5.
  Pass(0.55f);  // bounced off the end
  EXPECT_LT(x, 9);
  Pass(0.45f);
  EXPECT_EQ(x, 10);
  EXPECT_EQ(said, "there ");
}

TEST_F(TweenTest, MayBeEndedFromItsOwnCalls) {
  Tween tween;
  for (const bool complete : {true, false}) {
    said.clear();
    // The call looks at the variable only when it runs, in a later frame, and by then the new
    // tween has been assigned to it.
    tween = Sequence().AppendCall([&] { complete ? tween.Complete() : tween.Kill(); }).AppendPause(1);
    tween.AppendCall(Say("last")).OnComplete(Say("complete")).OnKill(Say("killed"));
    Pass(2);
    EXPECT_EQ(said, complete ? "last complete killed " : "killed ");
  }
  said.clear();
  // Restarting in its own last call keeps the tween alive: it ends at 0.1, 0.2 and 0.3 within the
  // 0.35 seconds.
  tween = Move(1, 0.1f).OnComplete([&] { said += "again ", tween.Restart(); });
  Pass(0.35f);
  EXPECT_EQ(said, "again again again ");
}

TEST_F(TweenTest, RewindsAndRestarts) {
  const Tween tween =
      Sequence().Append(Move(10, 1)).AppendCall(Say("call")).Append(Move(20, 1)).AppendPause(1).Delay(0.5f);
  // The moves end after 0.5 + 1 + 1 = 2.5 seconds. The pause at the end keeps the sequence alive,
  // so that it can still be rewound.
  Pass(3);
  EXPECT_EQ(x, 20);
  tween.Rewind();
  EXPECT_EQ(x, 0);
  EXPECT_FALSE(tween.Playing());
  Pass(1);
  EXPECT_EQ(x, 0);
  // Without the delay two seconds are enough for both moves; with it the second would be only half
  // done.
  tween.Restart(false);
  Pass(2);
  EXPECT_EQ(x, 20);
  EXPECT_EQ(said, "call call ");
}

// Runs up to the wait as soon as it is called, and notes how the wait ended. It only refers to
// said, which must live longer than the wait.
static Task<> Await(Tween tween, std::string& said, CancelToken token = CancelToken()) {
  try {
    co_await tween.Wait(token);
    said += "over ";
  } catch (const Cancelled&) {
    said += "cancelled ";
  }
}

TEST_F(TweenTest, CanBeAwaited) {
  // Where a tween does not play by itself, because it is dead, paused, empty or part of a
  // sequence, a wait might never end, so it is over at once.
  struct {
    const char* name;
    std::function<Tween()> tween;
    bool atOnce;
  } cases[] = {
      {"none", [] { return Tween(); }, true},
      {"paused",
       [&] {
         Tween tween = Move(1, 1);
         return tween.Pause(), tween;
       },
       true},
      {"part",
       [&] {
         Tween part = Move(1, 1);
         return Sequence().Append(part), part;
       },
       true},
      {"empty sequence", [&] { return Sequence().OnComplete(Say("empty")); }, true},
      {"moving", [&] { return Move(1, 1); }, false},
  };
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.name);
    said.clear();
    Await(expected.tween(), said).Detach();
    EXPECT_EQ(said, expected.atOnce ? "over " : "");
    Pass(1);
    // Compares the first word only, since the empty sequence adds its own word later.
    EXPECT_EQ(said.substr(0, 5), "over ");
  }
}

// Whoever ends a tween may be walking something that the waiter would tear down.
TEST_F(TweenTest, WaitersGoOnAfterTheCallThatEndsIt) {
  const Tween tween = Move(10, 1);
  Await(tween, said).Detach();
  Await(tween, said).Detach();
  tween.Kill();
  EXPECT_EQ(said, "");
  // Both waiters go on in the next frame, not inside Kill.
  Pass(frame);
  EXPECT_EQ(said, "over over ");
}

TEST_F(TweenTest, CancellingAWaitCompletesTheTween) {
  CancelSource source;
  Await(Move(10, 1), said, source.Token()).Detach();
  Pass(0.5f);
  source.Cancel();
  // Cancelling does not leave x half way: it jumps to the end at once, and the waiter learns of it
  // in the next frame.
  EXPECT_EQ(x, 10);
  Pass(frame);
  EXPECT_EQ(said, "cancelled ");
}

TEST_F(TweenTest, SwingsEndWhereTheyBegan) {
  Vec3 offset;
  float furthest = 0, otherSide = 0;
  const auto set = [&](Vec3 value) {
    offset = value;
    furthest = std::max(furthest, value.x);
    otherSide = std::min(otherSide, value.x);
  };
  // Without swings the offset goes out to 2 and back, and never to the other side.
  Punch({2, 0, 0}, 1, 0, 0, set);
  Pass(0.5f);
  EXPECT_GT(offset.x, 0);
  Pass(0.5f);
  EXPECT_EQ(offset, Vec3());
  EXPECT_NEAR(furthest, 2, 0.01f);
  EXPECT_EQ(otherSide, 0);

  // With swings it also passes through 0 to beyond -1 before it comes to rest.
  Punch({2, 0, 0}, 1, 3, 1, set);
  Pass(1);
  EXPECT_EQ(offset, Vec3());
  EXPECT_LT(otherSide, -1);

  Shake({2, 1, 0}, 1, {}, set);
  Pass(0.5f);
  EXPECT_NE(offset, Vec3());
  Pass(0.5f);
  EXPECT_EQ(offset, Vec3());
  // The value was never reset, so this holds for all three movements together.
  EXPECT_LE(furthest, 2);
}

}  // namespace Vexo
