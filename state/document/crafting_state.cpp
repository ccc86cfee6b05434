#include "state/document/crafting_state.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void CraftingState::Fields(FieldVisitor& f) {
  f("Collectibles", collectibles);
  f("RecipesAvailableAmount", recipesAvailableAmount);
  f("RecipesRefreshTimerEnd", recipesRefreshTimerEnd, DropBad());
  f("Notify", notify, Declared(true));
}

}  // namespace Vexo::Pimlo
