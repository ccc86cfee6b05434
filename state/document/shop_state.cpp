/*
 * Sets the names under which purchases, limited offers, level offers and the daily gift are
 * stored, without changing any value.
 */
#include "state/document/shop_state.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void PurchaseState::Fields(FieldVisitor& f) {
  f("Id", id);
  f("Date", date, DropBad());
  f("TransactionId", transactionId, Declared(std::string()));
  f("IsOwed", isOwed);
}

void OfferState::Fields(FieldVisitor& f) {
  f("Id", id);
  f("StartDate", startDate, DropBad());
  f("ExpireDate", expireDate, DropBad());
  f("CurrentAmount", currentAmount);
  f("MaxAmount", maxAmount);
}

void ContextSensitiveOfferState::Fields(FieldVisitor& f) {
  f("Id", id);
  f("CanActivateCount", canActivateCount);
}

void ShopState::Fields(FieldVisitor& f) {
  f("History", history);
  f("Offers", offers);
  // This key is shorter than the name of the member. Saved games contain it, so it has to stay as
  // it is even if the member is renamed.
  f("ConSenOffers", contextSensitiveOffers);
}

void LoginBonusState::Fields(FieldVisitor& f) {
  f("Queue", queue);
  f("Expiration", expiration, DropBad());
  f("IsClaimed", isClaimed);
  f("LastClaimed", lastClaimed, DropBad());
  f("ForcedConfig", forcedConfig);
}

}  // namespace Vexo::Pimlo
