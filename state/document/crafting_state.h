#pragma once

#include <string>

#include "platform/base/time.h"
#include "platform/record/containers.h"

namespace Vexo::Platform {
class FieldVisitor;
}

namespace Vexo::Pimlo {

// The collectibles that the player owns, and the recipes that are on offer in this period.
struct CraftingState {
  Platform::OrderedMap<std::string, int> collectibles;
  Platform::OrderedMap<std::string, int> recipesAvailableAmount;  // the crafts left of each active recipe
  Platform::DateTime recipesRefreshTimerEnd;
  bool notify = true;  // It is true while the player has not seen the newest crafting slot.

  void Fields(Platform::FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
