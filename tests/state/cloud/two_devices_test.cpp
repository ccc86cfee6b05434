// One player's devices take turns, and each is sometimes away from the cloud.

#include <fmt/format.h>

#include "account/logins/credential_sign_in.h"
#include "app/account/authentication_service.h"
#include "app/life/game_context_service.h"
#include "platform/device/phone.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/sales/purchase_commands.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/saving/local_game_state.h"
#include "tests/state/cloud/household.h"

namespace Vexo::Pimlo {

using namespace testing;
using Dedoduva::PowerUpType;

// Adds offline starts, purchases and a second account to the household. Each purchase brings
// coinsBought = 300, from which the sums in the tests follow.
class TwoDevices : public Household {
 protected:
  void StartOffline(const std::string& device) {
    Launch(device);
    // The cut comes before FinishStart, so this start works on the device's own save alone.
    Database().Connect(false);
    FinishStart();
  }
  void Add(PowerUpType type, int amount) {
    auto* resources = game->Get<ResourcesStateService>();
    // A negative amount becomes a removal: -4 calls Remove with 4. The second that runs afterwards
    // gives an upload time to go out.
    game->Get<IGameStateService>()->ExecuteTransaction(
        [&] { amount < 0 ? resources->Remove(type, -amount) : resources->Add(type, amount); });
    game->Run(1);
  }
  int Amount(PowerUpType type) { return game->Get<ResourcesStateService>()->GetAmount(type); }

  void BuyCoins() {
    game->app.services.store.purchase.Script({});
    const ProductModel product{game->Get<ShopConfigService>()->Config().FindProduct("coins_few")};
    const Task<> purchase = game->Get<Container>()->Create<PurchaseProductCommand>()->Init(product).Execute();
    PlayAlongUntil([&] { return purchase.IsOver(); });
    game->Run(1);
  }
  // Nothing is uploaded during a level, so the goods are on this device alone.
  void BuyCoinsDuringALevel() {
    // The context is not switched back, so uploads rest until an arrival or the next start. The
    // tests use this to decide when the cloud learns of the purchase.
    game->Get<GameContextService>()->SwitchContext(GameContext::Dedoduva);
    BuyCoins();
  }
  static constexpr int coinsBought = 300;

  std::vector<PurchaseState> Bought() { return game->Get<LocalGameState>()->Current().shop.history; }

  // The other account's game has 50 coins, and nothing was bought in it.
  void TakeGameOfOtherAccount() {
    // The other game is a changed copy of this player's cloud record, so a readable one has to
    // exist. It is put on the server directly, which works even while a test lets uploads fail.
    GameState other = InCloud();
    other.resources.currencies[CurrencyType::Coins] = 50;
    other.shop.history.clear();
    Database().SetOnServer("release/users/u2/GameState", WriteJson(other));
    game->app.services.accounts.Choose("u2");
    game->Await(game->Get<IAuthenticationService>()->Authenticate());
    mergeChoice = takeCloud;
    Arrive();
    // This holds only if the device has not restarted since its launch, before the call.
    EXPECT_EQ(Restarts(), 1);
  }

  // The tablet has played on while this device runs.
  void LetTabletLeave(int coins) {
    GameState other = InCloud();
    other.resources.currencies[CurrencyType::Coins] = coins;
    // The new stamp is what tells this device that somebody else has written the record.
    other.info.syncTimeStamp = SaveStampOf(game->app.clock.UtcNow());
    Database().SetOnServer(cloudGame, WriteJson(other));
  }
};

TEST_F(TwoDevices, WhatOneHasWonOrUsedOutlastsAMereStartOfTheOther) {
  Start("phone");
  Earn(10);
  // Offline, the phone goes from 2 hammers to 2 + 3 = 5, and in the second round to 5 - 4 = 1. The
  // tablet's start in between wins or uses nothing, so the phone's game has to prevail without a
  // backup, even when it has fewer hammers than the cloud's.
  for (const int change : {3, -4}) {
    Start("tablet");
    StartOffline("phone");
    const int hammers = Amount(PowerUpType::Hammer) + change;
    Add(PowerUpType::Hammer, change);
    Start("tablet");
    for (const char* device : {"phone", "tablet"}) {
      Start(device);
      EXPECT_EQ(Amount(PowerUpType::Hammer), hammers) << device;
    }
  }
  EXPECT_EQ(Database().GetOnServer(cloudBackups), "");
}

TEST_F(TwoDevices, ThatHaveBothWonSomethingLeaveTheChoiceToThePlayer) {
  Start("phone");
  Earn(10);
  Start("tablet");
  StartOffline("phone");
  Add(PowerUpType::Hammer, 1);
  Start("tablet");
  Add(PowerUpType::Glove, 1);
  Start("phone");
  // Both devices began with 2 of each. The phone's game is kept, with 3 hammers and 2 gloves, and
  // the tablet's third glove is left in the backup.
  EXPECT_EQ(MergeQuestions(), 1);
  EXPECT_EQ(Amount(PowerUpType::Hammer), 3);
  EXPECT_EQ(Amount(PowerUpType::Glove), 2);
  EXPECT_THAT(Database().GetOnServer(cloudBackups), HasSubstr("Glove"));
}

TEST_F(TwoDevices, APurchaseOfAGameThatIsGivenUpIsDeliveredOnceToTheOther) {
  Start("phone");
  Earn(10);
  Start("tablet");
  Start("phone");
  BuyCoinsDuringALevel();
  const std::vector<PurchaseState> bought = Bought();
  ASSERT_EQ(bought.size(), 1u);

  Start("tablet");
  Earn(50);
  mergeChoice = takeCloud;
  for (const char* device : {"phone", "phone", "tablet", "phone"}) {
    Start(device);
    // The cloud's 60 coins and the 300 bought on the phone make 360. The repeated starts show that
    // neither device adds the purchase again.
    EXPECT_EQ(Coins(), 60 + coinsBought) << device;
    EXPECT_EQ(Bought(), bought) << "with its old date and receipt";
  }

  // Now the cloud's game is the one that is given up.
  BuyCoinsDuringALevel();
  StartOffline("tablet");
  Earn(-60);
  Start("phone");
  // The cloud now has the phone's 360 + 300 = 660, and the tablet 360 - 60 = 300. Keeping the
  // tablet's game adds the purchase it lacks, which makes 600, and the second start must not add
  // it again.
  mergeChoice = keepDevice;
  for (int start = 0; start < 2; start++) {
    Start("tablet");
    EXPECT_EQ(Coins(), 2 * coinsBought);
    EXPECT_EQ(Bought().size(), 2u);
  }
}

TEST_F(TwoDevices, APurchaseIsTakenOverOnceWheneverThatIsCutOff) {
  Start("phone");
  Earn(10);
  BuyCoinsDuringALevel();
  Start("tablet");
  Earn(50);
  mergeChoice = takeCloud;
  Launch("phone");
  // The start that takes the cloud's game is cut off around each commit in turn. Whatever was
  // saved by then, the later starts must neither lose the purchase nor deliver it twice.
  EndProcessAroundEachCommit([&] { FinishStart(); },
                             [&] {
                               for (const char* device : {"phone", "tablet", "phone"}) Start(device);
                               EXPECT_EQ(Coins(), 60 + coinsBought);
                               EXPECT_EQ(Bought().size(), 1u);
                             });
}

TEST_F(TwoDevices, APurchaseFollowsToAnotherAccountOnlyWhenNoLoginLeadsBackToIt) {
  for (const bool isLinked : {false, true}) {
    disks = folder / (isLinked ? "linked" : "anonymous");
    Start("phone");
    auto& accounts = game->app.services.accounts;
    if (isLinked) game->Await(accounts.Link(accounts.MakeCredential("facebook.com", {"hedgehog"})));
    Arrive();
    BuyCoinsDuringALevel();
    Arrive();
    TakeGameOfOtherAccount();
    // A linked login leads back to the old account and its purchase, so just the other game's 50
    // coins count. An anonymous account cannot be entered again, so the 300 come along.
    EXPECT_EQ(Coins(), isLinked ? 50 : 50 + coinsBought);
  }
}

TEST_F(TwoDevices, APurchaseOutlastsAnErrorWhileItsGameIsGivenUp) {
  Start("phone");
  Earn(10);
  Start("tablet");
  Start("phone");
  BuyCoinsDuringALevel();
  Arrive();
  Launch("tablet");
  // The tablet keeps its own 10 coins and gives up the cloud's 310. The error follows right after
  // this answer, and the purchase must still arrive once: 10 + 300.
  game->player.Tap(keepDevice);
  game->app.errorsAreExpected = true;
  LogError("the curtain is stuck");
  game->Run(1);

  for (int start = 0; start < 2; start++) {
    Start("tablet");
    EXPECT_EQ(Coins(), 10 + coinsBought);
  }
}

// After the first purchase, nothing reaches the old account any more. One phone had a wrong date until then,
// and on another the game was updated since.
TEST_F(TwoDevices, OnlyWhatTheOldAccountHasNotGotFollowsToTheNewOne) {
  struct Case {
    bool buysMore;
    int hoursAhead = 0;
    bool isUpdated = false;
  };
  for (const auto& [buysMore, hoursAhead, isUpdated] :
       {Case{false}, {true}, {true, 9}, {false, 0, true}, {true, 0, true}}) {
    disks = folder / fmt::format("{} {} {}", buysMore, hoursAhead, isUpdated);
    SCOPED_TRACE(disks.filename());
    Start("phone");
    auto& accounts = game->app.services.accounts;
    game->Await(accounts.Link(accounts.MakeCredential("facebook.com", {"hedgehog"})));
    Arrive();
    // With the clock 9 hours ahead, the first purchase gets a later date than the second. Dates
    // alone would then mislead about which of them the old account already has.
    game->app.MoveClock(Span::Hours(hoursAhead));
    BuyCoins();
    game->app.MoveClock(Span::Hours(-hoursAhead));

    Database().write.Script({.error = std::make_exception_ptr(NetworkError("refused")), .isLasting = true});
    Earn(1);
    if (buysMore) BuyCoins();
    // Without this entry, the game has to find out by other means which purchases the account has
    // got.
    if (isUpdated) Preferences().Erase("LocalPurchases");
    std::vector<PurchaseState> missing = Bought();
    // The first purchase was uploaded before the server began to refuse, so only a later one may
    // follow.
    missing.erase(missing.begin());
    TakeGameOfOtherAccount();
    EXPECT_EQ(Bought(), missing);
    EXPECT_EQ(Coins(), buysMore ? 50 + coinsBought : 50);
  }
}

TEST_F(TwoDevices, APurchaseFollowsFromAnAccountThatTheGameHasNeverReached) {
  Start("phone");
  BuyCoins();
  auto& accounts = game->app.services.accounts;
  accounts.Choose("u3");
  // This account has a login but never received the purchase, so the login is no reason to leave
  // the purchase behind.
  game->Await(accounts.Link(accounts.MakeCredential("facebook.com", {"hedgehog"})));
  game->Await(game->Get<IAuthenticationService>()->Authenticate());
  Database().write.Script({.error = std::make_exception_ptr(NetworkError("refused")), .isLasting = true});
  Arrive();
  TakeGameOfOtherAccount();
  EXPECT_EQ(Coins(), 50 + coinsBought);
}

TEST_F(TwoDevices, APurchaseFollowsFromAnAccountWhoseLoginWasJustTakenAway) {
  Start("phone");
  auto& accounts = game->app.services.accounts;
  const Credential fox = accounts.MakeCredential("facebook.com", {"fox"});
  accounts.Choose("u2");
  game->Await(accounts.Link(fox));
  accounts.Choose("u1");
  game->Await(accounts.Link(accounts.MakeCredential("facebook.com", {"hedgehog"})));
  Arrive();
  // The copy is made before the purchase, so its history needs no clearing.
  GameState other = InCloud();
  other.resources.currencies[CurrencyType::Coins] = 50;
  Database().SetOnServer("release/users/u2/GameState", WriteJson(other));
  BuyCoinsDuringALevel();
  Arrive();

  // From here on no login leads back to the account with the purchase, since the fox belongs to
  // u2.
  game->Await(accounts.Unlink("facebook.com"));
  mergeChoice = takeCloud;
  const Task<bool> login = game->Get<Container>()
                               ->Create<AuthenticateWithCredentialCommand>()
                               ->Init(fox, AuthProviderType::Facebook)
                               .Execute();
  PlayAlongUntil([&] { return Restarts() > 0; });
  FinishStart();
  EXPECT_EQ(Coins(), 50 + coinsBought);
}

TEST_F(TwoDevices, OneThatWakesUpLeavesTheGameOfTheOtherAlone) {
  Start("phone");
  Earn(10);
  // The eight hours pass once by moving the date and once by stepping the clock, and both must be
  // noticed. The first round goes from 10 coins to 80 and 81, the second from 81 to 151 and 152.
  // The coin earned between waking and arriving is given up with the old game.
  for (const bool isClockAsleep : {false, true}) {
    const int before = Coins();
    game->app.device.phone.Focus(false);
    game->Run(1);
    LetTabletLeave(before + 70);
    if (isClockAsleep)
      game->app.MoveClock(Span::Hours(8));
    else
      game->app.clock.Step(8 * 3600);
    game->app.device.phone.Focus(true);
    Earn(1);
    EXPECT_EQ(InCloud().GetCoins(), before + 70);
    mergeChoice = takeCloud;
    Arrive();
    EXPECT_EQ(Coins(), before + 70);
    Earn(1);
    EXPECT_EQ(InCloud().GetCoins(), before + 71);
  }
}

TEST_F(TwoDevices, AShortAbsenceOnlyPutsUploadsOff) {
  Start("phone");
  game->app.device.phone.Focus(false);
  Earn(5);
  // Nothing is sent while the game is out of focus. After 50 seconds the return alone sends the 5
  // coins, without an arrival.
  game->Run(50);
  EXPECT_EQ(InCloud().GetCoins(), 0);
  game->app.device.phone.Focus(true);
  game->Run(1);
  EXPECT_EQ(InCloud().GetCoins(), 5);
}

}  // namespace Vexo::Pimlo
