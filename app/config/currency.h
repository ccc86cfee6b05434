#pragma once

#include "platform/base/enumeration.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// The player's currencies, and amounts of them.

KEYED_ENUMERATION(CurrencyType, "Currency", ByName | Tolerant, Coins = 0, Keys = 1, Stamina = 2);

// An amount of a currency, usually a price.
struct CurrencyResource {
  CurrencyType type = CurrencyType::Coins;
  int amount = 0;

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
