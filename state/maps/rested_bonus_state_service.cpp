/*
 * Computes refills from the saved end of the timer and the current time. The units are stored in
 * the resources service and the timer's end in `RestedBonusState`, so a refill changes both in one
 * transaction. `StaminaRule` holds the arithmetic and touches no state; the service picks the rule
 * for the player's test group, applies the result and raises `staminaRefilled`.
 */
#include "state/maps/rested_bonus_state_service.h"

#include <algorithm>

#include "app/config/config_service.h"
#include "app/config/segmentation_service.h"
#include "app/core/time_service.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

StaminaRule StaminaRule::Of(const RestedBonusConfig& config, bool isEnergyTest) {
  if (isEnergyTest) return {config.maxLives, Span::Minutes(config.lifeRefillMinutes), true};
  return {config.maxStamina, TimeService::Period(config.refillHours), false};
}

std::optional<StaminaRule::Refill> StaminaRule::DueRefill(int stamina, DateTime timerEnd,
                                                          DateTime now) const {
  const int missing = maxStamina - stamina;
  // A timer that ends exactly now is not yet due. A full or overfull meter gets nothing, and its
  // timer stays as it is.
  if (timerEnd >= now || missing <= 0) return std::nullopt;
  if (!isUnitByUnit) return Refill{missing, now + period};
  // Guards the divisions below against a period of zero.
  if (period.ticks <= 0) return std::nullopt;

  // The countdown keeps its rhythm while the game is closed. With a period of 30 minutes and a timer that
  // ended 75 minutes ago, three lives are due, and the next one comes in 15 minutes.
  const std::int64_t overdue = (now - timerEnd).ticks;
  // The 1 is the life due at the moment the timer ended. With a period of 30 minutes, a timer that
  // ended 10 minutes ago gives 10 / 30 + 1 = 1 life, and the next comes in 20. The cap keeps a
  // long absence from overfilling the meter.
  const std::int64_t units = std::min<std::int64_t>(overdue / period.ticks + 1, missing);
  return Refill{static_cast<int>(units), now + period - Span{overdue % period.ticks}};
}

void RestedBonusStateService::Init(RestedBonusState& state) {
  restedBonusState = &state;
  TryRefreshStamina();
}

const RestedBonusConfig& RestedBonusStateService::Config() const {
  // Static, because the function returns a reference that must outlive the call.
  static const RestedBonusConfig zeros;
  const std::optional<RestedBonusConfig>& config = configService->GetConfig().restedBonus;
  return config ? *config : zeros;
}

bool RestedBonusStateService::IsEnergyTest() const {
  return segmentationService->IsABTestActive("LivesSystem");
}

bool RestedBonusStateService::IsUnlimited() const {
  return mapStateService->MapStateControllers().size() == 1;
}

int RestedBonusStateService::MaxStamina() const {
  return StaminaRule::Of(Config(), IsEnergyTest()).maxStamina;
}

Span RestedBonusStateService::StillEmptyTime() const {
  return restedBonusState->staminaRefreshTimerEnd - timeService->UtcNow();
}

int RestedBonusStateService::StoredAmount() const {
  return resourcesStateService->GetAmount(CurrencyType::Stamina);
}

int RestedBonusStateService::GetAmount() {
  TryRefreshStamina();
  return StoredAmount();
}

void RestedBonusStateService::TryRefreshStamina() {
  DateTime& timerEnd = restedBonusState->staminaRefreshTimerEnd;
  const StaminaRule rule = StaminaRule::Of(Config(), IsEnergyTest());
  // `timerEnd` refers to the saved state, so the adjusted end is stored first and the refill below
  // is computed from it.
  if (const DateTime end = timeService->WithinReach(timerEnd, rule.period); end != timerEnd)
    gameStateService->ExecuteTransaction([&] { timerEnd = end; });
  const auto refill = rule.DueRefill(StoredAmount(), timerEnd, timeService->UtcNow());
  if (!refill) return;
  gameStateService->ExecuteTransaction([&] {
    resourcesStateService->Add(CurrencyType::Stamina, refill->amount);
    timerEnd = refill->timerEnd;
  });
  // Raised after the transaction, when both the amount and the new end are in place.
  staminaRefilled.Raise();
}

void RestedBonusStateService::TryDecrementStamina() {
  const int stamina = StoredAmount();
  if (stamina > 0 && !IsUnlimited()) {
    gameStateService->ExecuteTransaction([&] {
      // The countdown of lives begins when the first one leaves a full meter.
      if (IsEnergyTest() && stamina == MaxStamina()) RefreshTimer();
      resourcesStateService->Remove({CurrencyType::Stamina, 1});
    });
  }
  TryRefreshStamina();
}

void RestedBonusStateService::IncrementStamina() {
  // A meter above the maximum, for instance after the configuration lowered it, is not cut down.
  if (StoredAmount() >= MaxStamina()) return;
  gameStateService->ExecuteTransaction([&] { resourcesStateService->Add(CurrencyType::Stamina, 1); });
}

void RestedBonusStateService::RefreshTimer() {
  const Span period = StaminaRule::Of(Config(), IsEnergyTest()).period;
  gameStateService->ExecuteTransaction(
      [&] { restedBonusState->staminaRefreshTimerEnd = timeService->UtcNow() + period; });
}

}  // namespace Vexo::Pimlo
