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

// DeliveryService gives the player what was paid for exactly once, even if the process ends at the worst
// moment.
//
// The store keeps a receipt until the game confirms it, and the game does so only when the goods are on disk.
// If the process ends before the save, the receipt is still there at the next start, and is delivered then.
// If it ends between the save and the confirmation, the receipt is also still there, but must not pay again.
// To tell the two apart, each delivery leaves a note in the preferences, which ties the receipt to its entry
// in the purchase history. A note counts only if the saved game has that entry. The entry is missing when an
// error has stopped all saving, for example.
class DeliveryService {
 public:
  static constexpr std::string_view notesKey = "DeliveredPurchases";

  void Inject(Injector& i) { i(store, preferences, gameStateService, rewardBundleService, timeService); }
  void Init(std::vector<PurchaseState>& purchaseHistory);
  // Call this when the store is ready. It confirms what an earlier start has delivered, and forgets the notes
  // of receipts that are gone.
  void CatchUp();

  // Returns the receipts for which the player has got nothing yet, in the order of payment.
  std::vector<Receipt> UndeliveredReceipts() const;
  // Claims the product's items and returns them, to be shown. A receipt that was delivered before gives none.
  // The purchase is counted on `offer`, if there is one.
  std::vector<Reward> Deliver(const ProductConfig& product, const std::string& transactionId,
                              OfferState* offer = nullptr);
  // Leaves the receipt at the store, and ignores it until the next start.
  void PutOff(const std::string& transactionId) { putOff.insert(transactionId); }

 private:
  struct Note {
    std::string transactionId;
    PurchaseState purchase;
    void Fields(FieldVisitor& f);
  };

  bool IsDelivered(const std::string& transactionId) const;
  void WriteNotes();
  Task<> ConfirmWhenSaved(std::string transactionId);

  IPurchaseController* store = nullptr;
  Preferences* preferences = nullptr;
  IGameStateService* gameStateService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
  TimeService* timeService = nullptr;

  std::vector<PurchaseState>* history = nullptr;
  std::vector<Note> notes;
  std::set<std::string> putOff;
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
