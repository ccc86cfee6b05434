#include "state/commands/try_purchase_reward_command.h"

#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

TryPurchaseRewardCommand& TryPurchaseRewardCommand::Init(CurrencyResource price, Reward goods) {
  cost = price;
  reward = std::move(goods);
  return *this;
}

bool TryPurchaseRewardCommand::ExecuteInternal() {
  // A mistyped minus sign would take the goods from the player, and the price too.
  if (reward->amount <= 0 || !resourcesStateService->HasEnough(cost)) return false;
  trackingService->Send<TrackingTransactionCommand>(*reward, cost.amount);
  gameStateService->ExecuteTransaction([&] {
    reward->Claim();
    resourcesStateService->Remove(cost);
  });
  return true;
}

void TrackingTransactionCommand::Init(const Reward& reward, int cost) {
  SetEventId("transaction");
  AddCoins();
  AddRewardParameters(reward);
  AddTrackingParameter("price", cost);
}

void TrackingTransactionCommand::Init(std::string_view itemType, std::string_view itemSubType, int amount,
                                      int cost, int purchaseTurnCount) {
  SetEventId("transaction");
  AddCoins();
  AddRewardParameters(itemType, itemSubType, amount);
  AddTrackingParameter("extra_turns_purchase_count", purchaseTurnCount);
  AddTrackingParameter("price", cost);
}

}  // namespace Vexo::Pimlo
