#pragma once

#include "state/document/resources_state.h"

namespace Vexo::Pimlo {

// Counts the player's currencies, boosters and power-ups. Adding and removing belong into the caller's
// transaction. It raises no events: displays read the amounts again when they refresh.
class ResourcesStateService {
 public:
  void Init(ResourcesState& state) { resourcesState = &state; }

  // Never below 0: a negative count in the saved game is reported.
  int GetAmount(CurrencyType type) const;
  int GetAmount(Dedoduva::BoosterType type) const;
  int GetAmount(Dedoduva::PowerUpType type) const;
  bool HasEnough(const CurrencyResource& cost) const { return GetAmount(cost.type) >= cost.amount; }

  void Add(CurrencyType type, int amount);
  void Add(Dedoduva::BoosterType type, int amount);
  void Add(Dedoduva::PowerUpType type, int amount);

  // The caller checks first. Removing more than there is ends at 0, with a report.
  void Remove(const CurrencyResource& cost);
  void Remove(Dedoduva::BoosterType type, int amount);
  void Remove(Dedoduva::PowerUpType type, int amount);

 private:
  ResourcesState* resourcesState = nullptr;
};

}  // namespace Vexo::Pimlo
