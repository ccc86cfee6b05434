#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/config/reward_config.h"
#include "platform/base/time.h"

namespace Vexo::Pimlo {

ENUMERATION(AdminCommandType, ByName, None, MetaProgress, Reward, ResetGameState, ClearCache);
ENUMERATION(AdminCommandContext, ByName | Tolerant, AppStart, Map);
ENUMERATION(AdminCommandResult, ByName | Tolerant, None, Success, Rejected, Failed);

// What an operator asks of one player's game. The commands stand in a list in the player's cloud record, and
// stay there with their results. docs/operating.md tells how to send one.
struct AdminCommand {
  AdminCommandType type = AdminCommandType::None;
  Platform::DateTime created, consumed;
  std::string error;
  AdminCommandResult result = AdminCommandResult::None;

  // `MetaProgress` goes to this level if its number is above 0, and else to a level of that location.
  int globalLevelNumber = 0;
  std::string mapId;
  int localLevelNumber = 0;
  // What `Reward` grants.
  std::vector<RewardConfig> rewardConfigs;
  // When `ResetGameState` runs. At the start it asks nobody.
  AdminCommandContext resetContext = AdminCommandContext::AppStart;

  bool IsConsumed() const { return result != AdminCommandResult::None || consumed.IsSet(); }
  AdminCommandContext GetContext() const;
  bool IsReloadRequested() const;
  std::string ToString() const;
  void Fields(Platform::FieldVisitor& f);
};
using AdminCommands = std::vector<AdminCommand>;

// Throws when any element is no command.
AdminCommands ReadAdminCommands(std::string_view text);

// Gives the open commands of `list` the results that they have in `known`, which is an earlier state of the
// same list. Answers whether there was any.
bool CopyResults(const AdminCommands& known, AdminCommands& list);

}  // namespace Vexo::Pimlo
