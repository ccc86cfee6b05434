/*
 * Covers the toast, the queue of messages, the back key and the overlay that blocks taps, and then
 * measures texts in every supported language. The first tests show popups through their
 * controllers, let time run and look at the shown texts, the stack and the tasks. The text tests
 * show nothing that way: they switch a scene on or copy its template, write each text on its label
 * and compare the label's room with what the words need.
 */
#include <gtest/gtest.h>

#include <regex>

#include "app/life/reload_application_command.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "platform/canvas/layout.h"
#include "platform/canvas/text.h"
#include "platform/record/json.h"
#include "tests/support/back_key_counter.h"
#include "tests/support/game.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/popups/popup_toast_scene_controller.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

class SmallPopupsTest : public testing::Test {
 protected:
  Game game;
  PopupStackService* stack = game.Get<PopupStackService>();
};

TEST_F(SmallPopupsTest, AToastLeavesByItselfAndTakesAllItsShowingsAlong) {
  auto* toast = game.Load<PopupToastSceneController>();
  // One call may bring several texts, which follow each other. Here the first is seen after one
  // second and the second after two.
  toast->ShowAndAwait("PopupToast_Out_Of_Moves", "PopupToast_Shuffling").Detach();
  game.Run(1);
  EXPECT_EQ(game.app.ShownTexts().back(), "No moves left");
  game.Run(1);
  EXPECT_EQ(game.app.ShownTexts().back(), "Everybody change places …");
  // Comes while the toast is still up: its text follows in the same toast, and the toast leaves
  // the stack after that.
  toast->ShowAndAwait("PopupToast_Cancelled").Detach();
  game.Run(1);
  EXPECT_EQ(game.app.ShownTexts().back(), "Cancelled");
  EXPECT_EQ(stack->StackTop(), toast);
  game.Run(1.2);
  EXPECT_EQ(stack->StackTop(), nullptr);
  EXPECT_FALSE(toast->IsSceneRootActive());
}

TEST_F(SmallPopupsTest, AToastThatComesInTheLastMomentOfAnotherIsSeen) {
  auto* toast = game.Load<PopupToastSceneController>();
  const auto show = [&] { toast->ShowAndAwait("PopupToast_Cancelled").Detach(); };
  int frames = 0;
  // Counts the steps from showing a toast until it is gone, so that the test needs no fixed
  // duration.
  for (show(); toast->IsSceneRootActive(); frames++) game.app.Step();
  show();
  // Stops one step short: if a toast lives for 120 steps, the next is shown after 119. The end of
  // the old one must not take the new one along.
  for (int i = 1; i < frames; i++) game.app.Step();
  show();
  game.Run(1);
  EXPECT_TRUE(toast->IsSceneRootActive());
}

TEST_F(SmallPopupsTest, AClosedToastFreesTheBackKeyAtOnce) {
  auto* toast = game.Load<PopupToastSceneController>();
  toast->ShowAndAwait("PopupToast_Cancelled").Detach();
  // A second showing is still pending when the scene goes, and it must not keep the toast on the
  // stack.
  toast->ShowAndAwait("PopupToast_Cancelled").Detach();
  const Task<> unloading =
      game.Get<SceneControllerService>()->UnloadAsync<PopupToastSceneController>(UnloadOption::Deactivate);
  game.RunUntil([&] { return unloading.IsOver(); });
  EXPECT_EQ(stack->StackTop(), nullptr);
}

TEST_F(SmallPopupsTest, TheBackKeyReachesTheMapOnlyWhenNothingIsOpen) {
  BackKeyCounter map;
  game.Get<IBackButtonService>()->Register(map, BackButtonLayer::map);
  const auto press = [&] {
    game.app.device.phone.keys.Press(Key::Escape);
    game.Run(0.1);
    // This is the total so far, not the presses of this call, so 1 at the end also says that the
    // earlier two never reached the map.
    return map.presses;
  };
  auto* message = game.Load<PopupMessageSceneController>();
  auto* toast = game.Load<PopupToastSceneController>();
  const Task<> notice = message->ShowAndAwait("a", "b");
  game.Run(1);
  toast->ShowAndAwait("PopupToast_Cancelled").Detach();
  EXPECT_EQ(press(), 0);
  // Long enough for the toast to leave, so that the next press meets the message alone.
  game.Run(3);
  EXPECT_EQ(press(), 0);
  // The message took the key but did not close, since it was shown without leave to cancel.
  EXPECT_FALSE(notice.IsOver());
  message->Close();
  game.Run(1);
  EXPECT_EQ(press(), 1);
  // The counter is a local of the test and dies before the game, so it has to sign off first.
  game.Get<IBackButtonService>()->Deregister(map);
}

TEST_F(SmallPopupsTest, ARestartForgetsAnOpenQuestion) {
  game.Load<PopupMessageSceneController>()->ShowAndAwait("a", "b").Detach();
  game.Run(1);
  game.Get<Container>()->Create<ReloadApplicationCommand>()->Execute();
  game.Run(2);
  // The scene is loaded again after the restart, and the new popup must not come up with the old
  // question.
  auto* popup = game.Load<PopupMessageSceneController>();
  EXPECT_FALSE(popup->IsSceneRootActive());
  const Task<> notice = popup->ShowAndAwait("a", "b");
  game.Run(1);
  popup->sceneRoot->buttons[0]->Click();
  game.Run(1);
  // If the old question still held its turn, the new one would wait behind it and the click would
  // not answer it.
  EXPECT_TRUE(notice.IsOver());
}

// A purchase waits for its answer while a sign-in wants to tell something.
TEST_F(SmallPopupsTest, TheNextMessageWaitsForTheLastOne) {
  auto* popup = game.Load<PopupMessageSceneController>();
  const Task<> first = popup->ShowAndAwait("first", "one");
  const Task<> second = popup->ShowAndAwait("second", "two");
  game.Run(1);
  // A key without a text is shown between colons, which lets the tests use made-up keys.
  EXPECT_EQ(popup->sceneRoot->titleLabel->GetText(), "::first::");
  popup->sceneRoot->buttons[0]->Click();
  // Time for the first message to slide out and the second to slide in.
  game.Run(1.5);
  EXPECT_TRUE(first.IsOver());
  EXPECT_FALSE(second.IsOver());
  EXPECT_EQ(popup->sceneRoot->titleLabel->GetText(), "::second::");
  popup->sceneRoot->buttons[0]->Click();
  game.Run(1);
  EXPECT_TRUE(second.IsOver());
}

TEST_F(SmallPopupsTest, TheOverlayTakesEveryTap) {
  auto* popup = game.Load<PopupOutOfContentSceneController>();
  const Task<> message = popup->ShowMessage();
  game.Run(1);
  auto* overlay = game.Load<BlockingOverlaySceneController>();
  overlay->SetSceneRootActive(true);
  int taps = 0;
  const Vec2 button = popup->sceneRoot->buttons[0]->Owner().WorldPosition().XY();
  // With no listener set the overlay still swallows the tap. Of the three taps under it just the
  // middle one is counted, and none gets through to the button.
  game.app.Tap(button);
  overlay->SetClickListener([&] { taps++; });
  game.app.Tap(button);
  overlay->RemoveListener();
  game.app.Tap(button);
  game.Run(1);
  EXPECT_EQ(taps, 1);
  EXPECT_FALSE(message.IsOver());
  // The same tap at the same place now reaches the button, which shows that the overlay alone held
  // it back.
  overlay->SetSceneRootActive(false);
  game.app.Tap(button);
  game.Run(1);
  EXPECT_TRUE(message.IsOver());
}

// Whatever these popups may have to say, in every language.
class PopupTextsTest : public SmallPopupsTest {
 protected:
  void SetUp() override {
    const Json table = Json::Parse(*game.app.content.BuiltInText("en"));
    // The keys come from the English table; the texts are looked up later in whichever language is
    // selected.
    for (const auto& [key, text] : *table.AsObject()) keys.push_back(key);
  }
  // Calls `show` with each text whose key begins so.
  void ForAll(std::string_view beginning, const std::function<void(const std::string&)>& show) {
    // Goes through all languages on every call and leaves the last one selected.
    auto* texts = game.Get<LocalizationService>();
    for (const Language& language : LanguageConstants::supportedLanguages) {
      const Task<> selecting = texts->SelectLanguage(language, false);
      // The change of language takes its time, and GetText must not be asked before it is over.
      game.RunUntil([&] { return selecting.IsOver(); });
      for (const std::string& key : keys)
        if (key.starts_with(beginning)) show(texts->GetText(key));
    }
  }
  static void ExpectFit(const Text& label) {
    const Rect room = label.Owner().LocalRect(), words = label.Bounds();
    // One unit more than the room is let pass, here and for the height.
    EXPECT_LE(words.width, room.width + 1) << label.GetText();
    EXPECT_LE(words.height, room.height + 1) << label.GetText();
  }

  std::vector<std::string> keys;
};

TEST_F(PopupTextsTest, FitTheMessage) {
  auto* popup = game.Load<PopupMessageSceneController>();
  const PopupMessageSceneRoot& root = *popup->sceneRoot;
  // Switched on directly rather than asked, so that no question is pending while the texts change.
  popup->SetSceneRootActive(true);
  root.buttons[0]->Owner().SetActive(true);
  root.buttons[1]->Owner().SetActive(true);
  ForAll("PopupMessage_Title_", [&](const std::string& text) {
    root.titleLabel->SetText(text);
    ExpectFit(*root.titleLabel);
  });
  ForAll("PopupMessage_Body_", [&](const std::string& text) {
    root.errorMessage->SetText(text);
    // The layout has to be worked out anew for each text, or the label and the panel would be
    // measured at the size of an earlier one.
    LayoutNow(root.Owner());
    ExpectFit(*root.errorMessage);
    EXPECT_LT(root.panel->Size().y, 900) << text;
  });
  for (const char* beginning : {"PopupMessage_Button_", "General_Button_"})
    ForAll(beginning, [&](const std::string& text) {
      root.buttons[0]->SetText(text);
      ExpectFit(*root.buttons[0]->Text());
    });
}

// A title that is a third too wide for its ribbon breaks into two lines.
TEST_F(PopupTextsTest, StayOnOneLineOfTheRibbon) {
  const struct {
    std::string scene, title;
    std::regex keys;
  } ribbons[] = {
      {"PopupKeySight", "Panel/Ribbon/Title", std::regex("\\d{3}_[a-z]+_[a-z]+_(?!download)[a-z_]+")},
      {"Tutorial", "Panel/ExplanatoryCharacter/Card/Ribbon/Title", std::regex("Tutorial_.*Header.*")}};
  for (const auto& ribbon : ribbons) {
    const Object& scene = Copy(*game.app.content.Get<Template>(ribbon.scene));
    Text& title = *scene.Find(ribbon.title)->Get<Text>();
    int titles = 0;
    for (const std::string& key : keys)
      if (std::regex_match(key, ribbon.keys))
        ForAll(key, [&](const std::string& text) {
          title.SetText(text);
          // A title may ask for up to a third more than the width: with 300 to spare, one of 400
          // counts as 300 and passes.
          EXPECT_LE(title.Wish(Axis::X) * 0.75f, title.Owner().Size().x + 1) << text;
          titles++;
        });
    // Guards against a pattern that matches next to nothing, with which the loop would pass
    // without measuring. A title counts once for each language.
    EXPECT_GT(titles, 100);
  }
}

TEST_F(PopupTextsTest, FitTheToast) {
  auto* toast = game.Load<PopupToastSceneController>();
  toast->SetSceneRootActive(true);
  for (const char* beginning : {"PopupToast_", "Toast_"})
    ForAll(beginning, [&](const std::string& text) {
      toast->sceneRoot->text->SetText(text);
      ExpectFit(*toast->sceneRoot->text);
    });
}

}  // namespace Vexo::Pimlo
