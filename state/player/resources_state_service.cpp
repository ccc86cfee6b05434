#include "state/player/resources_state_service.h"

#include <fmt/format.h>

#include "app/core/amounts.h"
#include "app/error/crash_reporting.h"
#include "platform/base/log.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterType;
using Dedoduva::PowerUpType;

template <class Type>
static int CountOf(const Amounts<Type>& amounts, Type type) {
  const int amount = GetAmount(amounts, type);
  if (amount < 0) CrashlyticsHelper::LogToCrashlytics("Negative resource recovered: " + NameOf(type));
  return std::max(amount, 0);
}

template <class Type>
static void AddTo(Amounts<Type>& amounts, Type type, int amount) {
  LogInfo(fmt::format("adding resource {} {}", NameOf(type), amount));
  amounts[type] = SaturatingAdd(CountOf(amounts, type), amount);
}

template <class Type>
static void RemoveFrom(Amounts<Type>& amounts, Type type, int amount, std::string_view kind) {
  LogInfo(fmt::format("removing resource {} {}", NameOf(type), amount));
  if (!amounts.Has(type)) {
    LogInfo("0");
    CrashlyticsHelper::LogToCrashlytics(fmt::format("Dictionary didn't contain {} {}", kind, NameOf(type)));
    amounts[type] = 1;  // The player is taken to have had the one that was just used.
  }
  amounts[type] = SaturatingAdd(amounts[type], -std::int64_t{amount});
  amounts[type] = CountOf(amounts, type);
}

int ResourcesStateService::GetAmount(CurrencyType type) const {
  return CountOf(resourcesState->currencies, type);
}

int ResourcesStateService::GetAmount(BoosterType type) const {
  return CountOf(resourcesState->boosters, type);
}

int ResourcesStateService::GetAmount(PowerUpType type) const {
  return CountOf(resourcesState->powerUps, type);
}

void ResourcesStateService::Add(CurrencyType type, int amount) {
  AddTo(resourcesState->currencies, type, amount);
}

void ResourcesStateService::Add(BoosterType type, int amount) {
  AddTo(resourcesState->boosters, type, amount);
}

void ResourcesStateService::Add(PowerUpType type, int amount) {
  AddTo(resourcesState->powerUps, type, amount);
}

void ResourcesStateService::Remove(const CurrencyResource& cost) {
  RemoveFrom(resourcesState->currencies, cost.type, cost.amount, "currency");
}

void ResourcesStateService::Remove(BoosterType type, int amount) {
  RemoveFrom(resourcesState->boosters, type, amount, "booster");
}

void ResourcesStateService::Remove(PowerUpType type, int amount) {
  RemoveFrom(resourcesState->powerUps, type, amount, "power up");
}

}  // namespace Vexo::Pimlo
