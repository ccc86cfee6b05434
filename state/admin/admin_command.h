#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/config/reward_config.h"
#include "platform/base/time.h"

namespace Vexo::Pimlo {

// An AdminCommand is what an operator asks of one player's game. docs/operating.md tells how to send one.

ENUMERATION(AdminCommandType, ByName, None, MetaProgress, Reward, ResetGameState, ClearCache);
ENUMERATION(AdminCommandContext, ByName | Tolerant, AppStart, Map);
ENUMERATION(AdminCommandResult, ByName | Tolerant, None, Success, Rejected, Failed);

// The commands stand in a list in the player's cloud record, and stay there with their results.
struct AdminCommand {
  AdminCommandType type = AdminCommandType::None;
  DateTime created, consumed;
  std::string error;
  AdminCommandResult result = AdminCommandResult::None;

  // These are the target of `MetaProgress`. A global number above 0 counts; otherwise the location and the
  // level within it do.
  int globalLevelNumber = 0;
  std::string mapId;
  int localLevelNumber = 0;
  // A command of the type `Reward` grants these.
  std::vector<RewardConfig> rewardConfigs;
  // This says when `ResetGameState` runs. At the start of the application the player is not asked.
  AdminCommandContext resetContext = AdminCommandContext::AppStart;

  bool IsConsumed() const { return result != AdminCommandResult::None || consumed.IsSet(); }
  AdminCommandContext GetContext() const;
  // Tells whether the application must restart after this command has run.
  bool IsReloadRequested() const;
  std::string ToString() const;
  void Fields(FieldVisitor& f);
};
using AdminCommands = std::vector<AdminCommand>;

// Throws when the text is not a list, or when any element is not a command.
AdminCommands ReadAdminCommands(std::string_view text);

// Gives the open commands of `list` the results that they have in `known`, which is an earlier state of the
// same list. Returns whether it copied any.
bool CopyResults(const AdminCommands& known, AdminCommands& list);

}  // namespace Vexo::Pimlo
