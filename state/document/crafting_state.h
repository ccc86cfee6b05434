#pragma once

#include <string>

#include "platform/base/time.h"
#include "platform/record/containers.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// The collectibles that the player owns, and the recipes that are on offer in this period.
struct CraftingState {
  OrderedMap<std::string, int> collectibles;
  OrderedMap<std::string, int> recipesAvailableAmount;  // the crafts left of each active recipe
  DateTime recipesRefreshTimerEnd;
  bool notify = true;  // It is true while the player has not seen the newest crafting slot.

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
