#include "state/collectibles/collectible_state_service.h"

#include <limits>

#include "app/error/crash_reporting.h"
#include "state/document/crafting_state.h"

namespace Vexo::Pimlo {

void CollectibleStateService::Init(CraftingState& craftingState) { owned = &craftingState.collectibles; }

int CollectibleStateService::GetAmount(const std::string& id) const {
  const int* amount = owned->Find(id);
  return amount ? std::max(*amount, 0) : 0;
}

bool CollectibleStateService::HasSufficientIngredients(const Amounts& ingredients) const {
  return std::ranges::all_of(ingredients, [this](const Amounts::Entry& entry) {
    return HasEnoughCollectible(entry.first, entry.second);
  });
}

void CollectibleStateService::Add(const Amounts& amounts) {
  for (const auto& [id, amount] : amounts) Add(id, amount);
}

void CollectibleStateService::Remove(const Amounts& amounts) {
  for (const auto& [id, amount] : amounts) Remove(id, amount);
}

void CollectibleStateService::Change(const std::string& id, std::int64_t difference) {
  const std::int64_t amount = GetAmount(id) + difference;
  if (amount < 0) CrashlyticsHelper::LogToCrashlytics("Not enough: " + id);
  (*owned)[id] = static_cast<int>(std::clamp<std::int64_t>(amount, 0, std::numeric_limits<int>::max()));
}

}  // namespace Vexo::Pimlo
