/*
 * Tests when the game state is written, what stops it and how a stored text is read back. Changes
 * run inside transactions, and a save follows at the end of a frame once no transaction is open.
 * The tests look at the stored game for what reached the disk and at the services for what is in
 * memory. Most of them then start again, because only the next start shows what was kept.
 */
#include "app/config/config_service.h"
#include "app/life/reload_application_command.h"
#include "platform/base/random.h"
#include "state/commands/cheats.h"
#include "state/player/game_state_info_service.h"
#include "tests/support/full_disk.h"
#include "tests/support/small_tour.h"

namespace Vexo::Pimlo {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class SavingTest : public SmallTourTest {
 protected:
  IGameStateService& Service() { return Get<IGameStateService>(); }
  std::function<void()> Adding(int coins) {
    return [this, coins] { Get<ResourcesStateService>().Add(CurrencyType::Coins, coins); };
  }
  void Earn(int coins) { Service().ExecuteTransaction(Adding(coins)); }
  // Counts the lines in the log, so the text has to match the service's message exactly.
  auto Saves() {
    return std::ranges::count(game->app.log.Lines(LogKind::Log), "Saved GameState to player prefs.");
  }
};

TEST_F(SavingTest, ANewPlayerIsStampedOnceAndStandsBeforeTheFirstLevel) {
  Start();
  const GameState first = StoredGame();
  EXPECT_EQ(WriteJson(first.maps),
            R"([{"MapId":"000_vnq_tutorial","LastPlayedLevelNumber":0,"UnlockedKeySightIds":[],)"
            R"("Generic":[{"Stars":0,"UnlockedStars":[]}],"Action":[{"UnlockedStars":[],"Medals":0}]}])");
  EXPECT_EQ(first.GetCoins(), 0) << "or the cloud's game would not be taken without asking";
  EXPECT_GE(first.info.playerSeed, 0);
  EXPECT_THAT(first.info.syncTimeStamp, testing::StartsWith("03/02/2026 09:00:"));
  // The stored version has its third number set to zero: 0.9.7 becomes 0.9.0.0.
  EXPECT_EQ(first.compatibleGameVersionConfig.android.minVersion, Version(0, 9, 0, 0));
  EXPECT_EQ(Get<IConfigService>().PlatformVersionConfig().minVersion, Version(0, 9, 7));

  // Another day and another random seed, so a first login or player seed that was made anew would
  // differ from the stored one.
  Start({}, [](Headless& app) {
    app.MoveClock(Span::Days(1));
    SeedCosmeticRandom(2);
  });
  const GameState second = StoredGame();
  EXPECT_THAT(second.info.syncTimeStamp, testing::StartsWith("03/03/2026"));
  EXPECT_EQ(second.info.playerSeed, first.info.playerSeed);
  EXPECT_EQ(second.info.firstLogin.Calendar().day, 2);
  EXPECT_EQ(second.firstTouchTimestamp.Calendar().day, 2);
  EXPECT_THAT(Reports(), IsEmpty());
}

TEST_F(SavingTest, TheTransactionsOfAFrameAreSavedTogether) {
  Start();
  const auto before = Saves();
  Earn(1);
  // A transaction within a transaction must neither save on its own nor lose its 2 coins.
  Service().ExecuteTransaction([&] { Earn(2); });
  const Task<bool> last = Service().ExecuteTransactionAndAwait(Adding(4));
  EXPECT_FALSE(last.IsOver());
  EXPECT_TRUE(game->Await(last));
  // Runs on so that a second save would have time to show up in the count.
  game->Run(1);
  EXPECT_EQ(Saves() - before, 1);
  EXPECT_EQ(StoredGame().GetCoins(), 7);
}

TEST_F(SavingTest, NothingIsSavedWhileAnAsynchronousTransactionIsOpen) {
  Start();
  const Completion<> answered;
  const Task<bool> open = Service().ExecuteAsyncTransaction([&] { return answered.Wait(); });
  // The 5 coins are in memory, but the open transaction holds back the save, so the awaited result
  // is false. They are stored when the open one ends.
  EXPECT_FALSE(game->Await(Service().ExecuteTransactionAndAwait(Adding(5))));
  game->Run(1);
  EXPECT_EQ(StoredGame().GetCoins(), 0);
  answered.TrySet();
  EXPECT_TRUE(game->Await(open));
  EXPECT_EQ(StoredGame().GetCoins(), 5);
}

TEST_F(SavingTest, ATransactionThatFailsOrIsDroppedDoesNotStopSaving) {
  Start();
  const auto before = Saves();
  EXPECT_THROW(Service().ExecuteTransaction([] { throw Error("No"); }), Error);
  // Dropping the task has to close its transaction, or it would hold back saving for 100 seconds.
  Service().ExecuteAsyncTransaction([] { return Seconds(100); }).Drop();
  game->Run(1);
  EXPECT_EQ(Saves(), before);

  Earn(5);
  game->app.Step();
  Start();
  EXPECT_EQ(OwnedCoins(), 5);
}

TEST_F(SavingTest, NothingIsSavedAfterAnErrorHasEndedPlay) {
  Start();
  game->app.errorsAreExpected = true;
  Earn(5);
  // Comes in the same frame as the first 5 coins, before their save is made, so both sums are
  // missing after the reload.
  LogError("Half done");
  game->Run(1);
  Earn(5);
  Create<ReloadApplicationCommand>()->Execute();
  game->AwaitStart();
  EXPECT_EQ(OwnedCoins(), 0);
}

// The action is taken by value, so it lives in the coroutine and is still there when the frame
// ends.
static Task<> AtEndOfFrame(std::function<void()> action) {
  co_await EndOfFrame();
  action();
}

TEST_F(SavingTest, ARestartWritesTheSaveThatStillWaits) {
  Start();
  AtEndOfFrame([&] {
    Earn(5);  // Its save would be made at the end of the next frame, which this run never has.
    Create<ReloadApplicationCommand>()->Execute();
  }).Detach();
  // The single frame in which the coins are earned and the reload begins.
  game->app.Step();
  game->AwaitStart();
  EXPECT_EQ(OwnedCoins(), 5);
}

TEST_F(SavingTest, AResetGameDoesNotComeBack) {
  Start(inA);
  // Set by hand, so that its absence afterwards is the work of the reset.
  Stored().Set("LocalStamp", "03/01/2026 08:00:00");
  Earn(5);
  game->Await(Service().Reset());
  game->Run(1);
  EXPECT_FALSE(Stored().Has("GameState"));
  EXPECT_EQ(Stored().Get("LocalStamp"), "");

  Earn(5);  // The services work on the old document until the restart.
  game->Run(1);
  Start();
  EXPECT_EQ(OwnedCoins(), 0);
  EXPECT_FALSE(Maps().IsMapUnlocked("a"));
}

TEST_F(SavingTest, AWinThatTheDiskRefusedIsLostWholeOrSavedWhole) {
  const auto win = [&] { Create<CheatWinDedoduvaCommand>()->Init(Level(0)).Execute(); };
  Start(inA);
  {
    const FullDisk disk;
    EXPECT_FALSE(game->Await(Service().ExecuteTransactionAndAwait(win)));
    // The game ends while the disk is still full, so nothing can be written on the way out either.
    game.reset();
  }
  Start();
  EXPECT_EQ(Level(0).Badges(), 0);
  EXPECT_EQ(OwnedCoins(), 0);

  {
    const FullDisk disk;
    win();
    game->Run(1);
  }
  // The disk has room again and no new transaction follows, so the refused save has to be tried
  // again by itself.
  game->Run(30);
  {
    const FullDisk disk;  // Nothing is written on the way out, as when the process is killed.
    game.reset();
  }
  Start();
  EXPECT_TRUE(Level(0).IsMastered() && Level(0).IsCrownUnlocked());
  // The coins and the badges come from the same win and have to arrive together.
  EXPECT_EQ(OwnedCoins(), 27);
}

TEST_F(SavingTest, AnUnreadableGameIsKeptAsideAndLosesItsStamp) {
  // A text cut off after 40 characters, valid JSON that is no object, and a field of the wrong
  // type.
  const std::string damaged[] = {std::string(inA).substr(0, 40), "null", R"({"Maps": 3})"};
  for (const std::string& text : damaged) {
    Start(text, [](Headless& app) { app.device.preferences.Set("LocalStamp", "03/01/2026 08:00:00"); });
    EXPECT_THAT(Reports(), ElementsAre(HasSubstr("Local game state cannot be loaded! Exception: "))) << text;
    EXPECT_EQ(Stored().Get("LocalStamp"), "") << "with it the empty game would overwrite the cloud's";
    EXPECT_EQ(Maps().CurrentMapId(), "000_vnq_tutorial");
  }
  EXPECT_EQ(Stored().Get("UnreadableGameState1"), damaged[0]);
  // The copies are numbered across starts, so a later damaged game does not replace an earlier
  // one.
  EXPECT_EQ(Stored().Get("UnreadableGameState3"), damaged[2]);
}

TEST_F(SavingTest, OddValuesCostOnlyThemselves) {
  Start(R"({"Maps": [null, {"MapId": "gone", "Generic": [{}]}], "Shop": null, "Later": 1,
            "Resources": {"Currencies": {"Coins": -5, "Gems": 9, "Keys": 2}},
            "Info": {"UpdatePopupShownVersion": "soon"}})");
  EXPECT_EQ(OwnedCoins(), 0);
  EXPECT_THAT(Reports(), Contains(HasSubstr("Negative resource recovered: Coins")));
  EXPECT_EQ(Owned(CurrencyType::Keys), 2);
  EXPECT_EQ(Maps().CurrentMapId(), "000_vnq_tutorial");
  EXPECT_EQ(Maps().GlobalStarAmount(), 0);
  EXPECT_EQ(Get<GameStateInfoService>().UpdatePopupShownVersion(), Version(0, 0, 0, 0));
  // The null entry was dropped, which puts this one first.
  EXPECT_EQ(StoredGame().maps[0].mapId, "gone") << "a later configuration may know it again";
  EXPECT_THAT(StoredGame().maps[0].generic[0].unlockedStars, IsEmpty()) << "and it is not migrated";
}

TEST_F(SavingTest, CountedStarsAreMigratedOnce) {
  Start(R"({"Maps": [{"MapId": "a", "LastPlayedLevelNumber": 3, "Action": [{"Medals": 1}],
    "Generic": [{"Stars": 1}, {}, {"Stars": 3, "UnlockedStars": ["Turns"]}, {"Stars": 0}]}]})");
  using enum StarType;
  EXPECT_THAT(Level(0).UnlockedStars(), ElementsAre(PuzzleSolved));
  // Without a count or a list, a level below the stored number 3 gets all three stars. One with a
  // list keeps it in front and gains what is missing, and a count of 0 gives none.
  EXPECT_THAT(Level(1).UnlockedStars(), testing::UnorderedElementsAre(PuzzleSolved, Turns, Blasters));
  EXPECT_THAT(Level(2).UnlockedStars(), ElementsAre(Turns, PuzzleSolved, Blasters));
  EXPECT_THAT(Level(3).UnlockedStars(), IsEmpty());
  EXPECT_THAT(StoredGame().maps[0].action[0].unlockedStars, IsEmpty());
  // The two are the levels that came out of the migration with three stars.
  EXPECT_EQ(Maps().CurrentMapStateController().GetCrownsAmount(), 2);

  // Turns come from the first win and Blasters from the second. Level 0 then has all three stars
  // but no attempt with both, and a second migration would wrongly give it the crown.
  Win(Level(0), 10, 0);
  Win(Level(0), 0, 4);
  game->app.Step();
  Start();
  EXPECT_TRUE(Level(0).IsMastered());
  EXPECT_FALSE(Level(0).IsCrownUnlocked()) << "three stars no longer make a crown";
}

}  // namespace Vexo::Pimlo
