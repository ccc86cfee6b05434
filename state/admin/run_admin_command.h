#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/core/command.h"
#include "state/admin/admin_command.h"
#include "state/player/reward.h"

namespace Vexo::Pimlo {

class AlbumConfigService;
class IConfigService;
class MapStateService;
class SceneControllerService;
class TimeService;

// Checks one admin command, asks the player where that is needed, carries it out and notes its result in it.
// Run it inside a transaction. Its result is the rewards that it has claimed, which the caller must still
// show. An invalid command changes nothing. A command that throws is noted as failed, and the error reaches
// the caller.
class RunAdminCommandAsync final : public ResultCommandAsync<std::vector<Reward>> {
 public:
  void Inject(Injector& i) override;
  RunAdminCommandAsync& Init(AdminCommand& adminCommand);

 private:
  struct Target {
    std::string mapId;
    int localLevelNumber = 0;
  };

  Task<std::vector<Reward>> ExecuteInternal() override;
  void Consume(AdminCommandResult result);

  // These return the reason why something is invalid, which may be an empty text, or nothing when it is
  // valid.
  std::optional<std::string> FindError() const;
  std::optional<std::string> FindError(const RewardConfig& reward) const;
  // Returns nothing when the target is not on the tour.
  std::optional<Target> FindTarget() const;

  Task<AdminCommandResult> CarryOut();
  Task<AdminCommandResult> SetProgress();
  Task<AdminCommandResult> GrantRewards();
  Task<AdminCommandResult> ResetGameState();
  AdminCommandResult ClearCache();
  Task<bool> AskPlayer(std::string_view titleKey, std::string_view bodyKey);

  Container* container = nullptr;
  AlbumConfigService* albumConfigService = nullptr;
  IConfigService* configService = nullptr;
  MapStateService* mapStateService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TimeService* timeService = nullptr;

  AdminCommand* command = nullptr;
  std::vector<Reward> claimed;
};

}  // namespace Vexo::Pimlo
