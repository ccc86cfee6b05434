#pragma once

#include <optional>

#include "app/config/currency.h"
#include "state/player/reward.h"
#include "state/tracking/shared_tracking_command.h"

namespace Vexo::Pimlo {

class IGameStateService;

// Buys a reward with a currency of the game, in one transaction. The result is false, and nothing is changed,
// when the player cannot afford it, or when price or amount make no sense. A reward pays only once, so each
// purchase needs one of its own.
class TryPurchaseRewardCommand final : public ResultCommand<bool> {
 public:
  void Inject(Injector& i) override { i(gameStateService, resourcesStateService, trackingService); }
  TryPurchaseRewardCommand& Init(CurrencyResource price, Reward goods);

 private:
  bool ExecuteInternal() override;

  IGameStateService* gameStateService = nullptr;
  ResourcesStateService* resourcesStateService = nullptr;
  TrackingService* trackingService = nullptr;
  CurrencyResource cost;
  std::optional<Reward> reward;
};

// The analytics event "transaction" tells that coins were spent on a reward or on extra turns.
class TrackingTransactionCommand final : public PimloSharedTrackingCommand {
 public:
  void Init(const Reward& reward, int cost);
  void Init(std::string_view itemType, std::string_view itemSubType, int amount, int cost,
            int purchaseTurnCount);
};

}  // namespace Vexo::Pimlo
