#pragma once

#include <optional>
#include <string_view>

#include "app/core/command.h"

namespace Vexo::Pimlo {

class AlbumConfigService;
class BaseLevel;
class IGameStateService;
class MapStateService;
class RewardBundleService;
struct DedoduvaSession;

// Moves the player on without playing, for the debug menu and the operator's commands. What is skipped counts
// as won and pays its rewards. Each function is one transaction.
class ProgressCheats {
 public:
  void Inject(Injector& i) {
    i(container, gameStateService, mapStateService, albumConfigService, rewardBundleService);
  }

  // Wins the levels of the current location before this one, which counts from 0. It never goes back.
  void DebugSetCurrentLevel(int localLevelNumber);
  // Wins all levels and medals of the current location, and unlocks its key sights.
  void DebugCompleteLocation();
  // Makes a location the current one. If it is locked, the current location and all others before it are
  // completed first. A locked id that does not lie ahead on the tour is an error, and nothing is changed.
  void DebugSwitchMaps(std::string_view mapId);

 private:
  Container* container = nullptr;
  IGameStateService* gameStateService = nullptr;
  MapStateService* mapStateService = nullptr;
  AlbumConfigService* albumConfigService = nullptr;
  RewardBundleService* rewardBundleService = nullptr;
};

// Wins the level of the bound session without playing it, and claims what that pays.
class CheatWinDedoduvaCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(container, gameStateService, mapStateService); }
  // Binds a new session for this level first. If `badges` is not given, all stars or medals are won.
  CheatWinDedoduvaCommand& Init(BaseLevel& level, std::optional<int> badges = {});

 private:
  void ExecuteInternal() override;
  void WinLevelAndClaimRewards(DedoduvaSession& session);

  Container* container = nullptr;
  IGameStateService* gameStateService = nullptr;
  MapStateService* mapStateService = nullptr;
  std::optional<int> badgesWon;
};

}  // namespace Vexo::Pimlo
