/*
 * Plays one player's game on a phone and a tablet against a scripted cloud and checks which game
 * survives a conflict, what is backed up and how often the player is asked. A test usually builds
 * the conflict with LetTwoDevicesDiffer, answers through mergeChoice or by tapping, and sets off
 * synchronization by an arrival, a start or a direct call. Answers for mergeChoice and faults of
 * the server have to be set before the step they are meant for.
 */
#include "app/account/authentication_service.h"
#include "app/life/game_context_service.h"
#include "platform/canvas/text.h"
#include "state/saving/game_state_service.h"
#include "state/saving/local_game_state.h"
#include "tests/state/cloud/household.h"
#include "tests/support/shortcuts.h"
#include "ui/popups/blocking_overlay_scene_controller.h"

namespace Vexo::Pimlo {

using namespace testing;

class Synchronization : public Household {
 protected:
  // The phone is running, with 110 coins, and has not seen yet that the tablet has left 160 in the cloud.
  void LetTwoDevicesDiffer() {
    Start("phone");
    Earn(100);
    Start("tablet");
    EXPECT_EQ(Restarts(), 1);
    Earn(60);
    Launch("phone");
    // The connection is cut between Launch and FinishStart. Otherwise the phone would find the 160
    // coins during its start, and the conflict would be settled before the test begins. The phone
    // then holds 100 + 10 = 110.
    Database().Connect(false);
    FinishStart();
    Earn(10);
    Database().Connect(true);
    game->Run(1);
  }
  int CoinsInOnlyBackup() {
    const Json::Object backups = *Json::Parse(Database().GetOnServer(cloudBackups)).AsObject();
    EXPECT_EQ(backups.size(), 1u);
    // The value of a backup is itself JSON text and is parsed a second time.
    return ReadGameState(*backups.at(0).second.AsText(), "backup").GetCoins();
  }
};

TEST_F(Synchronization, TheFirstStartUploadsWithoutARestart) {
  Start("phone");
  EXPECT_EQ(Database().GetOnServer(cloudGame), Preferences().Get("GameState"));
  EXPECT_EQ(Preferences().Get("LocalStamp"), "03/02/2026 09:10:00");
  EXPECT_EQ(Restarts(), 0);
  EXPECT_THAT(Reports(), IsEmpty());
}

TEST_F(Synchronization, ThePlayerKeepsTheDevicesGameAndNothingIsUploadedBeforeTheChoice) {
  LetTwoDevicesDiffer();
  auto* overlay = game->Load<BlockingOverlaySceneController>();
  overlay->SetSceneRootActive(true);
  const Task<bool> sync = game->Get<IGameStateService>()->SynchronizeGameStates();
  game->player.WaitToSee(keepDevice);
  EXPECT_EQ(game->app.Get<Text>("PopupMerge/Panel/StateA/Gold").GetText(), "110");
  EXPECT_EQ(game->app.Get<Text>("PopupMerge/Panel/StateB/Gold").GetText(), "160");
  game->player.PressBack();
  // Back must not count as an answer. The game goes on behind the question, so the device reaches
  // 111 while the cloud stays at 160, and the answer then uploads 111, not the 110 shown on the
  // panel.
  Earn(1);
  EXPECT_EQ(InCloud().GetCoins(), 160);

  game->player.Tap(keepDevice);
  EXPECT_FALSE(game->Await(sync));
  EXPECT_TRUE(overlay->IsSceneRootActive());
  EXPECT_EQ(InCloud().GetCoins(), 111);
  EXPECT_EQ(CoinsInOnlyBackup(), 160);
}

TEST_F(Synchronization, ThePlayerTakesTheCloudsGame) {
  LetTwoDevicesDiffer();
  mergeChoice = takeCloud;
  Arrive();
  EXPECT_EQ(Restarts(), 1);
  EXPECT_EQ(MergeQuestions(), 1);
  EXPECT_EQ(Coins(), 160);
  EXPECT_EQ(CoinsInOnlyBackup(), 110);
}

// The other tests make the calls of an arrival themselves, which is faster.
TEST_F(Synchronization, TheMapItselfAsksAndThenBringsTheGiftToTheGameThatGoesOn) {
  LetTwoDevicesDiffer();
  SendCommand(
      R"("Type": "Reward", "RewardConfigs": [{"Type": "Currency", "SubType": "Coins", "Amount": 7}])");
  Shortcuts::OpenMap(*game);
  PlayAlongUntil([&] { return MergeQuestions() > 0; });
  game->player.Tap(takeCloud);
  PlayAlongUntil([&] { return Restarts() == 1; });
  FinishStart();
  // The gift must not be paid into the game that is given up, whose backup still has 110. It
  // arrives after the restart: 160 + 7 = 167.
  EXPECT_EQ(Coins(), 160);
  EXPECT_EQ(CoinsInOnlyBackup(), 110);
  Shortcuts::OpenMap(*game);
  PlayAlongUntil([&] { return Coins() == 167; });
}

TEST_F(Synchronization, AGameOfANewerApplicationIsNeitherTakenNorOverwritten) {
  LetTwoDevicesDiffer();
  GameState newer = InCloud();
  // Taking a game that demands version 99 ends in a request to update instead of a restart. The
  // task stays open, the server's text stays the same to the letter, and the coin earned meanwhile
  // is kept on the device: 110 + 1 = 111.
  newer.compatibleGameVersionConfig.android = {.minVersion = {99, 0, 0, 0},
                                               .storeUrl = "https://store.example"};
  Database().SetOnServer(cloudGame, WriteJson(newer));
  const Task<bool> sync = game->Get<IGameStateService>()->SynchronizeGameStates();
  game->player.Tap(takeCloud);
  game->player.Tap(Words("PopupMessage_Button_Update"));
  game->player.PressBack();
  Earn(1);
  EXPECT_THAT(game->app.openedUrls, ElementsAre("https://store.example"));
  EXPECT_FALSE(sync.IsOver());
  EXPECT_EQ(Database().GetOnServer(cloudGame), WriteJson(newer));
  EXPECT_EQ(ReadGameState(Preferences().Get("GameState"), "device").GetCoins(), 111);
}

TEST_F(Synchronization, AnOldApplicationOnANewDeviceDoesNotStripANewerGame) {
  Start("phone");
  Earn(100);
  GameState newer = InCloud();
  newer.compatibleGameVersionConfig.android = {.minVersion = {99, 0, 0, 0}};
  Launch("tablet");
  // The record is replaced before the start goes on, so the tablet meets the newer game at its
  // first look. Comparing the whole text would also reveal a field lost by reading and writing it
  // again.
  Database().SetOnServer(cloudGame, WriteJson(newer));
  game->player.WaitToSee(Words("PopupMessage_Button_Update"));
  game->Run(5);
  EXPECT_EQ(Database().GetOnServer(cloudGame), WriteJson(newer));
}

TEST_F(Synchronization, UploadsRestDuringAPuzzleAndNeverGoToAnotherAccount) {
  Start("phone");
  const std::string stamp = Preferences().Get("LocalStamp");
  game->Get<GameContextService>()->SwitchContext(GameContext::Dedoduva);
  Earn(5);
  EXPECT_EQ(InCloud().GetCoins(), 0);
  EXPECT_EQ(Preferences().Get("LocalStamp"), stamp);
  Arrive();
  EXPECT_EQ(InCloud().GetCoins(), 5);
  EXPECT_NE(Preferences().Get("LocalStamp"), stamp);

  // The account changes without an arrival, so the sixth coin must reach neither the new account's
  // record nor the old one's.
  game->app.services.accounts.Choose("u2");
  game->Await(game->Get<IAuthenticationService>()->Authenticate());
  Earn(1);
  EXPECT_EQ(Database().GetOnServer("release/users/u2/GameState"), "");
  EXPECT_EQ(InCloud().GetCoins(), 5);
}

TEST_F(Synchronization, ADamagedSaveIsRestoredFromTheCloud) {
  Start("phone");
  Database().write.Script({.delay = 1000});  // the stamp of an unanswered upload must go with the save
  Earn(100);
  // The cut leaves JSON that cannot be parsed, and the flush stores it before the next start reads
  // it.
  Preferences().Set("GameState", Preferences().Get("GameState").substr(0, 100));
  Preferences().Flush();
  Start("phone");
  EXPECT_THAT(Reports(), ElementsAre(HasSubstr("Local game state cannot be loaded!")));
  EXPECT_EQ(Restarts(), 1);
  EXPECT_EQ(Coins(), 100);
}

TEST_F(Synchronization, ADamagedCloudRecordStaysAsItIsAndAMissingOneIsWrittenAgain) {
  Launch("phone");
  Database().SetOnServer(cloudGame, R"({"Maps": [)");
  FinishStart();
  Earn(5);
  EXPECT_EQ(Database().GetOnServer(cloudGame), R"({"Maps": [)");
  EXPECT_THAT(Reports(), ElementsAre(HasSubstr("Online game state cannot be loaded!")));

  for (int i = 0; i < 2; i++) {
    Database().SetOnServer(cloudGame, "");
    Arrive();
    EXPECT_EQ(InCloud().GetCoins(), 5);
  }
  // The first report is the one from above, so the two rounds add just one between them, though
  // the record is written again in both.
  EXPECT_THAT(Reports(), ElementsAre(_, HasSubstr("Online game state faulty!")));
  EXPECT_EQ(Restarts(), 0);
}

TEST_F(Synchronization, ANewDeviceTakesTheCloudsGameOnceEvenIfNoUploadArrives) {
  Start("phone");
  Earn(100);
  Launch("tablet");
  // If the tablet needed a successful upload to note that it has taken the cloud's game, it would
  // restart again and again here.
  Database().write.Script({.error = std::make_exception_ptr(NetworkError("refused")), .isLasting = true});
  FinishStart();
  EXPECT_EQ(Restarts(), 1);
  EXPECT_EQ(Coins(), 100);
}

TEST_F(Synchronization, AnUploadCountsAlsoWhenItsAnswerComesLateOrNever) {
  Start("phone");
  game->Run(1);
  // The upload reaches the server, but its answer takes 8 seconds. After 6 the server has the new
  // stamp and the device still the old one; after 8 they agree.
  Database().write.Script({.delay = 8});
  Earn(1);
  game->Run(6);
  EXPECT_NE(Preferences().Get("LocalStamp"), InCloud().info.syncTimeStamp);
  game->Run(2);
  EXPECT_EQ(Preferences().Get("LocalStamp"), InCloud().info.syncTimeStamp);

  // The answer to the first of these is overtaken by that to the second.
  Database().write.Script({.delay = 3});
  Earn(1);
  Earn(1);
  game->Run(3);
  EXPECT_EQ(Preferences().Get("LocalStamp"), InCloud().info.syncTimeStamp);

  // Neither upload is answered before the next start, which must still recognise the cloud's game
  // as the device's own and not ask. The coins add up to 1 + 2 + 2 = 5.
  Database().write.Script({.delay = 1000});
  Database().write.Script({.isSilent = true});
  Earn(1);
  Earn(1);
  Start("phone");
  EXPECT_EQ(MergeQuestions(), 0);
  EXPECT_EQ(InCloud().GetCoins(), 5);
}

TEST_F(Synchronization, NobodyWaitsForAServerThatTakesUploadsAndKeepsSilent) {
  for (const Element& choice : {keepDevice, takeCloud}) {
    disks = folder / (choice.path == keepDevice.path ? "kept" : "taken");
    LetTwoDevicesDiffer();
    SendCommand(
        R"("Type": "Reward", "RewardConfigs": [{"Type": "Currency", "SubType": "Coins", "Amount": 7}])");
    Database().write.Script({.isSilent = true, .isLasting = true});
    mergeChoice = choice;
    // One question must do for the three arrivals, although no upload is ever confirmed, and each
    // arrival has to end within 4 seconds.
    for (int arrival = 0; arrival < 3; arrival++) {
      const double begun = game->app.clock.RealTime();
      Arrive();
      EXPECT_LT(game->app.clock.RealTime() - begun, 4);
    }
    EXPECT_EQ(MergeQuestions(), 1);
  }
}

TEST_F(Synchronization, WhoTakesAMinuteToAnswerIsAskedAgainOnlyIfAnotherDeviceHasPlayedOn) {
  for (const bool hasPlayedOn : {false, true}) {
    disks = folder / (hasPlayedOn ? "changed" : "unchanged");
    LetTwoDevicesDiffer();
    const Task<bool> sync = game->Get<IGameStateService>()->SynchronizeGameStates();
    game->player.WaitToSee(keepDevice);
    game->app.device.phone.Focus(false);
    game->Run(90);
    GameState tablet = InCloud();
    // The stamp alone shows that another device has written, since the coins stay at 160. It is
    // made after the 90 seconds, so it differs from that of the game in the question.
    tablet.info.syncTimeStamp = SaveStampOf(game->app.clock.UtcNow());
    if (hasPlayedOn) Database().SetOnServer(cloudGame, WriteJson(tablet));
    game->app.device.phone.Focus(true);
    game->player.Tap(keepDevice);
    EXPECT_FALSE(game->Await(sync));
    // So late an answer is not carried out at once in either case. The next arrival uploads the
    // 110, without asking if the cloud still has the game the player was shown, and after a second
    // question if not.
    EXPECT_EQ(InCloud().GetCoins(), 160);
    Arrive();
    EXPECT_EQ(InCloud().GetCoins(), 110);
    EXPECT_EQ(MergeQuestions(), hasPlayedOn ? 2 : 1);
  }
}

}  // namespace Vexo::Pimlo
