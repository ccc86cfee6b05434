#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scene/event_system_service.h"
#include "platform/canvas/controls.h"
#include "platform/canvas/text.h"
#include "platform/world/camera.h"
#include "tests/support/game.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

using testing::AllOf;
using testing::HasSubstr;
using testing::ThrowsMessage;

// A stall with a long list of wares, each with a button of the same name, in front of a world with a goose.
class PlayerTest : public testing::Test {
 protected:
  PlayerTest() {
    game.Await(game.Get<TransitionScreenController>()->Hide());
    game.app.PutScene("Stall", R"({"name": "Stall", "children": [
      {"name": "Camera", "position": [0, 0, -10], "components": [{"is": "Camera", "size": 8}]},
      {"name": "Goose", "position": [0, 6, 0], "components": [{"is": "PickArea", "outline": [[-1, 0], [1, 0], [0, 1.5]]}]},
      {"name": "Egg", "position": [0, 6.2, 1], "components": [{"is": "PickArea", "outline": [[-0.2, 0], [0.2, 0], [0, 0.4]]}]},
      {"name": "Screen", "components": [{"is": "Canvas"}], "children": [
        {"name": "Ground", "rectangle": {"anchorMin": [0, 0], "anchorMax": [1, 1]}, "components": [{"is": "Button"}]},
        {"name": "List", "rectangle": {"size": [800, 600]},
         "components": [{"is": "ScrollView", "content": "rows"}], "children": [
          {"id": "rows", "name": "Rows", "rectangle": {"size": [800, 4000], "at": [0, -1700]},
           "children": [{"name": "Row", "rectangle": {"size": [800, 200]}, "children": [
             {"name": "Label", "rectangle": {"size": [300, 100]}, "components": [{"is": "Text"}]},
             {"name": "Buy", "rectangle": {"size": [200, 100], "at": [280, 0]},
              "components": [{"is": "Button"}]}]}]}]}]}]})");
    game.Await(Run::Current().Get<Scenes>().Load("Stall"));
    Object& original = *game.app.Find("Stall/Screen/List/Rows/Row");
    for (int i = 0; i < 20; i++) {
      Object& row = Copy(original, original.Parent());
      row.SetAnchoredPosition({0, 1900 - 200.f * static_cast<float>(i)});
      row.FindBelow<Text>()->SetText("Ware " + std::to_string(i));
      row.FindBelow<Button>()->clicked.Add([this, i] { bought.push_back(i); });
    }
    Destroy(original);
    player.patience = 15;
  }

  Game game;
  Player& player = game.player;
  std::vector<int> bought;
};

TEST_F(PlayerTest, TapsOneCopyAmongManyOnceItIsScrolledIntoView) {
  const Element far = Element("Row/Buy").Near("Ware 17");
  EXPECT_THAT([&] { player.Tap("Buy"); }, ThrowsMessage<Error>(HasSubstr("there are 3 like")));
  EXPECT_THAT([&] { player.Tap(far); },
              ThrowsMessage<Error>(AllOf(HasSubstr("player_test.cpp"), HasSubstr("scrolled out of view"))));
  player.Tap(Element("Buy").Number(1));
  player.ScrollTo(far);
  player.Tap(far);
  EXPECT_FALSE(player.Sees(Words("Ware 1")));
  EXPECT_THAT(bought, testing::ElementsAre(1, 17));
}

TEST_F(PlayerTest, ReachesNothingBehindAPopupOrTheGate) {
  int honks = 0;
  game.app.Get<Button>("Stall/Screen/Ground").clicked.Add([&] { honks++; });
  const Element buy = Element("Buy").Number(0);
  {
    const OnLeave blocked = game.Get<IEventSystemService>()->BlockInput();
    EXPECT_FALSE(player.CanTap(buy));
  }
  auto* popup = game.Load<PopupMessageSceneController>();
  const Task<PopupResult> first = popup->ShowAndAwait("a", "b", "General_Button_Yes", true);
  player.PressBack();
  EXPECT_FALSE(player.CanTap(buy));
  EXPECT_FALSE(player.CanTap("Goose"));
  EXPECT_EQ(game.Await(first), PopupResult::Cancelled);

  const Task<PopupResult> second = popup->ShowAndAwait("a", "b", "General_Button_Yes", "General_Button_No");
  player.Tap(Words("General_Button_Yes"));
  player.Tap("Goose");
  EXPECT_EQ(game.Await(second), PopupResult::Confirmed);
  EXPECT_EQ(honks, 1);
  EXPECT_FALSE(player.CanTap("Egg"));
}

}  // namespace Vexo::Pimlo
