#pragma once

#include "app/config/currency.h"
#include "engine/entities/game_terms.h"
#include "platform/base/time.h"
#include "platform/record/containers.h"

namespace Vexo::Pimlo {

// What the player owns. A kind without an entry counts as 0.
struct ResourcesState {
  OrderedMap<CurrencyType, int> currencies;
  OrderedMap<Dedoduva::BoosterType, int> boosters;
  OrderedMap<Dedoduva::PowerUpType, int> powerUps;

  void Fields(FieldVisitor& f);
};

// Holds the time of the next stamina refill. The stamina itself is one of the currencies.
struct RestedBonusState {
  DateTime staminaRefreshTimerEnd;

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
