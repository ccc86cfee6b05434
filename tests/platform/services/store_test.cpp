/*
 * Checks how the store picks prices by region and how it keeps a purchase until the game confirms
 * it. Every step opens the store afresh, so pending purchases have to come from the device's
 * files.
 */
#include "tests/platform/services/services_fixture.h"

namespace Vexo {

class StoreTest : public Services {
 protected:
  // Writes the price list before the start and waits for Init. The reference holds only until the
  // next Open, which replaces the services.
  LocalStore& Open(const std::string& region) {
    WriteFile(folder / "authored/store/prices.json", R"({
      "Markets": [{"Currency": "USD", "Pattern": "${price}"},
                  {"Currency": "EUR", "Pattern": "{price} €", "DecimalMark": ",", "Regions": ["DE"]}],
      "Products": {"few": {"USD": 0.99, "EUR": 1.1}, "many": {"USD": 10}}})");
    Start("phone", {.region = region});
    After(0.1, services->store.Init({"few", "many", "unknown"}));
    return services->store;
  }
};

TEST_F(StoreTest, PricesAreThoseOfTheRegion) {
  EXPECT_EQ(Open("DE").MetaData("few")->localizedPriceText, "1,10 €");
  // "many" has no price in euros, so even Germany sees dollars. Japan is in no market's regions
  // and gets dollars too.
  EXPECT_EQ(Open("DE").MetaData("many")->localizedPriceText, "$10.00");
  EXPECT_EQ(Open("JP").MetaData("few")->isoCurrencyCode, "USD");
  EXPECT_FALSE(Open("US").MetaData("unknown"));

  After(0.1, services->store.Init({"unknown"}));
  EXPECT_EQ(services->store.InitState(), PurchaseControllerInitState::NoProductsAvailable);
}

TEST_F(StoreTest, WhatIsPaidStaysPendingUntilItIsConfirmed) {
  LocalStore* store = &Open("US");
  store->purchase.Script({.result = PurchaseResult::PaymentDeclined});
  store->purchase.Script({});
  EXPECT_EQ(After(0.1, store->Purchase("many")).result, PurchaseResult::PaymentDeclined);
  const PurchaseAnswer paid = After(0.1, store->Purchase("few"));
  EXPECT_EQ(paid.result, PurchaseResult::Success);

  store = &Open("US");
  ASSERT_EQ(store->PendingProducts().size(), 1u);
  EXPECT_EQ(store->PendingProducts()[0].productId, "few");
  // Paying again for something still pending is refused, also after a restart.
  EXPECT_EQ(After(0.1, store->Purchase("few")).result, PurchaseResult::DuplicateTransaction);
  store->ConfirmPendingPurchase(paid.transactionId);
  EXPECT_TRUE(Open("US").PendingProducts().empty());
}

}  // namespace Vexo
