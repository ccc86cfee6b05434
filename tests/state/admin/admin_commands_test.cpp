/*
 * Checks what operator commands in a player's cloud list do to the game, and which result each of
 * them gets. A test appends commands as JSON, lets the game load and execute them through Arrive
 * or RunOnMap, and then compares the results, the coins and the number of restarts. The game
 * writes its results into the same list that it reads, so the list on the server is both input and
 * output. Several tests hold back or delay that write, to see that a command whose result is still
 * on its way is not run again.
 */
#include <fmt/format.h>

#include "app/account/authentication_service.h"
#include "app/config/album_config_service.h"
#include "app/config/map_config.h"
#include "app/core/game_settings.h"
#include "state/admin/admin_commands_service.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"
#include "tests/state/cloud/household.h"

namespace Vexo::Pimlo {

using namespace testing;

class AdminCommandsTest : public Household {
 protected:
  void SetUp() override { Start("phone"); }

  // Returns members without the outer braces, because SendCommand adds those. A test can therefore
  // append further members such as "Result" or "Created". The doubled braces are how fmt writes a
  // single one.
  static std::string Gift(std::string_view type, std::string_view subType, int amount = 1) {
    return fmt::format(
        R"("Type": "Reward", "RewardConfigs": [{{"Type": "{}", "SubType": "{}", "Amount": {}}}])", type,
        subType, amount);
  }
  // "Failed: Invalid map ID" for each command in the cloud.
  std::vector<std::string> Results() {
    game->Run(0.1);  // They are sent while the game goes on.
    std::vector<std::string> results;
    for (const AdminCommand& command : ReadAdminCommands(Database().GetOnServer(cloudCommands)))
      results.push_back(NameOf(command.result) + (command.error.empty() ? "" : ": " + command.error));
    return results;
  }
  // Only the loading is awaited here. The returned task may still be waiting for an answer of the
  // player, so the caller can act while a popup is open.
  Task<bool> RunOnMap() {
    game->Await(game->Get<IAdminCommandsService>()->LoadAdminCommands());
    return game->Get<IAdminCommandsService>()->ExecuteAndConsumeAdminCommands(AdminCommandContext::Map);
  }
  MapStateService& Maps() { return *game->Get<MapStateService>(); }
};

TEST_F(AdminCommandsTest, EachOpenOneOfTheMapRunsOnceAndAnInvalidOneTouchesNothing) {
  const auto smartBoosters = [&] {
    return game->Get<ResourcesStateService>()->GetAmount(Dedoduva::BoosterType::Smart);
  };
  // The game may begin with some boosters, so the test compares with this amount and not with
  // zero.
  const int boostersBefore = smartBoosters();
  const std::pair<std::string, std::string> cases[] = {
      {Gift("Currency", "Coins", 1000) + R"(, "Result": "Rejected")", "Rejected"},
      {Gift("Currency", "coins", 50), "Success"},
      {Gift("Booster", "Rocket"), "Failed: Invalid booster subtype: Rocket"},
      {Gift("Booster", "smart"), "Success"},
      {Gift("Currency", "Coins", -7), "Failed: Invalid amount: -7"},
      {Gift("Collectible", "card_of_nobody"), "Failed: Invalid collectible Id: card_of_nobody"},
      {Gift("RandomCollectible", "Rare"), "Failed"},
      {R"("Type": "2", "RewardConfigs": [null])", "Failed: Rewards are null or empty"},
      {R"("Type": "Reward", "RewardConfigs": [{"Type": "Currency", "SubType": "Coins", "Amount": 3}, null])",
       "Failed: Rewards are null or empty"},
      {Gift("Currency", "Coins") + R"(, "Created": null)", "Failed: No creation time"},
      {Gift("Currency", "Coins") + R"(, "Created": "2099-01-01T00:00:00Z")", "Failed: Invalid creation time"},
      {R"("Type": "MetaProgress", "GlobalLevelNumber": 9999)", "Failed: Invalid global level number"},
      {R"("Type": "MetaProgress", "MapId": "nowhere")", "Failed: Invalid map ID"},
      {R"("Type": "ClearCache")", "None"},
  };
  std::vector<std::string> results;
  for (const auto& [command, result] : cases) {
    SendCommand(command);
    results.push_back(result);
  }
  // The second arrival finds the same list again. If it ran anything twice, the coins would be 100
  // and there would be two new boosters.
  Arrive();
  Arrive();
  EXPECT_EQ(Results(), results);
  // Only the gift of 50 counts. The 1000 were rejected beforehand, and the 3 coins next to a null
  // entry are not given either: one bad reward stops its whole command.
  EXPECT_EQ(Coins(), 50);
  EXPECT_TRUE(game->app.Find("RewardAnimation")) << "The gifts were not revealed";
  EXPECT_EQ(smartBoosters(), boostersBefore + 1);
  EXPECT_EQ(Maps().GlobalStarAmount(), 0);
  EXPECT_EQ(Restarts(), 0);

  // ClearCache was still "None" after two arrivals on the map. The next start runs it and restarts
  // once; the stored IsReloadRequested goes with that restart.
  Start("phone");
  EXPECT_EQ(Results().back(), "Success");
  EXPECT_EQ(Restarts(), 1);
  EXPECT_THAT(Database().GetOnServer(cloudCommands),
              EndsWith(R"(Z","Result":"Success","IsReloadRequested":true}])"));
}

TEST_F(AdminCommandsTest, AResultThatWasNotSentYetBelongsToItsAccount) {
  const auto signInAndRun = [&](const std::string& account) {
    game->app.services.accounts.Choose(account);
    game->Await(game->Get<IAuthenticationService>()->Authenticate());
    const Task<bool> run = RunOnMap();
    // The run shows a reward that needs a tap, so simply awaiting it would not bring it to its
    // end.
    PlayAlongUntil([&] { return run.IsOver(); });
  };
  SendCommand(Gift("Currency", "Coins", 50));
  const std::string gift = Database().GetOnServer(cloudCommands);
  // From here on no write gets an answer, so the result of u1's gift stays on the device while the
  // cloud still shows the gift as open.
  Database().write.Script({.isSilent = true, .isLasting = true});
  signInAndRun("u1");
  Database().write.ClearScript();
  ASSERT_EQ(Coins(), 50);
  ASSERT_EQ(Database().GetOnServer(cloudCommands), gift) << "the result was to be lost on its way";

  // An operator gives the same to everybody.
  Database().SetOnServer("release/users/u2/Commands", gift);
  // The command of u2 is the same text, down to its time of creation. Only the account tells it
  // from the one that u1 has already received, so u2 must get 50 more.
  signInAndRun("u2");
  EXPECT_EQ(Coins(), 100);
  // For u1 the cloud still offers the gift, but the device remembers the result. The coins stay at
  // 100, and this time the result reaches the server.
  signInAndRun("u1");
  EXPECT_EQ(Coins(), 100);
  EXPECT_THAT(Results(), ElementsAre("Success"));
}

TEST_F(AdminCommandsTest, AListThatWasReadWhileAResultWasOnItsWayGivesNothingTwice) {
  SendCommand(Gift("Currency", "Coins", 50));
  const std::string gift = Database().GetOnServer(cloudCommands);
  // An arrival reads the commands and the game, and then the commands again to add the result.
  for (const double delay : {0, 0, 4}) Database().read.Script({.delay = delay});
  Arrive();
  game->Await(game->Get<IAdminCommandsService>()->LoadAdminCommands());
  ASSERT_EQ(Database().GetOnServer(cloudCommands), gift);

  // Longer than the delay of 4, so the result arrives in the cloud while the game still holds the
  // list that it loaded before.
  game->Run(5);
  EXPECT_THAT(Results(), ElementsAre("Success"));
  // Executes that outdated list, in which the gift looks open. A second gift would make 100 coins.
  const Task<bool> run =
      game->Get<IAdminCommandsService>()->ExecuteAndConsumeAdminCommands(AdminCommandContext::Map);
  PlayAlongUntil([&] { return run.IsOver(); });
  EXPECT_EQ(Coins(), 50);
}

TEST_F(AdminCommandsTest, AResultThatAnEarlierVersionHasNotSentIsSentNow) {
  SendCommand(Gift("Currency", "Coins", 50));
  AdminCommands list = ReadAdminCommands(Database().GetOnServer(cloudCommands));
  // Only the copy for the device is marked. In the cloud the gift is still open, so a game that
  // ignored the stored list would hand out 50 coins.
  list[0].result = AdminCommandResult::Success;
  Preferences().Set("UnsentAdminCommands", WriteJson(list));
  Arrive();
  EXPECT_EQ(Coins(), 0);
  EXPECT_THAT(Results(), ElementsAre("Success"));
}

TEST_F(AdminCommandsTest, OneUnknownTypeKeepsTheWholeListFromRunning) {
  for (const char* type :
       {R"("Type": "Bogus")", R"("Type": "None")", R"("Type": "reward")", R"("Kind": 2)"}) {
    // Empties the list, so that each round has just one valid gift followed by one command of an
    // unknown type.
    Database().SetOnServer(cloudCommands, "");
    SendCommand(Gift("Currency", "Coins"));
    SendCommand(type);
    Arrive();
    // The valid gift comes first and is still not given, so the list is read as a whole before any
    // of it runs. Type names are case-sensitive here: "reward" is unknown.
    EXPECT_EQ(Coins(), 0) << type;
  }
  // The same process runs through all four rounds, so its reports add up to one for each round.
  EXPECT_EQ(Reports().size(), 4u);
}

TEST_F(AdminCommandsTest, ThePlayerIsMovedOnOnlyAfterAgreeing) {
  const auto& tour = game->Get<AlbumConfigService>()->GetAvailableMapConfigs();
  const std::string secondMap = tour.at(1)->id;
  SendCommand(R"("Type": "MetaProgress", "GlobalLevelNumber": 3)");
  const Task<bool> declined = RunOnMap();
  game->player.WaitToSee(Words("PopupMessage_Title_Admin_MetaProgress"));
  SendCommand(R"("Type": "MetaProgress", "GlobalLevelNumber": 4)");  // while the popup is open
  game->player.PressBack();
  EXPECT_FALSE(game->Await(declined));
  // The result of the first command is written after the second one was added. "None" shows that
  // this write kept the newcomer and did not put back the shorter list.
  EXPECT_THAT(Results(), ElementsAre("Rejected", "None"));
  EXPECT_EQ(Maps().LatestGlobalLevelNumber(), 1);

  Arrive();
  EXPECT_EQ(Restarts(), 1);
  EXPECT_EQ(Maps().LatestGlobalLevelNumber(), 4);

  SendCommand(fmt::format(R"("Type": "MetaProgress", "MapId": "{}", "LocalLevelNumber": 2)", secondMap));
  SendCommand(R"("Type": "MetaProgress", "GlobalLevelNumber": 1)");
  Arrive();
  EXPECT_THAT(Results(), ElementsAre("Rejected", "Success", "Success", "Success"));
  EXPECT_EQ(Maps().LatestMapId(), secondMap);
  // Both new commands report success, yet the player ends on the second map at global level 3 and
  // not at level 1, which the last command names.
  EXPECT_EQ(Maps().LatestGlobalLevelNumber(), 3);
}

TEST_F(AdminCommandsTest, AResetDeletesBothGamesAndTheSettingsAndAGiftBehindItIsForTheNewGame) {
  Earn(100);
  game->Get<GameSettings>()->Instance().locale = "de";
  game->Get<GameSettings>()->Save();
  SendCommand(R"("Type": "ResetGameState", "Context": "Map")");
  SendCommand(Gift("Currency", "Coins", 5));
  Arrive();
  EXPECT_EQ(Restarts(), 1);
  // Neither amount can be negative, so a sum of zero means that the device and the cloud are both
  // empty. The gift behind the reset has not run yet; the next arrival brings its 5 coins.
  EXPECT_EQ(Coins() + InCloud().GetCoins(), 0);
  EXPECT_EQ(game->Get<GameSettings>()->Instance().locale, "en");
  Arrive();
  EXPECT_EQ(Coins(), 5);
}

TEST_F(AdminCommandsTest, AResetAtTheStartRestartsOnceEvenIfTheCloudTakesNoChange) {
  Earn(100);
  SendCommand(R"("Type": "ResetGameState")");
  // Launch and FinishStart are called apart because the trouble must be scripted before the
  // start-up runs the command. Start would leave no gap for that.
  Launch("phone");
  Database().write.Script({.isSilent = true, .isLasting = true});
  Database().remove.Script({.isSilent = true});
  FinishStart();
  EXPECT_EQ(CountLines("Successfully consumed 'ResetGameStateCommand'"), 1);

  // The new process has a database without scripts. It can now send the failure, and it does not
  // try the reset again, which would restart the game once more.
  Start("phone");
  EXPECT_THAT(Results(), ElementsAre(HasSubstr("was not deleted")));
  EXPECT_EQ(Restarts(), 0);
}

}  // namespace Vexo::Pimlo
