#pragma once

#include <string>

#include "app/core/amounts.h"

namespace Vexo::Pimlo {

struct CraftingState;

// Counts the collectibles that the player owns. Change a count only inside a transaction.
class CollectibleStateService {
 public:
  void Init(CraftingState& craftingState);

  const Amounts<std::string>& GetCollectibles() const { return *owned; }
  int GetAmount(const std::string& id) const;
  bool HasEnoughCollectible(const std::string& id, int amount) const { return GetAmount(id) >= amount; }
  bool HasSufficientIngredients(const Amounts<std::string>& ingredients) const;

  // Taking more than there is leaves 0, and is reported.
  void Add(const std::string& id, int amount) { Change(id, amount); }
  void Remove(const std::string& id, int amount) { Change(id, -std::int64_t{amount}); }
  void Add(const Amounts<std::string>& amounts);
  void Remove(const Amounts<std::string>& amounts);

 private:
  void Change(const std::string& id, std::int64_t difference);

  Amounts<std::string>* owned = nullptr;
};

}  // namespace Vexo::Pimlo
