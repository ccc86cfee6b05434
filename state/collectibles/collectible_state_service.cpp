#include "state/collectibles/collectible_state_service.h"

#include "app/error/crash_reporting.h"
#include "state/document/crafting_state.h"

namespace Vexo::Pimlo {

void CollectibleStateService::Init(CraftingState& craftingState) { owned = &craftingState.collectibles; }

int CollectibleStateService::GetAmount(const std::string& id) const {
  return std::max(Pimlo::GetAmount(*owned, id), 0);
}

bool CollectibleStateService::HasSufficientIngredients(const Amounts<std::string>& ingredients) const {
  return std::ranges::all_of(
      ingredients, [this](const auto& entry) { return HasEnoughCollectible(entry.first, entry.second); });
}

void CollectibleStateService::Add(const Amounts<std::string>& amounts) {
  for (const auto& [id, amount] : amounts) Add(id, amount);
}

void CollectibleStateService::Remove(const Amounts<std::string>& amounts) {
  for (const auto& [id, amount] : amounts) Remove(id, amount);
}

void CollectibleStateService::Change(const std::string& id, std::int64_t difference) {
  const int amount = SaturatingAdd(GetAmount(id), difference);
  if (amount < 0) CrashlyticsHelper::LogToCrashlytics("Not enough: " + id);
  (*owned)[id] = std::max(amount, 0);
}

}  // namespace Vexo::Pimlo
