/*
 * Fills analytics events with groups of parameters, reading amounts and progress from the player's
 * resource and map state at the moment of the call. Facts about one level come from the session
 * that the caller passes in. The groups overlap: coins belong to the progression group and to the
 * inventory group, and "level_number" is written both by the progression group and by the level
 * group, with a different way of counting.
 */
#include "state/tracking/shared_tracking_command.h"

#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/player/resources_state_service.h"

namespace Vexo::Pimlo {

using Dedoduva::BoosterType;
using Dedoduva::PowerUpType;

// In the game, level numbers begin at 1 again after the introduction. In events about a level they keep
// counting, so the introduction's levels are added.
static constexpr int introLevelCount = 7;

void PimloSharedTrackingCommand::AddCoins() {
  AddTrackingParameter("coins", resourcesStateService->GetAmount(CurrencyType::Coins));
}

void PimloSharedTrackingCommand::AddGlobalStars() {
  AddTrackingParameter("stars_global", mapStateService->GlobalStarAmount());
}

// "level_number" goes out here just as the map state gives it, without the offset that
// AddLevelInfoParameters adds.
void PimloSharedTrackingCommand::AddGlobalPlayerProgressionParameters() {
  AddCoins();
  AddGlobalStars();
  AddTrackingParameter("map_id", mapStateService->LatestMapId());
  AddTrackingParameter("level_number", mapStateService->LatestGlobalLevelNumber());
}

// Needs a session whose level is set, since it is read without a check. The offset depends on the
// current map and not on the session, so the session has to belong to that map.
void PimloSharedTrackingCommand::AddLevelInfoParameters(const DedoduvaSession& session) {
  // On a map after the introduction, global level 1 is reported as 1 + 7 = 8. On the
  // introduction's own map it stays 1.
  const int offset = mapStateService->CurrentMapConfig().isIntro ? 0 : introLevelCount;
  AddTrackingParameter("level_session_id", session.sessionId);
  AddTrackingParameter("level_number", session.level->globalLevelNumber + offset);
  AddTrackingParameter("level_id", session.levelId);
  AddTrackingParameter("level_type", session.level->LevelType());
}

void PimloSharedTrackingCommand::AddLevelProgressParameters(const DedoduvaSession& session) {
  // A session without a level adds nothing. The same badge count is named "stars" for a map level
  // and "medals" for other levels.
  if (session.level)
    AddTrackingParameter(session.level->AsMapLevel() ? "stars" : "medals", session.level->Badges());
}

void PimloSharedTrackingCommand::AddRewardParameters(const Reward& reward) {
  AddRewardParameters(NameOf(reward.type), reward.subType, reward.amount);
}

void PimloSharedTrackingCommand::AddRewardParameters(std::string_view itemType, std::string_view itemSubType,
                                                     int amount) {
  AddTrackingParameter("item_type", itemType);
  AddTrackingParameter("item_sub_type", itemSubType);
  AddTrackingParameter("amount", amount);
}

void PimloSharedTrackingCommand::AddPlayerInventoryParameters() {
  AddTrackingParameter("inventory_booster_placement",
                       resourcesStateService->GetAmount(BoosterType::Placement));
  AddTrackingParameter("inventory_booster_smart", resourcesStateService->GetAmount(BoosterType::Smart));
  AddTrackingParameter("inventory_booster_turns", resourcesStateService->GetAmount(BoosterType::Turns));
  AddTrackingParameter("inventory_powerup_hammer", resourcesStateService->GetAmount(PowerUpType::Hammer));
  AddTrackingParameter("inventory_powerup_glove", resourcesStateService->GetAmount(PowerUpType::Glove));
  AddCoins();
}

}  // namespace Vexo::Pimlo
