#include "state/document/resources_state.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

using Platform::FieldVisitor;

void ResourcesState::Fields(FieldVisitor& f) {
  f("Currencies", currencies);
  f("Boosters", boosters);
  f("PowerUps", powerUps);
}

void RestedBonusState::Fields(FieldVisitor& f) { f("StaminaRefreshTimerEnd", staminaRefreshTimerEnd); }

}  // namespace Vexo::Pimlo
