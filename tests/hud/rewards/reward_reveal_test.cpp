#include "app/scene/event_system_service.h"
#include "hud/bar/hud_scene_controller.h"
#include "hud/rewards/reward_animation_scene_controller.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/seams/navigator.h"
#include "tests/support/small_tour.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

// The player has 100 coins before the rewards.
class RevealTest : public SmallTourTest {
 protected:
  RevealTest() {
    Start(inA);
    Get<ResourcesStateService>().Add(CurrencyType::Coins, 100);
    game->Await(Get<TransitionScreenController>().Hide());
    game->Load<HudSceneController>()->Init();
    popup = game->Load<RewardAnimationSceneController>();
  }

  std::vector<Reward> Claim(const std::vector<RewardConfig>& configs) {
    return Get<RewardBundleService>().CreateAndClaimRewards(configs);
  }
  Task<> Reveal(const std::vector<RewardConfig>& configs, const RevealStyle& style = {}) {
    return game->Load<RewardAnimationSceneController>()->ShowAndAwait(Claim(configs), style);
  }
  bool Sees(const char* words) { return game->player.Sees(Words(words)); }
  void WaitToSee(const char* words) { game->player.WaitToSee(Words(words)); }
  void Tap() {
    game->app.Tap(Vec2{540, 1100});  // The summary's entries lie there, too.
    game->Run(0.1);
  }
  void ExpectNothingLeftBehind() {
    EXPECT_TRUE(Get<IEventSystemService>().IsEnabled());
    EXPECT_FALSE(Get<PopupStackService>().IsOnStack(*popup));
  }

  RewardAnimationSceneController* popup = nullptr;
  const RewardConfig kites{RewardType::Booster, "smart", 2}, hammer{RewardType::PowerUp, "Hammer", 3},
      keys{RewardType::Currency, "Keys", 7}, card{RewardType::Collectible, "card_ticket", 1};
};

TEST_F(RevealTest, ATapSkipsOneRewardAndTheSummaryWaits) {
  const Task<> reveal = Get<INavigator>().RevealRewards(Claim({keys, kites, Coins(50), hammer, card}));
  WaitToSee("1 / 5");
  EXPECT_TRUE(Sees("100"));
  WaitToSee("2 / 5");
  WaitToSee("x2");
  Tap();
  EXPECT_TRUE(Sees("3 / 5") && Sees("100"));
  EXPECT_FALSE(game->player.Sees("Smart/Body/Icon"));
  WaitToSee("4 / 5");
  EXPECT_TRUE(Sees("150"));
  WaitToSee("card_ticket");

  WaitToSee("General_TapToContinue");
  game->Run(0.8);
  Tap();  // The entries are still coming in.
  game->app.device.phone.keys.Press(Key::Escape);
  game->Run(10);
  EXPECT_TRUE(Sees("x7") && Sees("x50") && Sees("x1"));
  Tap();
  game->Await(reveal, 2);
  ExpectNothingLeftBehind();
}

TEST_F(RevealTest, TheCrownMakesRoomForTheSummaryHoweverFastThePlayerTaps) {
  const Task<> reveal = Reveal({hammer, kites}, {.isCrownRewards = true});
  for (int i = 0; i < 3; i++) Tap();
  WaitToSee("General_TapToContinue");
  game->Run(1);
  EXPECT_LT(popup->sceneRoot->crown->LocalScale().x, 0.01f);
}

TEST_F(RevealTest, SkippedCoinsAreCountedAtOnceAndOnlyOnce) {
  const Task<> reveal = Reveal({Coins(500), Coins(30)});
  WaitToSee("1 / 2");
  game->RunUntil([&] { return !Sees("100"); });
  Tap();
  EXPECT_TRUE(Sees("600"));
  WaitToSee("General_TapToContinue");
  game->Run(3);
  EXPECT_TRUE(Sees("630"));
}

TEST_F(RevealTest, TheCounterIsRightAlsoWhenNoCoinsCome) {
  Get<ResourcesStateService>().Remove({CurrencyType::Coins, 60});
  const Task<> reveal = Reveal({hammer});
  WaitToSee("x3");
  EXPECT_TRUE(Sees("40"));
}

TEST_F(RevealTest, OneThatWasHiddenHalfwayLeavesNoPrizeOnTheStage) {
  const Task<> first = Reveal({kites});
  WaitToSee("x2");
  game->Await(
      Get<SceneControllerService>().UnloadAsync<RewardAnimationSceneController>(UnloadOption::Deactivate));
  const Task<> second = Reveal({hammer});
  WaitToSee("x3");
  EXPECT_FALSE(game->player.Sees("Smart/Body/Icon"));
}

TEST_F(RevealTest, WithoutASummaryItEndsByItself) {
  const struct {
    std::vector<RewardConfig> rewards;
    RevealStyle style;
  } cases[] = {{{}, {}},
               {{hammer}, {}},
               {{{RewardType::Collectible, "no_such_card", 1}}, {}},
               {{hammer, kites}, {.skipSummary = true}},
               {{hammer, kites}, {.background = RevealStyle::Background::Darkened}},
               {{hammer}, {.isCrownRewards = true}}};
  for (const auto& [rewards, style] : cases) {
    game->Await(Reveal(rewards, style));
    ExpectNothingLeftBehind();
    EXPECT_EQ(Get<TransitionScreenController>().IsClear(), !style.isCrownRewards);
  }
}

TEST_F(RevealTest, ASecondOneWaitsForItsTurnAndListsOnlyItsOwnRewards) {
  const Task<> first = Reveal({hammer, keys}), second = Reveal({kites, card});
  for (const bool isFirst : {true, false}) {
    WaitToSee("General_TapToContinue");
    game->Run(2);
    EXPECT_EQ(Sees("x3"), isFirst);
    EXPECT_EQ(Sees("x2"), !isFirst);
    Tap();
    game->Await(isFirst ? first : second);
  }
  ExpectNothingLeftBehind();
}

TEST_F(RevealTest, TakenAwayAtAnyMomentItLetsItsCallerAndTheInputGo) {
  for (const double moment : {0.0, 0.5, 2.5, 5.0, 6.0}) {
    const Task<> reveal = Reveal({Coins(50), hammer});
    game->Run(moment);
    game->Await(
        Get<SceneControllerService>().UnloadAsync<RewardAnimationSceneController>(UnloadOption::Unload));
    EXPECT_THROW(game->Await(reveal), Cancelled) << moment;
    game->Run(3);
    ExpectNothingLeftBehind();
  }
}

}  // namespace Vexo::Pimlo
