/*
 * Plays logins with Facebook and Apple through the settings of the whole game, against embedded
 * services whose replies a test can script. A login goes from the toggle to the account sheet,
 * then to the link with the player's account. If the credential belongs to another account
 * already, the game signs in to that one, and either restarts with its saved game or asks which
 * game to keep. Devices have folders of their own but share the server's, so Start with another
 * name stands for a second device. After a login, IsOnAfterwards waits for the settings or
 * AwaitRestart for the new start, before results are checked.
 */
#include "account/clear_account_command.h"
#include "account/logins/apple_connect_service.h"
#include "account/logins/facebook_service.h"
#include "account/logins/login_commands.h"
#include "platform/canvas/controls.h"
#include "state/maps/map_state_service.h"
#include "state/saving/game_state_service.h"
#include "tests/account/settings_test.h"

namespace Vexo::Pimlo {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Logins : public SettingsTest {
 protected:
  // By touches alone, on the sheet of the embedded login.
  void LogIn(const std::string& provider = "Facebook") {
    // The first touch brings up the sheet, the second picks an account there. The same name is
    // picked on whichever device runs, which is how two devices meet in one account.
    Tap(provider + "/Toggle");
    Tap("AccountSheet/Sheet/Hedgehog");
  }
  // Waits until the settings take touches again, and tells whether the provider's toggle is on.
  bool IsOnAfterwards(const std::string& provider = "Facebook") {
    // The button may still take touches right after a tap. Without this pause the wait below could
    // end before the login has begun.
    game->Run(0.5);
    game->RunUntil([&] { return game->player.CanTap("SupportButton"); }, 30);
    game->Run(0.1);
    EXPECT_EQ(game->Get<GameContextService>()->Current(), GameContext::Map);
    return game->app
        .Get<Toggle>("PopupSettings/MainPanel/Column/SocialPanel/Card/Accounts/" + provider + "/Toggle")
        .IsOn();
  }
  // Links the account of a player with 700 coins, and gives its id.
  std::string LinkFirstPhone(const std::string& provider = "Facebook") {
    StartInSettings();
    LogIn(provider);
    EXPECT_TRUE(IsOnAfterwards(provider));
    return UserId();
  }
  // Keeps the order of the failures, which shows later in the joined text that support receives.
  static AccountResult Failed(std::vector<AccountFailure> failures) {
    return {AccountOutcome::Failed, std::move(failures)};
  }
  // Asks the backend's account and not the game, so that a provider which is logged out but still
  // linked can be told from one that is unlinked.
  std::vector<std::string> Providers() { return Services().accounts.User()->providers; }
};

TEST_F(Logins, BringTheGameToASecondDevice) {
  const std::string player = LinkFirstPhone();
  EXPECT_EQ(Events("state_selection").at(0)["is_new_link"], "True");
  // Apple is not offered on the default platform. The tests that use it set the platform to iOS
  // before they start the game.
  EXPECT_FALSE(Sees("Apple"));

  Start("tablet");
  // The tablet has to begin as a different player without coins. Otherwise the id and the 700
  // coins found below would not prove that the first game was fetched.
  ASSERT_NE(UserId(), player);
  ASSERT_EQ(Coins(), 0);
  OpenSettings();
  LogIn();
  AwaitRestart();

  EXPECT_EQ(UserId(), player);
  EXPECT_EQ(Coins(), 700);
  EXPECT_EQ(game->Get<MapStateService>()->CurrentMapId(), "001_vnq_zandrel");
  // The new process starts its list of events afresh, so the first one belongs to the tablet. The
  // phone's event had "is_new_link" as "True".
  const AnalyticsEvent event = Events("state_selection").at(0);
  EXPECT_EQ(event["provider"], "Facebook");
  EXPECT_EQ(event["is_new_link"], "False");
  OpenSettings();
  EXPECT_TRUE(IsOnAfterwards());
  EXPECT_TRUE(Sees(Words("Player " + player)));
}

TEST_F(Logins, AskAPlayerWhoHasAGameOnBothDevices) {
  const std::string player = LinkFirstPhone();
  // A saved game of its own makes the difference to the test before: the player is asked, where an
  // empty tablet restarted without a question.
  Start("tablet", Traveller(50));
  OpenSettings();
  LogIn();
  // This choice keeps the tablet's 50 coins and goes on without a restart, but under the first
  // player's id.
  Tap("PopupMerge/Panel/ButtonA");
  EXPECT_TRUE(IsOnAfterwards());
  EXPECT_EQ(Coins(), 50);
  EXPECT_TRUE(Sees(Words("Player " + player)));
  EXPECT_EQ(Services().analytics.User(), player);
}

TEST_F(Logins, LoggingOutLeavesTheAccountLinked) {
  const std::string player = LinkFirstPhone();
  // Logging out turns the toggle off while the backend still lists one provider. That is why the
  // next login comes back to the same player without a question about merging.
  Tap("Facebook/Toggle");
  EXPECT_FALSE(IsOnAfterwards());
  EXPECT_EQ(Providers().size(), 1u);
  LogIn();
  EXPECT_TRUE(IsOnAfterwards());
  EXPECT_EQ(UserId(), player);
  EXPECT_EQ(Coins(), 700);

  // Unlinking takes the provider off the account and logs out as well, unlike the toggle.
  game->Await(game->Get<Container>()->Create<FacebookUnlinkCommand>()->Execute());
  EXPECT_THAT(Providers(), IsEmpty());
  EXPECT_FALSE(game->Get<FacebookService>()->IsLoggedIn());
}

TEST_F(Logins, OfAnotherPersonTakeTheGameAlongAndLeaveTheFirstAccountAsItWas) {
  const std::string hedgehog = LinkFirstPhone();
  // The first touch logs the present account out, the second opens the sheet for the next one.
  const auto switchTo = [&](const std::string& account) {
    Tap("Facebook/Toggle");
    Tap("Facebook/Toggle");
    Tap("AccountSheet/Sheet/" + account);
  };
  switchTo("Goose");
  EXPECT_TRUE(IsOnAfterwards());
  // No account is linked to Goose yet, so a new player comes into being and takes the 700 coins
  // along.
  EXPECT_NE(UserId(), hedgehog);
  EXPECT_EQ(Coins(), 700);
  EXPECT_THAT(Reports(), IsEmpty());

  // Goose's game now holds 705 coins. The 700 found at the end must therefore come from Hedgehog's
  // own saved game, untouched by what happened after the switch.
  game->Get<IGameStateService>()->ExecuteTransaction(
      [&] { game->Get<ResourcesStateService>()->Add(CurrencyType::Coins, 5); });
  switchTo("Hedgehog");
  Tap("PopupMerge/Panel/ButtonB");
  AwaitRestart();
  EXPECT_EQ(UserId(), hedgehog);
  EXPECT_EQ(Coins(), 700);
}

TEST_F(Logins, ThatWereCutOffBeforeTheLinkDoNotCount) {
  StartInSettings();
  // The link gets no answer, so the process is ended by Start while the provider is logged in but
  // not yet linked. The next process must show the toggle off and allow a complete login.
  Services().accounts.link.Script({.isSilent = true});
  LogIn();
  game->Run(1);
  Start("phone");
  OpenSettings();
  EXPECT_FALSE(IsOnAfterwards());
  LogIn();
  EXPECT_TRUE(IsOnAfterwards());
  EXPECT_EQ(Providers().size(), 1u);
}

TEST_F(Logins, WithAppleIntoAnotherAccountLeaveTheFirstOnesLoginBehind) {
  // Must come before the start, because the setup is handed to the game when it is made.
  setup.phone.platform = "iOS";
  const std::string player = LinkFirstPhone("Apple");
  Start("tablet", Traveller(50));
  OpenSettings();
  LogIn("Facebook");
  EXPECT_TRUE(IsOnAfterwards("Facebook"));
  LogIn("Apple");
  Tap("PopupMerge/Panel/ButtonA");
  EXPECT_TRUE(IsOnAfterwards("Apple"));
  ASSERT_EQ(UserId(), player);
  // Facebook was linked to the account that the tablet has just left. The account behind Apple has
  // no such link, so its toggle must not stay on.
  EXPECT_FALSE(IsOnAfterwards("Facebook"));
}

// Goes through four ways to fail: the sheet is cancelled, the login throws, the link is cancelled,
// and there is no connection. None of them may leave the toggle on or send a "state_selection"
// event.
TEST_F(Logins, ThatComeToNothingTurnTheToggleBackOff) {
  StartInSettings();
  Tap("Facebook/Toggle");
  Tap("AccountSheet/Sheet/Cancel");
  game->player.WaitToSee(Words("PopupToast_Cancelled"));
  EXPECT_FALSE(IsOnAfterwards());

  Services().socialLogin.logIn.Script({.error = std::make_exception_ptr(Error("no answer"))});
  Tap("Facebook/Toggle");
  EXPECT_FALSE(IsOnAfterwards());
  // One report in all: the cancelled sheet before it left none, because a player's change of mind
  // is no error.
  EXPECT_THAT(Reports(), ElementsAre(HasSubstr("Login failed:no answer")));

  Services().accounts.link.Script({.result = AccountResult{AccountOutcome::Cancelled}});
  LogIn();
  EXPECT_FALSE(IsOnAfterwards());

  Services().database.Connect(false);
  game->Run(0.1);
  Tap("Facebook/Toggle");
  game->player.WaitToSee(Words("PopupMessage_Body_Offline"));
  Tap(Words("General_Button_Ok"));
  EXPECT_FALSE(IsOnAfterwards());
  EXPECT_THAT(Events("state_selection"), IsEmpty());
}

TEST_F(Logins, SurviveAnSdkThatFailsOrNeverAnswers) {
  // The replies are a refusal, an exception and silence. They are lasting, so that another attempt
  // at the initialization meets the same answer.
  const Reply<bool> replies[] = {{.result = false, .isLasting = true},
                                 {.error = std::make_exception_ptr(Error("broken")), .isLasting = true},
                                 {.isSilent = true, .isLasting = true}};
  for (const Reply<bool>& reply : replies) {
    // The reply is scripted in the prepare step, since the initialization may already run while
    // the game starts.
    StartInSettings([&](Headless& app) { app.services.socialLogin.init.Script(reply); });
    Tap("Facebook/Toggle");
    EXPECT_FALSE(IsOnAfterwards());
    EXPECT_THAT(Reports(), Contains(HasSubstr("Failed to initialize Facebook")));
  }
}

TEST_F(Logins, ThatTheBackendRefusesOfferSupport) {
  StartInSettings();
  const AccountFailure noNetwork{AccountError::NetworkRequestFailed, "no network"};
  const AccountFailure inUse{AccountError::CredentialAlreadyInUse, "in use"};
  // Two failures at once give two reports. Their texts reach support joined, with a space after
  // each, hence "no network in use " with a blank at the end.
  Services().accounts.link.Script({.result = Failed({noNetwork, inUse})});
  LogIn();
  Tap(Words("PopupMessage_Button_Contact"));
  EXPECT_FALSE(IsOnAfterwards());
  Json sent = SentToSupport();
  EXPECT_EQ(sent["Page"], "Conversation");
  EXPECT_EQ(sent["Metadata"]["error"], "no network in use ");
  EXPECT_THAT(sent["Metadata"]["hs-tags"].Text(), HasSubstr("third_party_connect"));
  EXPECT_EQ(Reports().size(), 2u);

  // A link that fails because the credential is in use leads on to signing in. Here that second
  // step fails too, and has a report of its own.
  Services().accounts.link.Script({.result = Failed({inUse})});
  Services().accounts.signIn.Script({.result = Failed({noNetwork})});
  LogIn();
  Tap(Words("General_Button_Ok"));
  EXPECT_FALSE(IsOnAfterwards());
  EXPECT_THAT(Reports().back(), HasSubstr("3rd party signin - failed.no network"));
  // The one page is from the contact with support above. Closing the second message with OK opens
  // no other.
  EXPECT_EQ(game->app.pages.size(), 1u);
}

TEST_F(Logins, EndWhenNobodyAnswers) {
  StartInSettings();
  // The silence is tried at both steps that wait for the backend: first at the link, then, with
  // the credential in use, at the sign-in.
  Services().accounts.link.Script({.isSilent = true});
  LogIn();
  Tap(Words("General_Button_Ok"));
  EXPECT_FALSE(IsOnAfterwards());
  const AccountFailure inUse{AccountError::CredentialAlreadyInUse, "in use"};
  Services().accounts.link.Script({.result = Failed({inUse})});
  Services().accounts.signIn.Script({.isSilent = true});
  LogIn();
  Tap(Words("General_Button_Ok"));
  EXPECT_FALSE(IsOnAfterwards());
}

// The player types a password there, and may have to look for it.
TEST_F(Logins, MayLastAsLongAsThePlayerIsAway) {
  StartInSettings();
  Services().socialLogin.logIn.Script({.isSilent = true});
  Tap("Facebook/Toggle");
  game->app.device.phone.Focus(false);
  game->Run(300);
  // After 300 seconds without focus the login is still waiting and the settings are still blocked.
  // The time limit takes effect once the player is back, and then ends the login with a report.
  EXPECT_FALSE(game->player.CanTap("SupportButton"));
  game->app.device.phone.Focus(true);
  EXPECT_FALSE(IsOnAfterwards());
  EXPECT_THAT(Reports(), ElementsAre(HasSubstr("Login failed:There was no answer")));
}

TEST_F(Logins, TakeTheirOverlayDownWhenTheyThrow) {
  StartInSettings();
  // A scripted result takes the place of the sheet, so no account has to be touched.
  Services().socialLogin.logIn.Script({.result = "goose"});
  Services().accounts.link.Script({.error = std::make_exception_ptr(Error("broken"))});
  // The command is run directly, so its exception reaches the test. The settings must take touches
  // again all the same, and the login that had succeeded must be taken back.
  EXPECT_THROW(game->Await(game->Get<Container>()->Create<FacebookLoginCommand>()->Execute()), Error);
  EXPECT_FALSE(IsOnAfterwards());
  EXPECT_FALSE(game->Get<FacebookService>()->IsLoggedIn());
}

TEST_F(Logins, GoOnWhenTheSettingsAreClosedMeanwhile) {
  StartInSettings();
  // The delay leaves time to close the settings while the login is under way. The reopened
  // settings must show its result, and their toggle must work on it.
  Services().socialLogin.logIn.Script({.result = "goose", .delay = 2});
  Tap("Facebook/Toggle");
  game->player.PressBack();
  OpenSettings();
  EXPECT_TRUE(IsOnAfterwards());
  Tap("Facebook/Toggle");
  EXPECT_FALSE(IsOnAfterwards());
}

TEST_F(Logins, WithAppleFollowTheAccount) {
  setup.phone.platform = "iOS";
  const std::string player = LinkFirstPhone("Apple");

  Start("tablet");
  OpenSettings();
  // The credential that was tried is used up, and the backend hands out another.
  const Credential fresh{Services().platformSignIn.ProviderId(), {"hedgehog"}};
  Services().platformSignIn.logIn.Script({.result = "used up"});
  // Reaching the first player's account below depends on signing in with the updated credential
  // instead of the one that was tried.
  Services().accounts.link.Script({.result = Failed({{.text = "in use", .updatedCredential = fresh}})});
  Tap("Apple/Toggle");
  AwaitRestart();
  EXPECT_EQ(UserId(), player);
  EXPECT_EQ(Events("state_selection").at(0)["provider"], "Apple");

  OpenSettings();
  // The scripted failure serves one call. The toggle stays on after it, and the second touch gets
  // through and removes the provider: for Apple, switching off means unlinking.
  Services().accounts.unlink.Script({.result = Failed({{.text = "no network"}})});
  Tap("Apple/Toggle");
  EXPECT_TRUE(IsOnAfterwards("Apple"));
  Tap("Apple/Toggle");
  EXPECT_FALSE(IsOnAfterwards("Apple"));
  EXPECT_THAT(Providers(), IsEmpty());
}

TEST_F(Logins, FindTheGameAgainAfterTheAccountWasCleared) {
  const std::string player = LinkFirstPhone();
  auto* gameStateService = game->Get<IGameStateService>();
  gameStateService->ExecuteTransaction([] {});
  game->Get<Container>()->Create<ClearAccountCommand>()->Execute();
  gameStateService->ExecuteTransaction([] {});
  AwaitRestart();
  EXPECT_NE(UserId(), player);
  EXPECT_EQ(Coins(), 0);

  Start("phone");
  OpenSettings();
  EXPECT_FALSE(IsOnAfterwards());
  LogIn();
  AwaitRestart();
  // Clearing gave this device a new player with nothing, but left the linked game on the server,
  // where the login finds it again.
  EXPECT_EQ(Coins(), 700);
}

TEST(Nonce, IsRandomAndHashedAsTheBackendExpects) {
  const std::string nonce = AppleConnectService::GenerateRandomString(32);
  // The class holds 64 characters: three signs, ten digits, 26 small letters and 25 capitals, with
  // W left out.
  EXPECT_THAT(nonce, testing::MatchesRegex("[-._0-9a-zA-VX-Z]{32}"));
  EXPECT_NE(nonce, AppleConnectService::GenerateRandomString(32));
  EXPECT_THROW(AppleConnectService::GenerateRandomString(0), Error);
  // The hash is expected as 64 small hexadecimal digits.
  EXPECT_EQ(AppleConnectService::GenerateSHA256NonceFromRawNonce("abc"),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

}  // namespace
}  // namespace Vexo::Pimlo
