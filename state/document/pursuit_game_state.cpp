/*
 * Stores the daily pursuit of one slot and starts it afresh.
 */
#include "state/document/pursuit_game_state.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

// The whole object is replaced, so `progress` returns to 0 and `isClaimed` to false.
void PursuitGameState::Refresh(std::string newConfigId, DateTime now, std::string newRewardId) {
  *this = {.id = std::move(newConfigId), .creationDate = now, .rewardId = std::move(newRewardId)};
}

void PursuitGameState::Fields(FieldVisitor& f) {
  f("Id", id);
  f("CreationDate", creationDate, DropBad());
  f("Progress", progress);
  f("RewardId", rewardId);
  f("IsClaimed", isClaimed);
}

}  // namespace Vexo::Pimlo
