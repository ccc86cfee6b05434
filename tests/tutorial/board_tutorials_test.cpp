/*
 * Plays the tutorials that run on the puzzle board, and checks which moves they let through, when
 * their overlay is out of the way and which of them are noted as played. A test usually brings the
 * progress to a level, opens it, waits for a step by its text key, and then follows or disturbs
 * it. Moves are judged by the turns they cost: 0 means that the board refused the move, 1 that it
 * was made.
 */
#include "engine/entities/contexts.h"
#include "platform/device/phone.h"
#include "state/maps/unlocking_service.h"
#include "state/player/resources_state_service.h"
#include "tests/support/levels.h"
#include "tests/tutorial/tutorial_test.h"

namespace Vexo::Pimlo {
namespace {

using namespace Shortcuts;
using Dedoduva::PowerUpType;
using testing::ElementsAre;
using testing::IsEmpty;

class BoardTutorials : public TutorialTest {
 protected:
  void Open(const char* mapId, int localLevelNumber) {
    Progress(*game, mapId, localLevelNumber);
    OpenLevel(*game, localLevelNumber);
  }
  DedoduvaSceneController& Puzzle() { return *game->Get<DedoduvaSceneController>(); }
  // A step can hold the board by overriding the input or the hint, so the player is free only when
  // both overrides are gone.
  bool IsSteered() {
    return Puzzle().Contexts().input.HasOverrideInput() || Puzzle().Contexts().dedoduva.HasHintOverride();
  }

  Vec2 OnScreen(Cell cell) { return Puzzle().sceneRoot->GetSquareScreenPosition(cell); }
  // These two give the number of turns that the move has cost.
  int Swipe(Cell from, Cell to) {
    return CostOf([&] { ThePlayer().DragBetween(OnScreen(from), OnScreen(to), 0); });
  }
  int TapEach(const std::vector<Cell>& cells) {
    return CostOf([&] {
      for (const Cell cell : cells) game->app.Tap(OnScreen(cell));
    });
  }
  // Reads the turns on both sides of the move. The short run between gives the board time to take
  // the move, so a refused one is told from one that is merely late.
  int CostOf(const std::function<void()>& move) {
    const int before = Puzzle().TurnsLeft();
    move();
    game->Run(0.4);
    return before - Puzzle().TurnsLeft();
  }
};

TEST_F(BoardTutorials, TheFirstMoveCanBeMadeInEveryWayAndNoOther) {
  // The same two squares change places in each way: by a swipe from either side, or by a tap on
  // one and then the other.
  const std::function<int()> ways[] = {[&] {
                                         return Swipe({1, 6}, {1, 7});
                                       },
                                       [&] {
                                         return Swipe({1, 7}, {1, 6});
                                       },
                                       [&] {
                                         return TapEach({{1, 6}, {1, 7}});
                                       }};
  for (const auto& way : ways) {
    // A tutorial that is noted as played would not come again, so each round forgets the last one.
    // That is also why `Played()` holds a single name every time.
    game->Get<GameStateInfoService>()->ClearTutorials();
    game->app.Step();
    Start();
    OpenLevel(*game, 0);
    AwaitStep("Tutorial_FirstLevel_Body1");
    EXPECT_EQ(Swipe({2, 6}, {2, 7}), 0) << "It begins in the hole, and would make a match as well.";
    EXPECT_TRUE(IsSteered());

    EXPECT_EQ(way(), 1);
    AwaitEnd();
    EXPECT_FALSE(IsSteered());
    EXPECT_THAT(Played(), ElementsAre("FirstLevelTutorial"));
    EXPECT_TRUE(IsOverlayOutOfTheWay());
  }
}

TEST_F(BoardTutorials, TheKiteIsMadeLeftToFallAndFired) {
  Open(hill, 1);
  AwaitStep("Tutorial_Plane_Body1");
  ThePlayer().FollowTutorial();
  // Between the two steps the overlay is gone while the pieces still fall. The player must not be
  // able to move in this gap, though nothing on the screen bars the way.
  game->RunUntil([&] { return IsOverlayOutOfTheWay(); });
  EXPECT_EQ(Swipe({7, 7}, {7, 6}), 0) << "The board has not settled.";

  AwaitStep("Tutorial_Plane_Body2");
  EXPECT_EQ(Swipe({0, 5}, {1, 5}), 0);
  EXPECT_EQ(CostOf([&] { ThePlayer().FollowTutorial(); }), 1);
  AwaitEnd();
  EXPECT_FALSE(IsSteered());
  EXPECT_THAT(Played(), ElementsAre("SmartBlasterTutorial"));
}

TEST_F(BoardTutorials, WithoutAKiteInItsPlaceTheBoardIsSetFree) {
  Dedoduva::LevelConfig level = OneMoveLevel(99);
  // These squares take the piece of the corner {0, 0}, so that the first move leaves no kite where
  // the second step needs one. The tutorial then has to end by itself, and it still counts as
  // played.
  for (const Cell cell : {Cell{0, 7}, Cell{1, 6}, Cell{2, 6}}) level.board[cell] = level.board[{0, 0}];
  Progress(*game, hill, 1);
  OpenLevel(*game, 1, level);
  ThePlayer().FollowTutorial();

  game->RunUntil([&] { return !Tutorials().HasCurrentTutorial(); });
  EXPECT_THAT(Played(), ElementsAre("SmartBlasterTutorial"));
  EXPECT_EQ(Swipe({2, 1}, {2, 0}), 1);
}

TEST_F(BoardTutorials, NoMoveIsAskedForWhereTheBoardHasAHole) {
  Dedoduva::LevelConfig level = OneMoveLevel(99);
  // This is one of the two squares that the first move swaps, so that move cannot be asked for
  // here.
  level.board[{1, 7}] = std::nullopt;
  OpenLevel(*game, 0, level);
  game->Run(8);
  EXPECT_FALSE(Tutorials().HasCurrentTutorial());
  EXPECT_EQ(Swipe({2, 1}, {2, 0}), 1);
}

// A quick return finds the parts still on their way out.
TEST_F(BoardTutorials, APauseHidesTheStepAndItsEndBringsItBack) {
  Open(hill, 3);
  // After 1.0 the parts have left. After 0.05 or 0.0 they have not, so the end of the pause must
  // turn them round midway. All three must end with the panel and the hole in sight.
  for (const double pause : {1.0, 0.05, 0.0}) {
    AwaitStep("Tutorial_ColorBomb_Body1");
    Puzzle().PauseGame();
    game->Run(pause);
    EXPECT_EQ(IsOverlayOutOfTheWay(), pause == 1.0);
    Puzzle().ResumeGame();
    game->Run(1);
    for (const char* part : {"Tutorial/Panel", "Tutorial/Mask/Hole"})
      EXPECT_TRUE(ThePlayer().Sees(part)) << pause;
  }

  // The second pause begins when the parts have left and not yet come back.
  Puzzle().PauseGame();
  game->Run(0.15);
  Puzzle().ResumeGame();
  game->Run(0.12);
  Puzzle().PauseGame();
  // The run is long enough for a return begun by the first resume to finish, which would show here
  // as parts on the screen during a pause.
  game->Run(1.5);
  EXPECT_TRUE(IsOverlayOutOfTheWay());
  Puzzle().ResumeGame();
  ThePlayer().FollowTutorial();
  AwaitEnd();
  EXPECT_THAT(Played(), ElementsAre("ColorBombTutorial"));
}

TEST_F(BoardTutorials, TheHoleAndTheHandStayOnTheirSquaresWhenTheScreenChanges) {
  Screen& screen = game->app.device.phone.screen;
  screen.Resize({300, 2000}, {0, 0, 300, 2000});
  Open(hill, 0);
  AwaitStep("Tutorial_FirstLevel_Body1");
  const Object& hole = *game->app.Find("Tutorial/Mask/Hole");
  // Measured in squares, the hole keeps its width when the screen changes; in pixels it would not,
  // and the two readings could not be compared.
  const auto holeInSquares = [&] {
    return hole.Size().x / Puzzle().sceneRoot->GetSquareScreenWidth(*game->app.Find("Tutorial"));
  };
  const float before = holeInSquares();

  screen.Resize({600, 800}, {0, 0, 600, 800});
  game->Run(0.1);
  EXPECT_NEAR(holeInSquares(), before, 0.01);
  ThePlayer().FollowTutorial();
  AwaitEnd();
}

TEST_F(BoardTutorials, AnAbortAtAnyMomentLeavesNothingBehind) {
  // The abort comes as soon as the tutorial is current, shortly after, and when it has had time to
  // appear. An aborted one is not noted as played, so it returns in each round without being
  // cleared.
  for (const double moment : {0.0, 0.1, 1.0}) {
    Start();
    OpenLevel(*game, 0);
    game->RunUntil([&] { return Tutorials().HasCurrentTutorial(); });
    game->Run(moment);
    Tutorials().AbortCurrentTutorial();
    EXPECT_TRUE(IsOverlayOutOfTheWay()) << moment;
    EXPECT_FALSE(IsSteered());
    EXPECT_EQ(Swipe({6, 7}, {6, 6}), 1);
    game->Run(1);
    EXPECT_THAT(Played(), IsEmpty());
  }
}

TEST_F(BoardTutorials, PowerUpsAreFreeInEveryAttemptAtTheFirstLevelAfterTheIntroduction) {
  LevelDriver driver(*game);
  const int hammers = game->Get<ResourcesStateService>()->GetAmount(PowerUpType::Hammer);
  driver.Play(StripedLevel());
  AwaitStep("Tutorial_PowerUp_Body1");
  Puzzle().PauseGame();  // The level is left while the tutorial is hidden.

  // The first attempt ended without the hammer being used, so the same step has to come again.
  driver.Play(StripedLevel());
  AwaitStep("Tutorial_PowerUp_Body1");
  Puzzle().PauseGame();
  game->Run(0.5);
  EXPECT_TRUE(IsOverlayOutOfTheWay());
  Puzzle().ResumeGame();

  ThePlayer().Tap("PowerUps/Hammer");
  AwaitEnd();
  driver.TapSquare({3, 3});
  // Waits until the power-ups can be used again after the hammer's blow, so that the amount below
  // is read when a charge would already have been taken.
  game->RunUntil([&] { return ThePlayer().CanTap("PowerUps/Glove"); });
  EXPECT_EQ(game->Get<ResourcesStateService>()->GetAmount(PowerUpType::Hammer), hammers);

  Start();
  OpenLevel(*game, 0);
  AwaitStep("Tutorial_PowerUp_Body1");
}

TEST_F(BoardTutorials, LockedPowerUpsAreNotShown) {
  LevelDriver driver(*game);
  for (const PowerUpType type : {PowerUpType::Glove, PowerUpType::Hammer, PowerUpType::Shuffle})
    Config().unlocking.feature[std::string(FeatureKeyOf(type))] = 2;
  driver.Play(OneMoveLevel());
  EXPECT_FALSE(Tutorials().HasCurrentTutorial());
}

TEST_F(BoardTutorials, AnAttemptIntroducesOneObstacleAndAnInterruptedOneComesAgainAfterTheNextStart) {
  // The level holds both a box and ice, so two introductions compete in every attempt. Waiting for
  // the tick to pass 1 gives a tutorial the time to begin, which matters where none is expected.
  const auto attempt = [&] {
    Dedoduva::LevelConfig level = OneMoveLevel();
    level.tokenParams[{5, 5}][static_cast<int>(Dedoduva::TokenParameterKind::Ice)] = 1;
    level.tokenParams[{6, 5}][static_cast<int>(Dedoduva::TokenParameterKind::Box)] = 1;
    OpenLevel(*game, 2, level);
    game->RunUntil([&] { return Puzzle().Contexts().dedoduva.Tick().current > 1; });
  };
  Progress(*game, hill, 2);
  attempt();
  AwaitStep("Tutorial_BoxFeature_Body1");
  ThePlayer().FollowTutorial();
  AwaitEnd();
  attempt();
  AwaitStep("Tutorial_Feature_IceBody1");
  // The ice step was left unfinished by opening the level again. It must not return in the same
  // session, only after the `Start` below.
  attempt();
  EXPECT_FALSE(Tutorials().HasCurrentTutorial());

  Start();
  attempt();
  AwaitStep("Tutorial_Feature_IceBody1");
  ThePlayer().FollowTutorial();
  AwaitEnd();
  EXPECT_THAT(Played(), ElementsAre("BoxesTutorial", "IceTutorial"));
}

TEST_F(BoardTutorials, TheTourIntroducesEachObstacleWithThreePictures) {
  const std::tuple<const char*, int, const char*> levels[] = {
      {hill, 2, "BoxesTutorial"},         {hill, 4, "IceTutorial"},      {hill, 5, "BoardsSpreadTutorial"},
      {hill, 6, "LifeRingTutorial"},      {zandrel, 1, "CanTutorial"},   {zandrel, 2, "ChainsTutorial"},
      {zandrel, 3, "OilTutorial"},        {zandrel, 7, "JewelTutorial"}, {zandrel, 9, "AnchorTutorial"},
      {zandrel, 10, "TurnsPieceTutorial"}};
  for (const auto& [mapId, level, name] : levels) {
    Open(mapId, level);
    AwaitStep("Tutorial_GenericFeature_Header1");
    for (const char* slot : {"ImageBar/First", "ImageBar/Second", "ImageBar/Third"})
      EXPECT_TRUE(ThePlayer().Sees(slot)) << name;
    ThePlayer().FollowTutorial();
    AwaitEnd();
    // The header is the same for all of them, so only the name tells which one ran. The list grows
    // from level to level, hence the last entry.
    EXPECT_EQ(Played().back(), name);
  }
}

}  // namespace
}  // namespace Vexo::Pimlo
