#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/config/reward_config.h"
#include "platform/base/time.h"
#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// ShopState and LoginBonusState are the records of the shop and of the daily gift. The services of shop/ own
// them.

// A purchase that was delivered.
struct PurchaseState {
  std::string id;  // of the product
  DateTime date;
  std::string transactionId;  // of the receipt; purchases of older versions have none
  // The purchase comes from a game that was given up for this one. This game must still give the goods.
  bool isOwed = false;

  bool operator==(const PurchaseState&) const = default;
  void Fields(FieldVisitor& f);
};

// A product that is, or once was, on sale for a limited time.
struct OfferState {
  std::string id;  // of the product
  DateTime startDate, expireDate;
  int currentAmount = 0, maxAmount = 0;  // purchases made and allowed

  void Fields(FieldVisitor& f);
};

// An offer that opens when the player reaches a level.
struct ContextSensitiveOfferState {
  std::string id;
  int canActivateCount = 0;  // how many more times it may open

  void Fields(FieldVisitor& f);
};

// What the player has bought and has been offered, each list from the oldest to the newest.
struct ShopState {
  std::vector<PurchaseState> history;
  StableList<OfferState> offers;
  StableList<ContextSensitiveOfferState> contextSensitiveOffers;

  void Fields(FieldVisitor& f);
};

// The gift of the day.
struct LoginBonusState {
  std::vector<int> queue;  // the indices of the rewards still to come; the first is today's
  DateTime expiration;     // when today's bonus ends
  bool isClaimed = false;
  DateTime lastClaimed;
  std::optional<RewardConfig> forcedConfig;  // It takes the place of today's reward.

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
