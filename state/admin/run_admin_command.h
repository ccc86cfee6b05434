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
// It belongs into the caller's transaction, and answers the rewards that it has claimed, which are still to
// be shown. An invalid command changes nothing. One that throws is noted as failed, and the error goes on.
class RunAdminCommandAsync final : public ResultCommandAsync<std::vector<Reward>> {
 public:
  void Inject(Platform::Injector& i) override;
  RunAdminCommandAsync& Init(AdminCommand& adminCommand);

 private:
  struct Target {
    std::string mapId;
    int localLevelNumber = 0;
  };

  Platform::Task<std::vector<Reward>> ExecuteInternal() override;
  void Consume(AdminCommandResult result);

  // None for a valid command. The text may be empty.
  std::optional<std::string> FindError() const;
  std::optional<std::string> FindError(const RewardConfig& reward) const;
  // None when the player cannot get there.
  std::optional<Target> FindTarget() const;

  Platform::Task<AdminCommandResult> CarryOut();
  Platform::Task<AdminCommandResult> SetProgress();
  Platform::Task<AdminCommandResult> GrantRewards();
  Platform::Task<AdminCommandResult> ResetGameState();
  AdminCommandResult ClearCache();
  Platform::Task<bool> AskPlayer(std::string_view titleKey, std::string_view bodyKey);

  Platform::Container* container = nullptr;
  AlbumConfigService* albumConfigService = nullptr;
  IConfigService* configService = nullptr;
  MapStateService* mapStateService = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TimeService* timeService = nullptr;

  AdminCommand* command = nullptr;
  std::vector<Reward> claimed;
};

}  // namespace Vexo::Pimlo
