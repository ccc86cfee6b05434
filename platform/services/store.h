#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo {

// IPurchaseController is the port to the phone's store, and LocalStore is its embedded implementation.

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

// The store takes the player's money. A paid purchase stays pending, over any number of starts, until the
// game confirms that it has delivered and saved the goods.
class IPurchaseController {
 public:
  virtual ~IPurchaseController() = default;

  // Asks for the products. InitState tells how that went.
  virtual Task<> Init(std::vector<std::string> productIds) = 0;
  virtual PurchaseControllerInitState InitState() const = 0;
  // Returns nothing for a product that the store does not know.
  virtual std::optional<ProductMetaData> MetaData(const std::string& productId) const = 0;

  // The answer may never come, although the player has paid.
  virtual Task<PurchaseAnswer> Purchase(std::string productId) = 0;
  // Returns the unconfirmed purchases in the order of payment, including one that has just succeeded.
  virtual std::vector<Receipt> PendingProducts() const = 0;
  virtual void ConfirmPendingPurchase(const std::string& transactionId) = 0;
};

// Charges nothing. Its products and prices are those of the authored file store/prices.json, and the device
// keeps the pending purchases.
class LocalStore final : public IPurchaseController {
 public:
  LocalStore(LocalServices& services, std::string region);

  Task<> Init(std::vector<std::string> productIds) override;
  PurchaseControllerInitState InitState() const override { return state; }
  std::optional<ProductMetaData> MetaData(const std::string& productId) const override;
  Task<PurchaseAnswer> Purchase(std::string productId) override;
  std::vector<Receipt> PendingProducts() const override { return pending; }
  void ConfirmPendingPurchase(const std::string& transactionId) override;

  // Tests add a product to the authored ones with this. It takes effect at the next Init.
  void AddProduct(const std::string& productId, double price) { addedProducts[productId] = price; }
  // Tests simulate a payment with this that the game is not told of. Returns the transaction id.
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

}  // namespace Vexo
