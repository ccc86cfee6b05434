#include "puzzle/flow/level_tracking.h"

#include <algorithm>

#include "app/config/config_service.h"
#include "engine/entities/vocabulary.h"
#include "engine/frame/booster_config.h"
#include "state/levels/dedoduva_session.h"

namespace Vexo::Pimlo {

using namespace Dedoduva;

void TrackingLevelStartCommand::Init(const DedoduvaSession& session) {
  const auto hasBooster = [&](BoosterType type) {
    return std::ranges::any_of(session.activeBoosters,
                               [&](const auto& booster) { return booster->Type() == type; });
  };
  SetEventId("level_start");
  AddLevelInfoParameters(session);
  AddLevelProgressParameters(session);
  AddTrackingParameter("level_session_count", session.level->SessionCount());
  AddTrackingParameter("booster_placement", hasBooster(BoosterType::Placement));
  AddTrackingParameter("booster_smart", hasBooster(BoosterType::Smart));
  AddTrackingParameter("booster_turns", hasBooster(BoosterType::Turns));
  AddGlobalStars();
  AddPlayerInventoryParameters();
}

void TrackingOutOfTurnsCommand::Init(const DedoduvaSession& session) {
  SetEventId("out_of_turns");
  AddLevelInfoParameters(session);
  AddTrackingParameter("extra_turns_purchase_count", session.buyTurnsCount);
}

void TrackingLevelEndCommand::Init(const DedoduvaSession& session, DedoduvaLeaveType leaveType,
                                   int remainingTurns) {
  SetEventId("level_end");
  AddLevelInfoParameters(session);
  AddLevelProgressParameters(session);
  AddTrackingParameter("end_state", leaveType);
  if (leaveType == DedoduvaLeaveType::Win) AddTrackingParameter("turns_left", remainingTurns);
  AddTrackingParameter("turns_extra", TurnsBought(session.buyTurnsCount));
  AddTrackingParameter("buy_turns_counter", session.buyTurnsCount);
  AddGlobalStars();
  AddTrackingParameter("turns_played", GetAmount(session.dedoduvaMessages, GeneralStageEvent::TurnsPlayed));
  AddTrackingParameter("powerup_glove_used", GetAmount(session.dedoduvaMessages, PowerUpType::Glove));
  AddTrackingParameter("powerup_hammer_used", GetAmount(session.dedoduvaMessages, PowerUpType::Hammer));
  AddTrackingParameter("pieces_total", session.SumOfMessages<FaceColor>());
  AddTrackingParameter("combined_blasters_total", session.SumOfMessages<CombinableBlasterType>());
  AddTrackingParameter("blasters_total", session.SumOfMessages<BlasterType>());
}

// The last offer is repeated for all later purchases.
int TrackingLevelEndCommand::TurnsBought(int purchases) const {
  const std::vector<ExtraTurnsConfig>& offers = configService->GetConfig().extraTurns;
  int turns = 0;
  for (int i = 0; i < purchases && !offers.empty(); i++)
    turns += offers[std::min<std::size_t>(i, offers.size() - 1)].turns;
  return turns;
}

}  // namespace Vexo::Pimlo
