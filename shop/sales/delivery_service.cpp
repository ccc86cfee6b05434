#include "shop/sales/delivery_service.h"

#include <algorithm>
#include <iterator>

#include "app/core/time_service.h"
#include "app/error/crash_reporting.h"
#include "platform/async/run.h"
#include "platform/device/preferences.h"
#include "platform/services/store.h"
#include "shop/catalogue/shop_config.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

namespace {

// Earlier versions kept the receipts' numbers in the preferences, beside the saved game.
struct OldNote {
  static constexpr std::string_view key = "DeliveredPurchases";

  std::string transactionId;
  PurchaseState purchase;
  void Fields(FieldVisitor& f) {
    f("TransactionId", transactionId);
    f("Purchase", purchase);
  }
};

}  // namespace

void DeliveryService::Init(std::vector<PurchaseState>& purchaseHistory) {
  history = &purchaseHistory;
  if (preferences->Has(OldNote::key)) AdoptOldNotes();
}

// The notes stay in the preferences. The cloud may still have a game without the numbers, and this device may
// take it over.
void DeliveryService::AdoptOldNotes() {
  try {
    for (const auto& note : ReadJson<std::vector<OldNote>>(preferences->Get(OldNote::key), OldNote::key)) {
      const auto delivered = std::ranges::find_if(*history, [&](const PurchaseState& purchase) {
        return purchase.id == note.purchase.id && purchase.date == note.purchase.date &&
               purchase.transactionId.empty();
      });
      if (delivered == history->end()) continue;
      gameStateService->ExecuteTransaction([&] { delivered->transactionId = note.transactionId; });
    }
  } catch (const Error& error) {
    CrashlyticsHelper::LogToCrashlytics(error.what());
  }
}

void DeliveryService::CatchUp() {
  for (const Receipt& receipt : store->PendingProducts())
    if (IsDelivered(receipt.transactionId)) lifetime.Run(ConfirmWhenSaved(receipt.transactionId));
}

bool DeliveryService::IsDelivered(const std::string& transactionId) const {
  return !transactionId.empty() &&
         std::ranges::count(*history, transactionId, &PurchaseState::transactionId) > 0;
}

std::vector<Receipt> DeliveryService::UndeliveredReceipts() const {
  std::vector<Receipt> receipts = store->PendingProducts();
  std::erase_if(receipts, [this](const Receipt& receipt) {
    return IsDelivered(receipt.transactionId) || putOff.contains(receipt.transactionId);
  });
  return receipts;
}

std::vector<Reward> DeliveryService::Deliver(const ProductConfig& product, const std::string& transactionId,
                                             OfferState* offer) {
  return Deliver(product, PurchaseState{product.id, timeService->UtcNow(), transactionId}, offer);
}

std::vector<Reward> DeliveryService::Deliver(const ProductConfig& product, const PurchaseState& purchase,
                                             OfferState* offer) {
  if (IsDelivered(purchase.transactionId) || std::ranges::count(*history, purchase) > 0) return {};
  std::vector<Reward> rewards = rewardBundleService->CreateRewards(product.items);
  gameStateService->ExecuteTransaction([&] {
    ClaimAll(rewards);
    history->push_back(purchase);
    if (offer) offer->currentAmount++;
  });
  lifetime.Run(ConfirmWhenSaved(purchase.transactionId));
  return rewards;
}

void DeliveryService::DeliverOwed(const ShopConfig& catalogue) {
  std::vector<PurchaseState> owed;
  std::ranges::copy_if(*history, std::back_inserter(owed), &PurchaseState::isOwed);
  for (PurchaseState& purchase : owed) {
    const ProductConfig* product = catalogue.FindProduct(purchase.id);
    if (!product) continue;
    gameStateService->ExecuteTransaction([&] {
      std::erase(*history, purchase);
      purchase.isOwed = false;
      Deliver(*product, purchase);
    });
  }
}

// A save fails while the disk is full, and while somebody else holds a transaction open.
Task<> DeliveryService::ConfirmWhenSaved(std::string transactionId) {
  while (gameStateService->CanSave()) {
    const bool isOnDisk = co_await gameStateService->ExecuteTransactionAndAwait([] {});
    if (isOnDisk) co_return store->ConfirmPendingPurchase(transactionId);
    co_await preferences->WhenCommitted();
    co_await NextFrame();
  }
}

}  // namespace Vexo::Pimlo
