/*
 * Opens the merge popup with the numbers of two games and checks that the second game's 103100
 * coins are written as "103,100".
 */
#include <gtest/gtest.h>

#include "platform/canvas/text.h"
#include "state/cloud/popup_merge_scene_controller.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

TEST(PopupMergeTest, WritesCoinsAsTheCountersDo) {
  Game game;
  game.Load<PopupMergeSceneController>()->ShowAndAwait({45, 1250, 118}, {152, 103100, 431}).Detach();
  EXPECT_EQ(game.app.Get<Text>("PopupMerge/Panel/StateB/Gold").GetText(), "103,100");
}

}  // namespace Vexo::Pimlo
