#pragma once

#include "state/document/resources_state.h"

namespace Vexo::Pimlo {

// Counts the player's currencies, boosters and power-ups. Add and remove only inside a transaction. It raises
// no events: displays read the amounts again when they refresh.
class ResourcesStateService {
 public:
  void Init(ResourcesState& state) { resourcesState = &state; }

  // A negative count in the saved game is reported and reads as 0.
  int GetAmount(CurrencyType type) const;
  int GetAmount(Dedoduva::BoosterType type) const;
  int GetAmount(Dedoduva::PowerUpType type) const;
  // Nobody can pay a price below 0, which is a mistake and would give something to the player.
  bool HasEnough(const CurrencyResource& cost) const {
    return cost.amount >= 0 && GetAmount(cost.type) >= cost.amount;
  }

  void Add(CurrencyType type, int amount);
  void Add(Dedoduva::BoosterType type, int amount);
  void Add(Dedoduva::PowerUpType type, int amount);

  // Check the amount first. Removing more than there is leaves 0, and is reported.
  void Remove(const CurrencyResource& cost);
  void Remove(Dedoduva::BoosterType type, int amount);
  void Remove(Dedoduva::PowerUpType type, int amount);

 private:
  ResourcesState* resourcesState = nullptr;
};

}  // namespace Vexo::Pimlo
