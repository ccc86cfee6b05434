#pragma once

#include "app/tracking/tracking_command.h"

namespace Vexo::Pimlo {

class MapStateService;
class ResourcesStateService;
class Reward;
struct DedoduvaSession;

// The base class of analytics events about the player's progress. Each `Add…` function adds a group of
// parameters that many events share; its comment names them.
class PimloSharedTrackingCommand : public TrackingCommand {
 public:
  void Inject(Injector& i) override {
    TrackingCommand::Inject(i);
    i(resourcesStateService, mapStateService);
  }

 protected:
  // "coins", "stars_global", "map_id", "level_number"
  void AddGlobalPlayerProgressionParameters();
  // "level_session_id", "level_number", "level_id", "level_type"
  void AddLevelInfoParameters(const DedoduvaSession& session);
  // "stars" or "medals"
  void AddLevelProgressParameters(const DedoduvaSession& session);
  // "item_type", "item_sub_type", "amount"
  void AddRewardParameters(const Reward& reward);
  void AddRewardParameters(std::string_view itemType, std::string_view itemSubType, int amount);
  // The boosters, hammers and gloves that the player owns, and "coins".
  void AddPlayerInventoryParameters();
  // "coins"
  void AddCoins();
  // "stars_global"
  void AddGlobalStars();

  ResourcesStateService* resourcesStateService = nullptr;
  MapStateService* mapStateService = nullptr;
};

}  // namespace Vexo::Pimlo
