// The whole application meets the end of its process, a full disk and a bad database. An error line in the
// log, which would open the error screen, fails each of these tests by itself.

#include <fmt/format.h>

#include "app/scene/event_system_service.h"
#include "state/admin/admin_command.h"
#include "state/commands/cheats.h"
#include "state/maps/map_state_service.h"
#include "state/pursuits/daily_pursuit_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/saving/local_game_state.h"
#include "tests/state/cloud/household.h"
#include "tests/support/full_disk.h"

namespace Vexo::Pimlo {

class NothingIsLost : public Household {
 protected:
  void SendGift() {
    SendCommand(
        R"("Type": "Reward", "RewardConfigs": [{"Type": "Currency", "SubType": "Coins", "Amount": 50}])");
  }
  // Looks at the server and not at the device. The gift has to be the first command of the list.
  bool IsGiftConsumed() {
    return ReadAdminCommands(Database().GetOnServer(cloudCommands)).at(0).IsConsumed();
  }

  // All that a win and a claim change.
  static std::string Summary(const GameState& state) {
    return WriteJson(state.maps) + WriteJson(state.resources) + WriteJson(state.crafting) +
           WriteJson(state.dailyPursuits);
  }
  std::string Summary() { return Summary(game->Get<LocalGameState>()->Current()); }

  void FinishFirstPursuit() {
    const PursuitController& pursuit = game->Get<DailyPursuitStateService>()->Pursuits().at(0);
    // Brings the pursuit to its goal before any moment is recorded, so that the claim in the
    // scenario can succeed.
    game->Get<IGameStateService>()->ExecuteTransaction(
        [&] { pursuit.state->progress = pursuit.config->goal; });
    game->Run(1);
  }
};

TEST_F(NothingIsLost, WhenTheProcessEndsDuringAWinOrAClaim) {
  Start("phone");
  FinishFirstPursuit();
  // The index is the number of finished steps: 0 before the win, 1 after it, 2 after the claim.
  std::vector<std::string> states{Summary()};
  const auto finishStep = [&] {
    // Time for the save. Once `stepsDone` has gone up, the step counts as stored, and no later
    // copy may lack it.
    game->Run(1);
    states.push_back(Summary());
    stepsDone++;
  };
  const auto winAndClaim = [&] {
    MapLevel& level = *game->Get<MapStateService>()->CurrentMapLevels().front();
    game->Get<Container>()->Create<CheatWinDedoduvaCommand>()->Init(level).Execute();
    finishStep();
    ASSERT_TRUE(game->Get<DailyPursuitStateService>()->Claim(0));
    finishStep();
  };
  EndProcessAroundEachCommit(winAndClaim, [&] {
    Start("phone");
    const auto found = std::ranges::find(states, Summary());
    ASSERT_NE(found, states.end()) << "Half a transaction: " << Summary();
    // A step may reach the disk before it is counted, so a copy with one step done may hold state
    // 1 or 2. State 0 would mean that a finished win was lost.
    EXPECT_GE(found - states.begin(), stepsDone);
    EXPECT_EQ(Summary(InCloud()), Summary());
    EXPECT_EQ(MergeQuestions() + Restarts(), 0);
  });
}

TEST_F(NothingIsLost, WhenTheProcessEndsWhileTheCloudsGameIsTaken) {
  Start("phone");
  Earn(10);
  Start("tablet");
  Earn(90);
  mergeChoice = takeCloud;
  // The phone holds 10 coins, while the tablet took those over and added 90. Launching outside the
  // scenario leaves only the commits of the start-up, where the cloud's game is taken.
  Launch("phone");
  EndProcessAroundEachCommit([&] { FinishStart(); },
                             [&] {
                               Start("phone");
                               EXPECT_EQ(Coins(), 100);
                               EXPECT_EQ(InCloud().GetCoins(), 100);
                               EXPECT_NE(Database().GetOnServer(cloudBackups), "");
                             });
}

TEST_F(NothingIsLost, NorGivenTwiceWhenTheProcessEndsDuringAGift) {
  Start("phone");
  SendGift();
  EndProcessAroundEachCommit([&] { Arrive(); },
                             [&] {
                               Start("phone");
                               // A copy from before the gift still has to receive it here, and a
                               // copy from after it must not receive it again. Both end with 50.
                               Arrive();
                               EXPECT_EQ(Coins(), 50);
                               EXPECT_TRUE(IsGiftConsumed());
                             });
}

TEST_F(NothingIsLost, WhenTheDiskIsFullAndLaterFree) {
  Start("phone");
  SendGift();
  {
    const FullDisk disk;
    Arrive();
    // The gift still looks open in the cloud, so only the memory of the running game prevents a
    // second one.
    Arrive();
    EXPECT_EQ(Coins(), 50);
    EXPECT_FALSE(IsGiftConsumed()) << "The coins are not on the device's disk yet";
    // With the cloud out of reach and the disk full, the 7 coins exist nowhere but in memory.
    Database().Connect(false);
    Earn(7);
  }
  // The disk has room again, and the game gets time to repeat the save that failed.
  game->Run(4);
  Launch("phone");
  // The new process must be offline before its start-up, so that the 57 coins can only come from
  // the device's own disk.
  Database().Connect(false);
  FinishStart();
  EXPECT_EQ(Coins(), 57);

  Database().Connect(true);
  game->Run(1);
  Arrive();
  EXPECT_EQ(InCloud().GetCoins(), 57);
  EXPECT_TRUE(IsGiftConsumed());
  EXPECT_EQ(MergeQuestions(), 0);
}

// The phone starts and finds that the tablet has played too. The player keeps the phone's game, and then gets
// a gift. One call of the database in all this goes wrong.
class BadDatabase : public NothingIsLost {
 protected:
  void SetUp() override {
    Start("phone");
    Earn(10);
    Start("tablet");
    Earn(1);
    SendGift();
    // Ends the process so that nothing writes to the folders while they are being copied.
    game.reset();
  }

  template <class Result>
  void TryAtEachCall(Operation<Result> LocalDatabase::*operation, const Reply<Result>& trouble) {
    // Taken from `folder`, because `disks` points at the copy of the last round when a test calls
    // this a second time.
    const std::filesystem::path prepared = folder / "disks";
    // Round n lets n calls pass and spoils the next one. If start and arrival make five calls,
    // rounds 0 to 4 each spoil one, and round 5 finds its trouble unused and ends the loop.
    for (int goodCalls = 0;; goodCalls++) {
      SCOPED_TRACE(fmt::format("After {} good calls", goodCalls));
      disks = CopyDisks(prepared);
      Launch("phone");
      Operation<Result>& scripted = Database().*operation;
      // An empty reply stands for a good call and only takes up a place in the queue before the
      // trouble.
      for (int i = 0; i < goodCalls; i++) scripted.Script({});
      scripted.Script(trouble);
      FinishStart();
      Arrive();
      if (scripted.IsScripted()) {
        EXPECT_GT(goodCalls, 0) << "The operation was never called";
        return;
      }
      // Whatever blocked the player's input during the trouble must have released it again.
      EXPECT_TRUE(game->Get<IEventSystemService>()->IsEnabled());
      Earn(5);
      // An arrival without trouble, in which the game can make up for what failed before.
      Arrive();
      // The phone's 10, the gift of 50 and the 5 just earned make 65; the tablet's 1 coin went
      // with its game. This reads the stored text, as Coins() would show only what is in memory.
      EXPECT_EQ(ReadGameState(Preferences().Get("GameState"), "device").GetCoins(), 65);
      EXPECT_EQ(InCloud().GetCoins(), 65);
      EXPECT_TRUE(IsGiftConsumed());
      // At least one, since the trouble may make the game ask a second time.
      EXPECT_GE(MergeQuestions(), 1) << "The tablet's game was overwritten unasked";
    }
  }
};

TEST_F(BadDatabase, ThatFails) {
  const std::exception_ptr error = std::make_exception_ptr(NetworkError("refused"));
  TryAtEachCall(&LocalDatabase::read, {.error = error});
  TryAtEachCall(&LocalDatabase::write, {.error = error});
  TryAtEachCall(&LocalDatabase::push, {.error = error});
}

TEST_F(BadDatabase, ThatStaysSilent) {
  TryAtEachCall(&LocalDatabase::read, {.isSilent = true});
  TryAtEachCall(&LocalDatabase::write, {.isSilent = true});
  TryAtEachCall(&LocalDatabase::push, {.isSilent = true});
}

TEST_F(BadDatabase, ThatFailsOnlyAfterTheGameHasGivenUp) {
  const std::exception_ptr error = std::make_exception_ptr(NetworkError("refused"));
  TryAtEachCall(&LocalDatabase::read, {.error = error, .delay = 5.5});
  TryAtEachCall(&LocalDatabase::write, {.error = error, .delay = 5.5});
}

TEST_F(BadDatabase, ThatAnswersNonsense) {
  // The first is no JSON at all, the second is JSON but no object, and the third is an object
  // without members.
  for (const char* nonsense : {"<html>", "[1, 2]", "{}"})
    TryAtEachCall(&LocalDatabase::read, {.result = nonsense});
}

}  // namespace Vexo::Pimlo
