#include "state/admin/admin_command.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/error.h"
#include "platform/base/text.h"
#include "platform/record/record.h"

namespace Vexo::Pimlo {

// The switches over the type have no default, so that the compiler names what a new type leaves undecided.

AdminCommandContext AdminCommand::GetContext() const {
  switch (type) {
    case AdminCommandType::ResetGameState:
      return resetContext;
    case AdminCommandType::ClearCache:
      return AdminCommandContext::AppStart;
    case AdminCommandType::None:
    case AdminCommandType::MetaProgress:
    case AdminCommandType::Reward:
      break;
  }
  return AdminCommandContext::Map;
}

bool AdminCommand::IsReloadRequested() const {
  switch (type) {
    case AdminCommandType::None:
    case AdminCommandType::Reward:
      return false;
    case AdminCommandType::ResetGameState:
      if (resetContext == AdminCommandContext::AppStart) return true;
      break;
    case AdminCommandType::MetaProgress:
    case AdminCommandType::ClearCache:
      break;
  }
  return result == AdminCommandResult::Success;
}

std::string AdminCommand::ToString() const {
  return fmt::format("{}AdminCommand (Created:'{}', Consumed:'{}', Result:'{}', Error:'{}')", NameOf(type),
                     created.Text(), consumed.Text(), NameOf(result), error);
}

void AdminCommand::Fields(FieldVisitor& f) {
  f("Type", type);
  f("Created", created);
  f("Consumed", consumed);
  f("Error", error, Declared(std::string()));
  f("Result", result);
  f("GlobalLevelNumber", globalLevelNumber);
  f("MapId", mapId, Declared(std::string()));
  f("LocalLevelNumber", localLevelNumber);
  if (type == AdminCommandType::Reward) f("RewardConfigs", rewardConfigs);
  f("Context", resetContext);
  // This key tells the operator about the restart. The game writes it and never reads it.
  bool isReloadRequested = !f.Fills() && IsReloadRequested();
  if (isReloadRequested) f("IsReloadRequested", isReloadRequested);
}

// The type must be given by its exact name or by its number. Other enumerations are read in any case, but a
// mistyped command might delete a game.
static bool HasKnownType(const Json& command) {
  const Json* type = command.Find("Type");
  if (!type) return false;
  const std::string text = type->AsText() ? *type->AsText() : type->Text();
  return std::ranges::any_of(TableOf<AdminCommandType>().Members(), [&](const EnumMember& member) {
    return member.value != 0 && (member.name == text || member.value == ParseWhole(text));
  });
}

// Records leave out the nulls of a list. Here a null makes the whole command invalid, so it is read as a
// blank reward.
static void KeepNullRewards(Json& command) {
  if (!command.Find("RewardConfigs")) return;
  if (Json::List* rewards = command["RewardConfigs"].AsList())
    std::ranges::replace_if(*rewards, &Json::IsNull, Json(Json::Object()));
}

AdminCommands ReadAdminCommands(std::string_view text) {
  constexpr std::string_view source = "Commands";
  Json list = Json::Parse(text, source);
  if (!list.AsList()) throw Error(fmt::format("{}: expected a list, found {}", source, list.KindName()));
  for (Json& command : *list.AsList()) {
    if (!HasKnownType(command))
      throw Error(fmt::format("{}: no known \"Type\" in {}", source, command.Text()));
    KeepNullRewards(command);
  }
  AdminCommands commands;
  FillFromTree(commands, list, source);
  return commands;
}

// Commands have no ids. Operators only append, so a command is known by its place, kind and time of creation.
bool CopyResults(const AdminCommands& known, AdminCommands& list) {
  bool hasCopied = false;
  for (std::size_t i = 0; i < std::min(known.size(), list.size()); i++) {
    const bool isSame = known[i].type == list[i].type && known[i].created == list[i].created;
    if (!isSame || list[i].IsConsumed() || !known[i].IsConsumed()) continue;
    list[i] = known[i];
    hasCopied = true;
  }
  return hasCopied;
}

}  // namespace Vexo::Pimlo
