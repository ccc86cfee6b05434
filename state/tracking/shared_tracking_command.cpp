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
  Add("coins", resourcesStateService->GetAmount(CurrencyType::Coins));
}

void PimloSharedTrackingCommand::AddGlobalStars() {
  Add("stars_global", mapStateService->GlobalStarAmount());
}

void PimloSharedTrackingCommand::AddGlobalPlayerProgressionParameters() {
  AddCoins();
  AddGlobalStars();
  Add("map_id", mapStateService->LatestMapId());
  Add("level_number", mapStateService->LatestGlobalLevelNumber());
}

void PimloSharedTrackingCommand::AddLevelInfoParameters(const DedoduvaSession& session) {
  const int offset = mapStateService->CurrentMapConfig().isIntro ? 0 : introLevelCount;
  Add("level_session_id", session.sessionId);
  Add("level_number", session.level->globalLevelNumber + offset);
  Add("level_id", session.levelId);
  Add("level_type", session.level->LevelType());
}

void PimloSharedTrackingCommand::AddLevelProgressParameters(const DedoduvaSession& session) {
  if (session.level) Add(session.level->AsMapLevel() ? "stars" : "medals", session.level->Badges());
}

void PimloSharedTrackingCommand::AddRewardParameters(const Reward& reward) {
  AddRewardParameters(NameOf(reward.type), reward.subType, reward.amount);
}

void PimloSharedTrackingCommand::AddRewardParameters(std::string_view itemType, std::string_view itemSubType,
                                                     int amount) {
  Add("item_type", itemType);
  Add("item_sub_type", itemSubType);
  Add("amount", amount);
}

void PimloSharedTrackingCommand::AddPlayerInventoryParameters() {
  Add("inventory_booster_placement", resourcesStateService->GetAmount(BoosterType::Placement));
  Add("inventory_booster_smart", resourcesStateService->GetAmount(BoosterType::Smart));
  Add("inventory_booster_turns", resourcesStateService->GetAmount(BoosterType::Turns));
  Add("inventory_powerup_hammer", resourcesStateService->GetAmount(PowerUpType::Hammer));
  Add("inventory_powerup_glove", resourcesStateService->GetAmount(PowerUpType::Glove));
  AddCoins();
}

}  // namespace Vexo::Pimlo
