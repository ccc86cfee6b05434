// One journey through the game, from the first start on a new device, by touches alone. Whoever makes the
// game go further lengthens it.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/life/game_context_service.h"
#include "map/screen/map_ui_scene_controller.h"
#include "state/maps/map_state_service.h"
#include "state/player/game_state_info_service.h"
#include "state/seams/tutorial_service.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {
namespace {

class Journey : public testing::Test {
 protected:
  // Taps whatever only leads on, and follows tutorials and the hints of a level, until the player is at rest
  // on the map.
  void GoOnToTheMap() {
    const Element onwards[] = {"RewardAnimation/ContinueButton", Words("PopupKeySight_Button_Unlock"),
                               Words("PopupLocationComplete_Button_Yes"), "ZoomInUIView/Root/SafeZone/Close",
                               "DownloadNarrative/ContinueButton"};
    game.RunUntil(
        [&] {
          if (player.TryFollowTutorial()) return false;
          for (const Element& each : onwards)
            if (player.CanTap(each)) player.Tap(each);
          LeaveAfterALook("Shop/SafeZone/CloseButton");
          LeaveAfterALook("PopupCrafting/AnimationTarget/CloseButton");
          return !player.TryGoOn() && !player.TryMove() &&
                 game.Get<GameContextService>()->Current() == GameContext::Map &&
                 game.Get<MapUiSceneController>()->IsAtRest() &&
                 !game.Get<ITutorialService>()->HasCurrentTutorial();
        },
        900);
  }

  // A tutorial has led in there, and another may begin.
  void LeaveAfterALook(const Element& closeButton) {
    if (!player.CanTap(closeButton)) return;
    game.Run(1);
    if (player.CanTap(closeButton)) player.Tap(closeButton);
  }

  // Hints alone do not win every attempt; a lost level is played again.
  void PlayLevelFromMap(const std::string& number) {
    const int level = Maps().CurrentGlobalLevelNumber();
    player.Tap("Level" + number + "/Body/Button");
    game.Run(1);
    GoOnToTheMap();
    ASSERT_EQ(Maps().CurrentGlobalLevelNumber(), level + 1);
  }

  MapStateService& Maps() { return *game.Get<MapStateService>(); }

  Game game{WithTutorials(), Game::Until::FirstScreen};
  Player& player = game.player;
};

TEST_F(Journey, FromTheFirstStart) {
  GoOnToTheMap();  // The hedgehog leads into the first level.
  ASSERT_EQ(Maps().CurrentGlobalLevelNumber(), 2);
  for (const char* number : {"II", "III", "IV", "V", "VI"}) ASSERT_NO_FATAL_FAILURE(PlayLevelFromMap(number));
  EXPECT_TRUE(Maps().CurrentMapStateController().IsKeySightUnlocked("000_vnq_tutorial_windmill"));

  player.Tap("LevelVII/Body/Button");
  game.Run(1);
  GoOnToTheMap();  // After the last level he leads on to the next stop.
  ASSERT_EQ(Maps().CurrentMapId(), "001_vnq_zandrel");
  EXPECT_EQ(game.app.services.analytics.Events("remote_download").back()["name"], "001_vnq_zandrel");
  EXPECT_TRUE(player.Sees(Words("001_vnq_zandrel_1")));
  ASSERT_NO_FATAL_FAILURE(PlayLevelFromMap("1"));

  EXPECT_THAT(
      game.Get<GameStateInfoService>()->GetPlayedTutorials(),
      testing::UnorderedElementsAre("StartGameTutorial", "FirstLevelTutorial", "SmartBlasterTutorial",
                                    "BoxesTutorial", "ColorBombTutorial", "KeysightTutorial1", "IceTutorial",
                                    "BoardsSpreadTutorial", "LifeRingTutorial", "NextDioramaButtonTutorial",
                                    "PreviewDailyLoginTutorial", "DailyLoginTutorial", "PowerUpTutorial",
                                    "PreviewTinkerTableTutorial", "TinkerTableTutorial"));
}

}  // namespace
}  // namespace Vexo::Pimlo
