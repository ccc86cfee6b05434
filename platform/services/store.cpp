/*
 * Plays the phone's store with prices from an authored file and receipts kept on the device. Init
 * has to come first: it looks up the wanted products for the region and fills `products`, on which
 * MetaData and Check rely. Purchase runs Check, asks the player, passes the result through the
 * operation and calls Pay only for a success. Pay adds a receipt to `pending`, which blocks
 * another purchase of that product until ConfirmPendingPurchase removes it.
 */
#include "platform/services/store.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/random.h"
#include "platform/base/text.h"
#include "platform/services/system_sheets.h"

namespace Vexo {

static constexpr std::string_view pendingFile = "pending_purchases.json";

namespace {

// Some regions that pay in one currency and write its prices alike.
struct Market {
  std::vector<std::string> regions;
  std::string currency;
  std::string pattern = "{price}";
  std::string decimalMark = ".";

  ProductMetaData Describe(double price) const {
    // The mark is replaced before the number goes into the pattern, so dots in the pattern itself
    // survive. A price of 1.99 with the mark "," and the pattern "{price} €" gives "1,99 €".
    const std::string number = ReplaceAll(fmt::format("{:.2f}", price), ".", decimalMark);
    return {ReplaceAll(pattern, "{price}", number), price, currency};
  }
  void Fields(FieldVisitor& f) {
    f("Regions", regions);
    f("Currency", currency);
    f("Pattern", pattern);
    f("DecimalMark", decimalMark);
  }
};

struct PriceList {
  // The first one serves all other regions, and products that have no price in a region's own currency.
  std::vector<Market> markets;
  // The prices of each product, by currency.
  std::map<std::string, std::map<std::string, double>> products;

  std::optional<ProductMetaData> Describe(const std::string& productId, const std::string& region) const {
    const auto product = products.find(productId);
    if (product == products.end()) return std::nullopt;
    std::optional<ProductMetaData> found;
    for (const Market& market : markets) {
      // The address tells the first market from the others, so the loop has to take markets by
      // reference and not by copy.
      const bool serves = &market == &markets.front() || std::ranges::count(market.regions, region) > 0;
      const auto price = product->second.find(market.currency);
      // A later match replaces an earlier one, so a region's own market wins over the first. Say
      // USD comes first and a EUR market lists DE: a product at USD 1.99 and EUR 2.29 costs 2.29
      // in DE and 1.99 in an unlisted region. Without a EUR price, DE keeps 1.99.
      if (serves && price != product->second.end()) found = market.Describe(price->second);
    }
    return found;
  }
  void Fields(FieldVisitor& f) {
    f("Markets", markets);
    f("Products", products);
  }
};

}  // namespace

void Receipt::Fields(FieldVisitor& f) {
  f("ProductId", productId);
  f("TransactionId", transactionId);
}

LocalStore::LocalStore(LocalServices& services, std::string region)
    : init(services, "Store.Init"),
      purchase(services, "Store.Purchase"),
      services(services),
      region(std::move(region)),
      pending(ReadRecord<std::vector<Receipt>>(services.DeviceFile(pendingFile))) {}

std::map<std::string, ProductMetaData> LocalStore::ReadPrices(
    const std::vector<std::string>& productIds) const {
  const std::filesystem::path file = services.AuthoredFile("store/prices.json");
  auto list = ReadJson<PriceList>(ReadFile(file).value_or("{}"), file.string());
  // An added product gets the same number in every market's currency and overrides an authored
  // price there. With no markets in the file it gets no price and stays unknown.
  for (const auto& [id, price] : addedProducts)
    for (const Market& market : list.markets) list.products[id][market.currency] = price;

  std::map<std::string, ProductMetaData> known;
  for (const std::string& id : productIds)
    if (const std::optional<ProductMetaData> metaData = list.Describe(id, region))
      known.emplace(id, *metaData);
  return known;
}

Task<> LocalStore::Init(std::vector<std::string> productIds) {
  using enum PurchaseControllerInitState;
  state = TryToInitialize;
  // Cleared before the wait, so that a repeated Init that fails does not leave the products of the
  // earlier one.
  products.clear();
  try {
    const auto known = ReadPrices(productIds);
    // Products without a usable price are missing from `known`, so the store opens as long as at
    // least one is left.
    state = co_await init.Call("", [&] { return known.empty() ? NoProductsAvailable : Initialized; });
    if (state == Initialized) products = known;
  } catch (const std::exception& error) {
    LogWarning(std::string("The store stays closed. ") + error.what());
    state = PurchasingUnavailable;
  }
}

std::optional<ProductMetaData> LocalStore::MetaData(const std::string& productId) const {
  const auto found = products.find(productId);
  if (found == products.end()) return std::nullopt;
  return found->second;
}

PurchaseResult LocalStore::Check(const std::string& productId) const {
  if (state != PurchaseControllerInitState::Initialized)
    return PurchaseResult::PurchaseControllerNotInitialized;
  if (!products.contains(productId)) return PurchaseResult::ProductUnavailable;
  // The receipt is compared by its product id, so one unconfirmed payment is enough to refuse the
  // product.
  if (std::ranges::count(pending, productId, &Receipt::productId) > 0)
    return PurchaseResult::DuplicateTransaction;
  return PurchaseResult::Success;
}

Task<PurchaseAnswer> LocalStore::Purchase(std::string productId) {
  PurchaseAnswer answer{Check(productId)};
  if (answer.result == PurchaseResult::Success && !purchase.IsScripted()) {
    // Check has just found the product, so `at` does not throw here.
    const std::string price = products.at(productId).localizedPriceText;
    const bool isConfirmed = co_await SystemSheets::Current().ConfirmPurchase(productId, price);
    if (!isConfirmed) answer.result = PurchaseResult::Cancelled;
  }
  try {
    // A refused or cancelled purchase goes through the operation too, with its result as the
    // answer to give.
    answer.result = co_await purchase.Call(productId, [&] { return answer.result; });
    if (answer.result == PurchaseResult::Success) answer.transactionId = Pay(productId);
  } catch (const std::exception& error) {
    LogWarning(std::string("The purchase has failed. ") + error.what());
    answer.result = PurchaseResult::UnknownPurchasingError;
  }
  co_return answer;
}

// A payment counts only once its receipt is on disk.
std::string LocalStore::Pay(const std::string& productId) {
  // The new list is built as a copy and replaces `pending` only after the write. If the write
  // throws, memory still matches the earlier state, and Purchase reports UnknownPurchasingError
  // without a transaction id.
  std::vector<Receipt> receipts = pending;
  receipts.push_back({productId, NewId().Text()});
  WriteRecord(services.DeviceFile(pendingFile), receipts);
  pending = std::move(receipts);
  return pending.back().transactionId;
}

// A confirmation that cannot be written is lost, as one may be on its way to a real store: the purchase is
// then pending again at the next start.
void LocalStore::ConfirmPendingPurchase(const std::string& transactionId) {
  services.Note("Store.ConfirmPendingPurchase " + transactionId);
  // An unknown id removes nothing, so confirming twice is harmless.
  std::erase_if(pending, [&](const Receipt& receipt) { return receipt.transactionId == transactionId; });
  TryWriteRecord(services.DeviceFile(pendingFile), pending);
}

}  // namespace Vexo
