#pragma once

#include <string>

#include "platform/record/containers.h"

namespace Vexo::Pimlo {

struct CraftingState;

// How many of each collectible the player owns. Whoever changes a count does so in a transaction.
class CollectibleStateService {
 public:
  using Amounts = Platform::OrderedMap<std::string, int>;  // by collectible id

  void Init(CraftingState& craftingState);

  const Amounts& GetCollectibles() const { return *owned; }
  int GetAmount(const std::string& id) const;
  bool HasEnoughCollectible(const std::string& id, int amount) const { return GetAmount(id) >= amount; }
  bool HasSufficientIngredients(const Amounts& ingredients) const;

  // Taking more than there is leaves 0, and is reported.
  void Add(const std::string& id, int amount) { Change(id, amount); }
  void Remove(const std::string& id, int amount) { Change(id, -std::int64_t{amount}); }
  void Add(const Amounts& amounts);
  void Remove(const Amounts& amounts);

 private:
  void Change(const std::string& id, std::int64_t difference);

  Amounts* owned = nullptr;
};

}  // namespace Vexo::Pimlo
