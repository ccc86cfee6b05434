#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo::Platform {

ENUMERATION(PurchaseControllerInitState, ByName, None, TryToInitialize, Initialized, PurchasingUnavailable,
            NoProductsAvailable, AppNotKnown);

// How a purchase ended. The last three come from the game itself, never from the store.
ENUMERATION(PurchaseResult, ByName, Success, Cancelled, PurchaseControllerNotInitialized,
            PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, PaymentDeclined,
            DuplicateTransaction, UnknownPurchasingError, ProductBundleUnavailable, ProductBundleNotInStore,
            TransactionTimedOut);

// What a product costs in the device's region.
struct ProductMetaData {
  std::string localizedPriceText;  // "1,99 €"
  double localizedPrice = 0;
  std::string isoCurrencyCode;
};

// A product that the player has paid for.
struct Receipt {
  std::string productId, transactionId;
  void Fields(FieldVisitor& f);
};

struct PurchaseAnswer {
  PurchaseResult result = PurchaseResult::Success;
  std::string transactionId;  // only after a success
};

// The phone's store, which takes the player's money. What was paid stays pending, over any number of starts,
// until the game confirms that it has delivered and saved the goods.
class Store {
 public:
  virtual ~Store() = default;

  // Asks for the products. InitState tells how that went.
  virtual Task<> Init(std::vector<std::string> productIds) = 0;
  virtual PurchaseControllerInitState InitState() const = 0;
  // None for a product that the store does not know.
  virtual std::optional<ProductMetaData> MetaData(const std::string& productId) const = 0;

  // The answer may never come, although the player has paid.
  virtual Task<PurchaseAnswer> Purchase(std::string productId) = 0;
  // In the order of payment, a purchase that has just succeeded too.
  virtual std::vector<Receipt> PendingPurchases() const = 0;
  virtual void Confirm(const std::string& transactionId) = 0;
};

// Charges nothing. Its products and prices are those of the authored file store/prices.json, and the device
// keeps the pending purchases.
class LocalStore final : public Store {
 public:
  LocalStore(LocalServices& services, std::string region);

  Task<> Init(std::vector<std::string> productIds) override;
  PurchaseControllerInitState InitState() const override { return state; }
  std::optional<ProductMetaData> MetaData(const std::string& productId) const override;
  Task<PurchaseAnswer> Purchase(std::string productId) override;
  std::vector<Receipt> PendingPurchases() const override { return pending; }
  void Confirm(const std::string& transactionId) override;

  // For tests: a product besides the authored ones, for the next Init.
  void AddProduct(const std::string& productId, double price) { addedProducts[productId] = price; }
  // For tests: the player pays, and the game is not told. Answers the transaction id.
  std::string Pay(const std::string& productId);
  Operation<PurchaseControllerInitState> init;
  Operation<PurchaseResult> purchase;  // `purchase.Script({})` pays without the sheet

 private:
  std::map<std::string, ProductMetaData> ReadPrices(const std::vector<std::string>& productIds) const;
  PurchaseResult Check(const std::string& productId) const;

  LocalServices& services;
  std::string region;
  PurchaseControllerInitState state = PurchaseControllerInitState::None;
  std::map<std::string, ProductMetaData> products;
  std::map<std::string, double> addedProducts;
  std::vector<Receipt> pending;
};

}  // namespace Vexo::Platform
