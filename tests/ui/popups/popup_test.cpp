/*
 * Puts the message popup and the stack of open popups through their paces. A question goes in
 * through ShowAndAwait, the popup slides in and takes its place on the stack, and a button, the
 * background, the back key or Close ends it. The answer comes out of the returned task. Most
 * checks are about bad moments: an answer while it opens, a Show while it closes, or an unload
 * with questions still waiting. The later tests use the stack alone, with listeners that write
 * down what they are told.
 */
#include <gtest/gtest.h>

#include "app/scene/scene_controller_service.h"
#include "platform/canvas/text.h"
#include "puzzle/popups/info_popup.h"
#include "tests/support/game.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class PopupTest : public testing::Test {
 protected:
  PopupMessageSceneController* Load() { return game.Load<PopupMessageSceneController>(); }

  Game game;
  // Must stand after the game, since members are made in the order of their declaration and Load
  // needs the game.
  PopupMessageSceneController* popup = Load();
  PopupStackService* stack = game.Get<PopupStackService>();
};

TEST_F(PopupTest, SlidesInAsksAndSlidesOut) {
  const Object& panel = *popup->sceneRoot->panel;
  EXPECT_FALSE(popup->IsSceneRootActive());
  const Task<PopupResult> answer = popup->ShowAndAwait(
      "PopupMessage_Title_Notice", "PopupMessage_Body_Offline", "General_Button_Yes", "General_Button_No");
  // No frame has run yet: the call itself puts the panel outside at its starting place and the
  // popup on the stack.
  EXPECT_EQ(panel.AnchoredPosition().x, -3240);
  EXPECT_EQ(stack->StackTop(), popup);
  game.Run(0.6);
  EXPECT_NEAR(panel.AnchoredPosition().x, 0, 0.01f);

  game.app.device.phone.keys.Press(Key::Escape);  // of no use here, and used up
  game.Run(0.1);
  ASSERT_TRUE(popup->IsSceneRootActive());
  // The object named Second is the button that confirms.
  game.app.Tap("PopupMessage/Panel/Buttons/Second");
  game.app.Step();
  EXPECT_EQ(game.Await(answer), PopupResult::Confirmed);
  EXPECT_EQ(stack->StackTop(), nullptr);
  EXPECT_FALSE(popup->IsSceneRootActive());
}

TEST_F(PopupTest, IsCancelledByTheBackgroundOnlyIfAllowed) {
  for (const bool allowed : {false, true}) {
    const Task<PopupResult> answer = popup->ShowAndAwait("a", "b", "c", allowed);
    game.Run(0.7);
    game.app.Tap(Vec2{540, 100});
    game.Run(1);
    EXPECT_EQ(answer.IsOver(), allowed);
    // Where the background may not cancel, the popup is still open and has to be closed from here.
    // Such an end without a choice gives Undefined, neither Confirmed nor Cancelled.
    if (!allowed) popup->Close();
    game.Run(1);
    EXPECT_EQ(answer.Take(), allowed ? PopupResult::Cancelled : PopupResult::Undefined);
  }
}

TEST_F(PopupTest, ShownLastItLiesOverThoseThatWereLoadedAfterIt) {
  // Loaded after the message popup but shown before it. The tap on the message's button works only
  // if the order of showing decides which lies on top.
  auto* other = game.Load<PopupInfoSceneController>();
  other->Show();
  const Task<> notice = popup->ShowAndAwait("a", "b");
  game.player.Tap(Words("General_Button_Ok"));
  game.Await(notice);
}

// An early answer must not leave listeners behind that close the next popup twice.
TEST_F(PopupTest, MayBeAnsweredWhileItOpens) {
  const Task<> notice = popup->ShowAndAwait("a", "b");
  game.Run(0.2);
  popup->sceneRoot->buttons[0]->Click();
  // The popup is already on its way out, so this second click must change nothing.
  popup->sceneRoot->buttons[0]->Click();
  game.Await(notice);
  game.Run(1);
  EXPECT_EQ(popup->sceneRoot->closeButton->clicked.Count(), 0u);
  EXPECT_EQ(stack->StackTop(), nullptr);
}

static Task<> AskAndTell(PopupMessageSceneController* popup, std::string* story) {
  // Writes its word however the coroutine ends, while "answered" is written only if the wait
  // returns normally. The story thus tells a cancelled question from an answered one.
  const OnLeave guard([story] { *story += "guard "; });
  co_await popup->ShowAndAwait("a", "b", "c", true);
  *story += "answered ";
}

TEST_F(PopupTest, TakenAwayAtAnyMomentItCancelsAllWhoAsk) {
  enum class Moment { Opening, Open, Closing };
  for (const UnloadOption option : {UnloadOption::Deactivate, UnloadOption::Unload})
    for (const Moment moment : {Moment::Opening, Moment::Open, Moment::Closing}) {
      SCOPED_TRACE(testing::Message() << "option " << int(option) << ", moment " << int(moment));
      // The round before took the scene away, so each round starts with a popup loaded again.
      popup = Load();
      const Holdings before = game.app.Count();
      std::string story;
      AskAndTell(popup, &story).Detach();
      AskAndTell(popup, &story).Detach();  // waits for its turn
      // After 0.2 seconds the panel is still sliding in; after a whole second it stands still.
      game.Run(moment == Moment::Opening ? 0.2 : 1);
      if (moment == Moment::Closing) popup->Close();
      game.Run(0.1);
      game.Await(game.Get<SceneControllerService>()->UnloadAsync<PopupMessageSceneController>(option));
      game.Run(1);
      // Both the question on the screen and the one in the queue were dropped without an answer.
      // This holds even after Close, because the answer is not handed out until the popup has slid
      // away.
      EXPECT_EQ(story, "guard guard ");
      EXPECT_EQ(stack->StackTop(), nullptr);
      EXPECT_EQ(game.app.Count().tasks, before.tasks);
      EXPECT_EQ(Load()->sceneRoot->closeButton->clicked.Count(), 0u);
    }
}

TEST_F(PopupTest, ShownWhileItClosesItStays) {
  const Task<PopupResult> answer = popup->ShowAndAwait("a", "b", "c", true);
  game.Run(1);
  popup->sceneRoot->buttons[0]->Click();
  // Short enough that the popup is still sliding out when Show calls it back. The click must keep
  // its answer even so.
  game.Run(0.05);
  popup->Show();
  game.Run(1);
  ASSERT_TRUE(answer.IsOver());
  EXPECT_EQ(answer.Take(), PopupResult::Confirmed);
  EXPECT_TRUE(popup->IsSceneRootActive());
  EXPECT_NEAR(popup->sceneRoot->panel->AnchoredPosition().x, 0, 0.01f);

  // A popup called back must close like any other and leave nothing on the stack.
  game.app.device.phone.keys.Press(Key::Escape);
  game.Run(1);
  EXPECT_FALSE(popup->IsSceneRootActive());
  EXPECT_EQ(stack->StackTop(), nullptr);
}

struct StackListener : IStackAddedListener,
                       IStackRemovedListener,
                       IFirstPopupOnStackListener,
                       IEmptyStackListener {
  void OnAddedToStack(IPopupSceneController*) override { calls += "added "; }
  void OnRemovedFromStack(IPopupSceneController* top, IPopupSceneController&) override {
    // The first argument is what lies on top after the removal, and null when nothing is left.
    calls += top ? "removed " : "removed last ";
  }
  void OnFirstPopupOnStack() override { calls += "first "; }
  void OnEmptyStack() override {
    calls += "empty ";
    // Leaves the list of listeners in the middle of being told, which the stack has to bear.
    stack->Deregister(*this);
  }
  // Has to be set before the last popup leaves the stack, since OnEmptyStack uses it.
  PopupStackService* stack = nullptr;
  std::string calls;
};

TEST_F(PopupTest, TheStackTellsItsListeners) {
  StackListener listener;
  listener.stack = stack;
  stack->Register(listener);
  stack->Register(listener);  // only a warning
  stack->AddToStack(*popup);
  // The same popup may lie on the stack twice and then needs two removals. The second addition is
  // therefore not a "first", and the first removal is not the "last".
  stack->AddToStack(*popup);
  stack->RemoveFromStack(*popup);
  stack->RemoveFromStack(*popup);
  // By now the listener has taken itself off, so this last pair adds nothing to the calls.
  stack->AddToStack(*popup);
  stack->RemoveFromStack(*popup);
  EXPECT_EQ(listener.calls, "added first added removed removed last empty ");
}

struct ClosingListener : IStackAddedListener {
  // Ends the lifetime of another listener while the stack is still going through its list.
  void OnAddedToStack(IPopupSceneController*) override { other.End(); }
  Lifetime other;
};

TEST_F(PopupTest, TheStackForgetsAListenerTheMomentItsLifetimeEnds) {
  StackListener listener;
  ClosingListener closing;  // is told first
  // This listener has no stack set: it must not hear of anything, neither in the round that ends
  // its lifetime nor later.
  stack->Register(closing.other, listener);
  stack->Register(closing);
  stack->AddToStack(*popup);
  stack->Deregister(closing);
  stack->RemoveFromStack(*popup);
  EXPECT_EQ(listener.calls, "");
}

struct FailingListener : IStackChangedListener {
  void OnStackChanged(IPopupSceneController*) override { throw Error("has a bad day"); }
};

TEST_F(PopupTest, TheStackGetsOverAListenerThatFails) {
  FailingListener failing;
  StackListener listener;
  listener.stack = stack;
  stack->Register(failing);
  // The error reaches the caller, yet the popup has been added: the removal below finds it and
  // reports it as the last.
  EXPECT_THROW(stack->AddToStack(*popup), Error);
  stack->Deregister(failing);
  stack->Register(listener);
  stack->RemoveFromStack(*popup);
  EXPECT_EQ(listener.calls, "removed last empty ");
}

TEST_F(PopupTest, WhatStandsOnAButtonSinksWithIt) {
  popup->ShowAndAwait("a", "b").Detach();
  game.Run(0.7);
  ClickButton& button = *popup->sceneRoot->buttons[0];
  const float resting = button.Text()->Owner().AnchoredPosition().y;
  // Measured after the slide has ended, or the press would miss the button.
  const Vec2 centre = button.Owner().WorldPosition().XY();
  game.app.Press(centre);
  game.app.Step();
  EXPECT_EQ(button.Text()->Owner().AnchoredPosition().y, resting - 11);
  game.app.Lift(centre);
  game.app.Step();
  EXPECT_EQ(button.Text()->Owner().AnchoredPosition().y, resting);
}

}  // namespace Vexo::Pimlo
