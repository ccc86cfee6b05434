#include "shop/sales/delivery_service.h"

#include <algorithm>

#include "app/core/time_service.h"
#include "app/error/crash_reporting.h"
#include "platform/async/run.h"
#include "platform/device/preferences.h"
#include "platform/services/store.h"
#include "shop/catalogue/shop_config.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

void DeliveryService::Note::Fields(FieldVisitor& f) {
  f("TransactionId", transactionId);
  f("Purchase", purchase);
}

void DeliveryService::Init(std::vector<PurchaseState>& purchaseHistory) {
  history = &purchaseHistory;
  if (!preferences->Has(notesKey)) return;
  try {
    notes = ReadJson<std::vector<Note>>(preferences->Get(notesKey), notesKey);
  } catch (const Error& error) {
    CrashlyticsHelper::LogToCrashlytics(error.what());
  }
}

void DeliveryService::WriteNotes() {
  if (notes.empty())
    preferences->Erase(notesKey);
  else
    preferences->Set(notesKey, WriteJson(notes));
}

void DeliveryService::CatchUp() {
  const std::vector<Receipt> receipts = store->PendingProducts();
  std::erase_if(notes, [&](const Note& note) {
    return std::ranges::count(receipts, note.transactionId, &Receipt::transactionId) == 0;
  });
  WriteNotes();
  for (const Receipt& receipt : receipts)
    if (IsDelivered(receipt.transactionId)) lifetime.Run(ConfirmWhenSaved(receipt.transactionId));
}

bool DeliveryService::IsDelivered(const std::string& transactionId) const {
  return std::ranges::any_of(notes, [&](const Note& note) {
    return note.transactionId == transactionId && std::ranges::count(*history, note.purchase) > 0;
  });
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
  if (IsDelivered(transactionId)) return {};
  std::vector<Reward> rewards = rewardBundleService->CreateRewards(product.items);
  const PurchaseState purchase{product.id, timeService->UtcNow()};
  notes.push_back({transactionId, purchase});
  WriteNotes();
  gameStateService->ExecuteTransaction([&] {
    ClaimAll(rewards);
    history->push_back(purchase);
    if (offer) offer->currentAmount++;
  });
  lifetime.Run(ConfirmWhenSaved(transactionId));
  return rewards;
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
