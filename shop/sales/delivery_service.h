#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/lifetime.h"
#include "platform/device/forward.h"
#include "platform/inject/injector.h"
#include "platform/services/forward.h"
#include "state/document/shop_state.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

class IGameStateService;
class RewardBundleService;
class TimeService;
struct ProductConfig;
struct ShopConfig;

// DeliveryService gives the player what was paid for exactly once, even if the process ends at the worst
// moment.
//
// The store keeps a receipt until the game confirms it, and the game does so only when the goods are on disk.
// If the process ends before the save, the receipt is still there at the next start, and is delivered then.
// If it ends between the save and the confirmation, the receipt is also still there, but must not pay again.
// To tell the two apart, the purchase history has the receipt's number. It is a part of the saved game, so it
// is on a disk or in the cloud exactly where the goods are.
class DeliveryService {
 public:
  void Inject(Injector& i) { i(store, preferences, gameStateService, rewardBundleService, timeService); }
  void Init(std::vector<PurchaseState>& purchaseHistory);
  // Call this when the store is ready. It confirms the receipts that an earlier start has delivered.
  void CatchUp();

  // Returns the receipts for which the player has got nothing yet, in the order of payment.
  std::vector<Receipt> UndeliveredReceipts() const;
  // Claims the product's items and returns them, to be shown. A receipt that was delivered before gives none.
  // The purchase is counted on `offer`, if there is one.
  std::vector<Reward> Deliver(const ProductConfig& product, const std::string& transactionId,
                              OfferState* offer = nullptr);
  // Gives the goods of purchases that come from a saved game that was given up. They keep their date and
  // receipt, so every device knows them as the same purchases. A product that is not in the catalogue stays
  // owed, since a later catalogue may have it again.
  void DeliverOwed(const ShopConfig& catalogue);
  // Leaves the receipt at the store, and ignores it until the next start.
  void PutOff(const std::string& transactionId) { putOff.insert(transactionId); }

 private:
  void AdoptOldNotes();
  std::vector<Reward> Deliver(const ProductConfig& product, const PurchaseState& purchase,
                              OfferState* offer = nullptr);
  bool IsDelivered(const std::string& transactionId) const;
  Task<> ConfirmWhenSaved(std::string transactionId);

  IPurchaseController* store = nullptr;
  Preferences* preferences = nullptr;
  IGameStateService* gameStateService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  TimeService* timeService = nullptr;

  std::vector<PurchaseState>* history = nullptr;
  std::set<std::string> putOff;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
