/*
 * Tests how a challenge level counts medals and how a play session relates to the level it is made
 * for. The first test hands a stored count and a request straight to a level. The others start the
 * small tour, bind sessions through commands and compare the session's level with the tour's.
 */
#include "engine/frame/input/recording.h"
#include "state/commands/cheats.h"
#include "state/levels/dedoduva_level_config_service.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

TEST(ChallengeLevel, EachMedalIsPlayedOnTheNextBoard) {
  // Without force a lower request is ignored: stored 4 and asked 2 stays 4, but forced it becomes
  // 2. The board follows the medals up to the last one, so 4 and 5 medals both give c_4. A
  // tutorial ends at 3 medals and c_2.
  const struct {
    bool isTutorial;
    int stored, asked;
    bool isForced;
    int medals;
    const char* levelId;
  } cases[] = {
      {false, 0, 1, false, 1, "c_1"}, {false, 4, 5, false, 5, "c_4"}, {false, 5, 6, false, 5, "c_4"},
      {false, 4, 2, false, 4, "c_4"}, {false, 4, 2, true, 2, "c_2"},  {true, 2, 4, false, 3, "c_2"},
      {true, 5, 6, false, 3, "c_2"},  // as read from a saved game that names no medals
  };
  const MapLevelConfig config{.levelId = "c"};
  for (const auto& c : cases) {
    MapLevelState state{.medals = c.stored};
    ChallengeLevel level(1, config, &state, c.isTutorial);
    level.SetMedals(c.asked, c.isForced);
    EXPECT_EQ(level.Medals(), c.medals) << "case " << &c - cases;
    EXPECT_EQ(level.LevelId(), c.levelId) << "case " << &c - cases;
  }
}

using SessionTest = SmallTourTest;

TEST_F(SessionTest, EachAttemptHasItsOwnAndOnlyAWinIsProgress) {
  Start(inA);
  EXPECT_EQ(GetCurrentDedoduvaSession(Get<Container>()), nullptr);
  Win(Level(0), 10);
  const auto won = GetCurrentDedoduvaSession(Get<Container>());
  EXPECT_TRUE(won->IsNewLevel());
  EXPECT_EQ(won->ProgressDelta(), 2);

  const auto lost = Create<CreateAndBindDedoduvaSessionCommand>()->Init(Level(0)).Execute();
  lost->outcome = DedoduvaOutcome{Dedoduva::OutcomeType::AnyFail};
  EXPECT_FALSE(lost->WasJustUnlocked());
  EXPECT_EQ(lost->ProgressDelta(), 0);
  EXPECT_NE(lost->sessionId, won->sessionId);
  EXPECT_NE(lost->seed, won->seed);
  // The test holds one reference itself, so a count of 1 means that binding the lost attempt
  // released the won one.
  EXPECT_EQ(won.use_count(), 1) << "attempts must not pile up";
}

TEST_F(SessionTest, AReplayLeavesThePlayersLevelsAlone) {
  Start(inA);
  const auto recording = std::make_shared<Dedoduva::DedoduvaRecording>();
  recording->seed = 77;
  const auto session = Create<CreateAndBindDedoduvaSessionCommand>()->Init(Level(0), recording).Execute();
  EXPECT_EQ(session->seed, 77);
  Create<CheatWinDedoduvaCommand>()->Execute();
  EXPECT_TRUE(session->level->IsWon());
  // The win is kept on the session's own level, which therefore has to be another object than the
  // tour's.
  EXPECT_FALSE(Level(0).IsWon());
  EXPECT_FALSE(Level(1).IsUnlocked());
}

TEST_F(SessionTest, ADefinitionIsLoadedOnceAndAMissingOneFails) {
  Start(inA);
  auto& definitions = Get<IDedoduvaLevelConfigService>();
  const auto* first = game->Await(definitions.GetLevelConfig(Level(0))).get();
  const auto again = definitions.GetLevelConfig(Level(0));
  ASSERT_TRUE(again.IsOver());
  EXPECT_EQ(again.Take().get(), first);
  // Asked twice, so that a failed load is not mistaken for a finished one.
  for (int i = 0; i < 2; i++) EXPECT_THROW(game->Await(definitions.GetLevelConfig(Level(1))), NotFound);
}

}  // namespace Vexo::Pimlo
