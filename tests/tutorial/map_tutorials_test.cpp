/*
 * Checks the tutorials that begin on the map or in the screens opened from it: when they start,
 * what they bar meanwhile, and how they end if their target is lost. Progress, cards, gifts and
 * network are set before the map is opened, because the arrival there gives a tutorial its chance
 * to start. The names noted as played tell a finished tutorial from one that was given up, which
 * may come again after the next start.
 */
#include "map/key_sights/key_sight_controller.h"
#include "map/screen/map_ui_scene_controller.h"
#include "shop/sales/login_bonus_state_service.h"
#include "state/collectibles/collectible_state_service.h"
#include "state/maps/map_state_service.h"
#include "tests/tutorial/tutorial_test.h"
#include "ui/popups/blocking_overlay_scene_controller.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {
namespace {

using namespace Shortcuts;
using testing::ElementsAre;
using testing::IsEmpty;

class MapTutorials : public TutorialTest {
 protected:
  // Waits until the arrival has had every chance to start a tutorial.
  void AwaitRest() {
    game->RunUntil([&] { return game->Get<MapUiSceneController>()->IsAtRest(); }, 30);
    game->Run(1);
  }
  // Compares only the end of the path, so the parts above a button need not be spelled out. The
  // first match wins, and a name without a match throws.
  Object& Find(std::string_view name) {
    for (Button* button : game->app.Find("MapUi")->AllBelow<Button>())
      if (button->Owner().Path().ends_with(name)) return button->Owner();
    throw Error("There is no button " + std::string(name));
  }
  // The popup waits for an answer that the test may never give, so its task is detached and the
  // test goes on at once.
  void ShowNotice() {
    game->Load<PopupMessageSceneController>()
        ->ShowAndAwait("PopupMessage_Title_Notice", "PopupMessage_Body_Offline", "General_Button_Ok", true)
        .Detach();
  }
};

TEST_F(MapTutorials, ANewPlayerCanDoNothingButStartTheFirstLevel) {
  OpenMap(*game);
  AwaitStep("Tutorial_FirstPlay_Body1");
  EXPECT_FALSE(ThePlayer().CanTap("LevelI/Body/Button"));
  ThePlayer().FollowTutorial();

  game->RunUntil([&] { return ThePlayer().SeesTutorial(); });
  EXPECT_FALSE(ThePlayer().CanTap("LevelII/Body/Button"));
  ThePlayer().PressBack();
  // The drag begins on the button that the step wants tapped. It must not count as a tap, so no
  // popup may be open afterwards.
  ThePlayer().Drag("LevelI/Body/Button", {-400, 0});
  game->Run(2);
  EXPECT_EQ(game->Get<PopupStackService>()->StackTop(), nullptr);
  ThePlayer().FollowTutorial();

  AwaitStep("Tutorial_FirstLevel_Body1");
  EXPECT_THAT(Played(), ElementsAre("StartGameTutorial"));
}

TEST_F(MapTutorials, TheBackKeyPassesOnlyWhileNoStepIsShown) {
  OpenMap(*game);
  AwaitStep("Tutorial_FirstPlay_Body1");
  ShowNotice();
  ThePlayer().PressBack();
  game->Run(1);
  // The notice has to be still open here, or its closing below would prove nothing about the
  // hidden step.
  ASSERT_NE(game->Get<PopupStackService>()->StackTop(), nullptr);

  Tutorials().SetHiddenCurrentTutorial(true);
  ThePlayer().PressBack();
  game->Run(1);
  EXPECT_EQ(game->Get<PopupStackService>()->StackTop(), nullptr);
}

TEST_F(MapTutorials, AStepWhoseTargetCannotBeTappedIsGivenUpUntilTheNextStart) {
  const std::pair<const char*, std::function<void()>> mishaps[] = {
      {"disabled", [&] { Find("CraftingButton").Get<Button>()->SetInteractable(false); }},
      {"hidden by a popup", [&] { ShowNotice(); }},
      {"covered", [&] { game->Load<BlockingOverlaySceneController>()->SetSceneRootActive(true); }},
      {"destroyed", [&] { Destroy(Find("CraftingButton")); }}};
  Progress(*game, zandrel, 1);
  game->app.Step();
  for (const auto& [name, happen] : mishaps) {
    SCOPED_TRACE(name);
    Start();
    OpenMap(*game);
    AwaitStep("Tutorial_TinkerTable_Body1");
    game->Run(1);
    // The step has held for a while without harm, so it is the mishap that ends it and not
    // something in the arrival.
    ASSERT_TRUE(Tutorials().HasCurrentTutorial());
    happen();
    AwaitEnd();
    EXPECT_TRUE(IsOverlayOutOfTheWay());
    // A step that was given up leaves no name behind, which is also what lets the next round meet
    // the same step again.
    EXPECT_THAT(Played(), IsEmpty());
  }
}

TEST_F(MapTutorials, SparksFlyRoundATicketWhileTheArrowPointsAtIt) {
  // The number of levels won decides the ticket: at 0 the shop is pointed out, at 1 the workshop.
  const std::tuple<int, const char*, const char*> tickets[] = {
      {0, "Tutorial_Feature_Login_Body1", "ShopButton"}, {1, "Tutorial_TinkerTable_Body1", "CraftingButton"}};
  for (const auto& [levelsWon, step, ticket] : tickets) {
    SCOPED_TRACE(ticket);
    Start();
    Progress(*game, zandrel, levelsWon);
    OpenMap(*game);
    AwaitStep(step);
    const Object& sparks = *Find(ticket).Find("Highlight");
    EXPECT_TRUE(sparks.IsActive());
    ThePlayer().FollowTutorial();
    // Asks for the sparks' own flag. `IsActive` could also be false because something above them
    // was switched off when the tap opened another screen.
    EXPECT_FALSE(sparks.IsActiveSelf());
  }
}

TEST_F(MapTutorials, TheWorkshopIsNotPointedOutBehindThePopupOfAKeySight) {
  Progress(*game, zandrel, 0);
  auto& maps = *game->Get<MapStateService>();
  // Asks for one star more than the player has, so that the win on the next line makes up the
  // difference: with 30 stars the sight needs 31.
  Writable(maps.CurrentMapConfig()).keySights[0].requiredStars = maps.GlobalStarAmount() + 1;
  Win(*game, 0, 1);
  OpenMap(*game);
  ThePlayer().WaitToSee(Words("PopupKeySight_Button_Unlock"));
  game->Run(2);
  EXPECT_FALSE(Tutorials().HasCurrentTutorial());

  ThePlayer().Tap(Words("PopupKeySight_Button_Unlock"));
  ThePlayer().Tap("RewardAnimation/ContinueButton");
  ThePlayer().Tap("ZoomInUIView/Root/SafeZone/Close");
  // Only now, with the reward and the zoomed view closed, is the map free for the arrow.
  AwaitStep("Tutorial_TinkerTable_Body1");
}

TEST_F(MapTutorials, TheFirstRecipeIsPointedOutOnceItsCardsAreThere) {
  Progress(*game, zandrel, 1);
  auto& cards = *game->Get<CollectibleStateService>();
  // Without cards no recipe can be made, so the workshop opens but its own tutorial has to wait.
  for (const CollectibleConfig& card : Config().collectibles) cards.Remove(card.id, cards.GetAmount(card.id));
  OpenMap(*game);
  ThePlayer().FollowTutorial();
  game->Run(2);
  EXPECT_FALSE(Tutorials().HasCurrentTutorial());
  EXPECT_TRUE(IsOverlayOutOfTheWay());
  ThePlayer().PressBack();

  for (const CollectibleConfig& card : Config().collectibles) cards.Add(card.id, 50);
  ThePlayer().Tap("CraftingButton");
  ThePlayer().FollowTutorial();
  ThePlayer().WaitToSee("RewardAnimation/ContinueButton");
  EXPECT_THAT(Played(), ElementsAre("PreviewTinkerTableTutorial", "TinkerTableTutorial"));
}

TEST_F(MapTutorials, OnlyTheChallengeOfTheIntroductionIsExplainedByItsMedals) {
  // Sets the medals of the first challenge and goes to it over a fresh map. Some visits are
  // expected to show no tutorial, hence the follow that may find nothing to do.
  const auto visit = [&](int medals) {
    game->Get<MapStateService>()->CurrentChallengeLevels().front()->SetMedals(medals, true);
    OpenMap(*game);
    ThePlayer().Tap(KeySight(*game, 0).Button());
    game->Run(3);
    ThePlayer().TryFollowTutorial();
    AwaitEnd();
  };
  Progress(*game, hill, 4);
  UnlockKeySight(*game, 0);
  visit(2);
  // Both visits have medals and would get the same tutorial, so the second adds no name. The visit
  // to the other map adds none either, and the last one, without medals, brings the other
  // tutorial.
  visit(1);
  EXPECT_THAT(Played(), ElementsAre("KeysightTutorial2"));
  Progress(*game, zandrel, 3);
  UnlockKeySight(*game, 0);
  visit(0);
  EXPECT_THAT(Played(), ElementsAre("KeysightTutorial2"));
  game->Get<MapStateService>()->SwitchMaps(hill);
  visit(0);
  EXPECT_THAT(Played(), ElementsAre("KeysightTutorial2", "KeysightTutorial1"));
}

TEST_F(MapTutorials, TheShopIsPointedOutOnlyOnline) {
  Progress(*game, zandrel, 0);
  game->app.hasNetwork = false;
  game->app.services.database.Connect(false);
  OpenMap(*game);
  AwaitRest();
  EXPECT_FALSE(Tutorials().HasCurrentTutorial());

  game->app.hasNetwork = true;
  game->app.services.database.Connect(true);
  // The connection alone does not matter to a map that is already open in this test; a new arrival
  // is made to start the tutorial.
  OpenMap(*game);
  AwaitStep("Tutorial_Feature_Login_Body1");
}

TEST_F(MapTutorials, TheShopIsNotPointedOutWhenTheDailyGiftIsTaken) {
  Progress(*game, zandrel, 0);
  auto& gifts = *game->Get<LoginBonusStateService>();
  // The gift must be there to be taken, both for the claim below and for the test to mean
  // anything.
  ASSERT_TRUE(gifts.IsLoginBonusWaiting());
  gifts.ClaimLoginBonus(*gifts.GetLoginBonus());
  OpenMap(*game);
  AwaitRest();
  EXPECT_FALSE(Tutorials().HasCurrentTutorial());
  EXPECT_THAT(Played(), IsEmpty());
}

TEST_F(MapTutorials, TheDailyGiftIsTakenAndRevealedBeforeTheLastWord) {
  Progress(*game, zandrel, 0);
  OpenMap(*game);
  ThePlayer().FollowTutorial();
  AwaitStep("Tutorial_CollectDailyLogin_1");
  ThePlayer().FollowTutorial();
  ThePlayer().Tap("RewardAnimation/ContinueButton");
  AwaitStep("Tutorial_CollectDailyLogin_2");
  ThePlayer().FollowTutorial();
  AwaitEnd();
  EXPECT_THAT(Played(), ElementsAre("PreviewDailyLoginTutorial", "DailyLoginTutorial"));
  // A single event shows that following the tutorial took the gift once, and that its last step
  // did not take it again.
  EXPECT_EQ(game->Events("daily_bonus").size(), 1u);
}

TEST_F(MapTutorials, AGiftWhoseRevealWasCutShortHoldsNobodyUp) {
  Progress(*game, zandrel, 0);
  OpenMap(*game);
  ThePlayer().FollowTutorial();
  ThePlayer().FollowTutorial();
  ThePlayer().WaitToSee("RewardAnimation/ContinueButton");
  // Leaves in the middle of the reveal. The gift is already taken by then, so a tutorial that
  // insisted on it at the next start could never be finished.
  OpenMap(*game);
  AwaitEnd();

  Start();
  OpenMap(*game);
  ThePlayer().Tap("Tickets/ShopButton");
  game->Run(0.6);
  EXPECT_FALSE(Tutorials().HasCurrentTutorial());
  // The tap has to reach the button, which shows that no overlay is left over the shop.
  ThePlayer().Tap("Shop/SafeZone/CloseButton");
  EXPECT_THAT(Played(), ElementsAre("PreviewDailyLoginTutorial"));
}

}  // namespace
}  // namespace Vexo::Pimlo
