#include "app/life/game_context_service.h"
#include "app/life/reload_application_command.h"
#include "platform/device/files.h"
#include "platform/device/phone.h"
#include "shop/catalogue/shop_config_service.h"
#include "shop/sales/delivery_service.h"
#include "tests/shop/shop_test.h"
#include "tests/state/cloud/household.h"
#include "tests/support/full_disk.h"

namespace Vexo::Pimlo {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

Task<> BeginPurchase(Game& game, const std::string& productId) {
  const ProductModel product{game.Get<ShopConfigService>()->Config().FindProduct(productId)};
  return game.Get<Container>()->Create<PurchaseProductCommand>()->Init(product).Execute();
}

class Purchases : public ShopTest {
 protected:
  Task<> Buy(const std::string& productId, Reply<PurchaseResult> reply = {}) {
    Store().purchase.ClearScript();
    Store().purchase.Script(reply);
    return BeginPurchase(*game, productId);
  }
  void Restore() {
    const Task<> restore = Create<ProcessRestoredPurchasesCommandAsync>()->Execute();
    SeeMessage("PurchasesRestored");
    game->Await(restore, 20);
  }
  void ReturnToTheGame() {
    game->app.device.phone.Focus(false);
    game->app.device.phone.Focus(true);
    game->Run(0.1);
  }
};

TEST_F(Purchases, AFailureIsExplainedAndGivesNothing) {
  catalogue.shop.push_back(Product("not_in_store", ShopCategory::Unit));
  catalogue.shop.push_back(Product("withdrawn", ShopCategory::Unit));
  catalogue.shop.back().isAvailable = false;
  StartOnline();
  Get<GameContextService>().SwitchContext(GameContext::Map);
  const auto expectMessage = [&](const Task<>& purchase, const std::string& body) {
    SeeMessage(body);
    game->Await(purchase);
    EXPECT_EQ(Sent("purchase_result", "result").back(), body);
    EXPECT_EQ(Get<GameContextService>().Current(), GameContext::Map);
  };
  game->Await(Buy("small", {.result = PurchaseResult::Cancelled}));
  expectMessage(Buy("small", {.result = PurchaseResult::PaymentDeclined}), "PaymentDeclined");
  expectMessage(Buy("withdrawn"), "ProductBundleUnavailable");
  expectMessage(Buy("not_in_store"), "ProductBundleNotInStore");
  EXPECT_EQ(Sent("purchase_result", "price").back(), "0");
  EXPECT_EQ(Sent("purchase_result", "currency").back(), "");
  Store().Pay("large");
  expectMessage(Buy("small"), "ExistingPurchasePending");

  game->app.services.database.Connect(false);
  game->Run(0.1);
  game->Await(Buy("small"));
  game->player.WaitToSee(Words("Connection interrupted"));
  EXPECT_EQ(CallsOf("Store.Purchase"), 2);
  EXPECT_EQ(OwnedCoins(), 0);
}

TEST_F(Purchases, ASilentStoreTimesOutAMinuteAfterTheReturnToThisPurchase) {
  StartOnline();
  const Task<> first = Buy("small", {.result = PurchaseResult::Cancelled, .delay = 10});
  game->Run(1);
  ReturnToTheGame();
  game->Await(first);

  const Task<> second = Buy("small", {.isSilent = true});
  game->Run(100);
  ReturnToTheGame();
  game->Run(30);
  ReturnToTheGame();
  game->Run(29);
  EXPECT_THAT(Sent("purchase_result", "result"), ElementsAre("Cancelled"));
  game->Run(1);
  EXPECT_THAT(Sent("purchase_result", "result"), ElementsAre("Cancelled", "TransactionTimedOut"));
  SeeMessage("TransactionTimedOut");
  game->Await(second);
}

TEST_F(Purchases, AnAnswerAfterTheTimeOutIsRestoredLater) {
  StartOnline();
  const Task<> purchase = Buy("small", {.delay = 70});
  game->Run(1);
  ReturnToTheGame();
  game->Run(75);
  SeeMessage("TransactionTimedOut");
  game->Await(purchase);
  EXPECT_EQ(OwnedCoins(), 0);
  Restore();
  EXPECT_EQ(OwnedCoins(), 100);
}

TEST_F(Purchases, ARestoreAddsUpAndLeavesAnUnknownProductAtTheStore) {
  StartOnline();
  for (const char* id : {"small", "unknown", "large"}) Store().Pay(id);
  const Task<> restore = Create<ProcessRestoredPurchasesCommandAsync>()->Execute();
  SeeMessage("PurchasesRestored");
  game->player.WaitToSee(Words("x300"));
  game->Await(restore, 20);

  EXPECT_EQ(OwnedCoins(), 300);
  EXPECT_EQ(StoredGame().shop.history.size(), 2u);
  EXPECT_THAT(Store().PendingProducts(), ElementsAre(testing::Field(&Receipt::productId, "unknown")));
  EXPECT_THAT(Reports(), ElementsAre(HasSubstr("Product not found! unknown")));
  EXPECT_EQ(Shop().InitState(), ShopInitState::Initialized);

  catalogue.shop.push_back(Product("unknown", ShopCategory::Unit, 7));
  StartAgain();
  Restore();
  EXPECT_EQ(OwnedCoins(), 307);
}

TEST_F(Purchases, TheStoreIsToldOnlyWhenTheGoodsAreOnDisk) {
  StartOnline();
  {
    const FullDisk disk;
    game->Await(Buy("small"), 20);
    EXPECT_EQ(OwnedCoins(), 100);
    EXPECT_EQ(CallsOf("Store.ConfirmPendingPurchase"), 0);
    EXPECT_EQ(Shop().InitState(), ShopInitState::Initialized);
  }
  game->Run(5);
  EXPECT_THAT(Store().PendingProducts(), IsEmpty());
}

TEST_F(Purchases, GoodsThatAnErrorKeptFromBeingSavedComeAgain) {
  StartOnline();
  game->app.errorsAreExpected = true;
  Get<DeliveryService>().Deliver(catalogue.shop[0], Store().Pay("small"));
  LogError("Something else went wrong in the same frame");
  game->Run(5);

  StartAgain();
  EXPECT_EQ(OwnedCoins(), 0);
  Restore();
  EXPECT_EQ(OwnedCoins(), 100);
}

// Earlier versions noted the receipt's number in the preferences, beside the saved game.
TEST_F(Purchases, AReceiptThatAnEarlierVersionHasDeliveredIsOnlyConfirmed) {
  std::string receipt;
  StartOnline(
      R"({"Shop": {"History": [{"Id": "small", "Date": "2026-03-01T08:00:00Z"}]}})", [&](Headless& app) {
        receipt = app.services.store.Pay("small");
        app.services.store.Pay("small");
        app.device.preferences.Set("DeliveredPurchases",
                                   R"([{"TransactionId": ")" + receipt +
                                       R"(", "Purchase": {"Id": "small", "Date": "2026-03-01T08:00:00Z"}}])");
      });
  Restore();
  game->Run(1);
  EXPECT_EQ(OwnedCoins(), 100) << "only the second receipt is new";
  EXPECT_THAT(Store().PendingProducts(), IsEmpty());
  EXPECT_EQ(StoredGame().shop.history.at(0).transactionId, receipt) << "so that other devices know it too";
}

class PaidGoods : public Household {
 protected:
  LocalStore& Store() { return game->app.services.store; }
  void Finish(const Task<>& flow) {
    PlayAlongUntil([&] { return flow.IsOver(); });
    flow.Take();
  }
  void Restore() {
    Finish(game->Get<Container>()->Create<ProcessRestoredPurchasesCommandAsync>()->Execute());
  }

  void ExpectAfterTwoStarts(int packs) {
    for (int start = 0; start < 2; start++) {
      Start("phone");
      Restore();
      game->Run(1);
      const ProductConfig& pack = *game->Get<ShopConfigService>()->Config().FindProduct("coins_few");
      EXPECT_EQ(Coins(), packs * pack.items[0].amount);
      EXPECT_THAT(Store().PendingProducts(), IsEmpty());
    }
    EXPECT_EQ(std::ssize(InCloud().shop.history), packs);
  }
};

TEST_F(PaidGoods, ArriveOnceWheneverAPurchaseIsCutOff) {
  Start("phone");
  Store().purchase.Script({});
  EndProcessAroundEachCommit([&] { Finish(BeginPurchase(*game, "coins_few")); },
                             [&] { ExpectAfterTwoStarts(1); });
}

TEST_F(PaidGoods, ArriveOnceWheneverARestoreIsCutOff) {
  Start("phone");
  Store().Pay("coins_few");
  Store().Pay("coins_few");
  EndProcessAroundEachCommit([&] { Restore(); }, [&] { ExpectAfterTwoStarts(2); });
}

TEST_F(PaidGoods, ArriveOnceWhenTheirConfirmationIsLostAndTheGameRestarts) {
  Start("phone");
  const std::filesystem::path receipts = game->app.services.common.DeviceFile("pending_purchases.json");
  std::string unconfirmed;
  {
    const FullDisk disk;
    Store().purchase.Script({});
    Finish(BeginPurchase(*game, "coins_few"));
    unconfirmed = ReadFile(receipts).value();
  }
  game->Run(5);
  ASSERT_THAT(Store().PendingProducts(), IsEmpty());

  game->Get<Container>()->Create<ReloadApplicationCommand>()->Execute();
  FinishStart();
  WriteFile(receipts, unconfirmed);
  ExpectAfterTwoStarts(1);
}

TEST_F(PaidGoods, ArriveOnceWhenTheDiskWasFullAndOnlyTheCloudHasThem) {
  Start("phone");
  game->Run(1);  // Saves are told apart by the second in which they were made.
  {
    const FullDisk disk;
    Store().purchase.Script({});
    Finish(BeginPurchase(*game, "coins_few"));
    ASSERT_EQ(InCloud().shop.history.size(), 1u);
    game.reset();
  }
  mergeChoice = takeCloud;
  ExpectAfterTwoStarts(1);
}

TEST_F(PaidGoods, CanBeBoughtAgainWhileTheCloudIsSilent) {
  Start("phone");
  Database().write.Script({.isSilent = true, .isLasting = true});
  Store().purchase.Script({});
  const Task<> purchase = BeginPurchase(*game, "coins_few");
  game->Run(1);
  EXPECT_THAT(Store().PendingProducts(), IsEmpty());
  Finish(purchase);
}

}  // namespace
}  // namespace Vexo::Pimlo
