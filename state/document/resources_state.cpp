/*
 * Sets the names under which the player's goods and the time of the next stamina refill are
 * stored.
 */
#include "state/document/resources_state.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void ResourcesState::Fields(FieldVisitor& f) {
  f("Currencies", currencies);
  f("Boosters", boosters);
  f("PowerUps", powerUps);
}

void RestedBonusState::Fields(FieldVisitor& f) {
  f("StaminaRefreshTimerEnd", staminaRefreshTimerEnd, DropBad());
}

}  // namespace Vexo::Pimlo
