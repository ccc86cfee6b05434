#include "state/admin/run_admin_command.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/config/album_config_service.h"
#include "app/config/config_service.h"
#include "app/core/game_settings.h"
#include "app/core/time_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/loca_keys.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/content/bundles.h"
#include "state/commands/cheats.h"
#include "state/maps/map_state_service.h"
#include "state/rewards/reward_bundle_service.h"
#include "state/saving/game_state_service.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

void RunAdminCommandAsync::Inject(Injector& i) {
  i(container, albumConfigService, configService, mapStateService, sceneControllerService, timeService);
}

RunAdminCommandAsync& RunAdminCommandAsync::Init(AdminCommand& adminCommand) {
  command = &adminCommand;
  return *this;
}

Task<std::vector<Reward>> RunAdminCommandAsync::ExecuteInternal() {
  if (const std::optional<std::string> error = FindError()) {
    command->error = *error;
    LogInfo("Validation failed: " + *error);
    Consume(AdminCommandResult::Failed);
    co_return claimed;
  }
  try {
    const AdminCommandResult result = co_await CarryOut();
    Consume(result);
  } catch (const Cancelled&) {
    throw;  // Its popup was taken away before the player answered, so the command stays open.
  } catch (const std::exception& error) {
    command->error = error.what();
    Consume(AdminCommandResult::Failed);
    LogInfo("Consumption failed: " + command->error);
    throw;
  }
  LogInfo(fmt::format("Successfully consumed '{}Command', result = '{}' (Consumed: {})",
                      NameOf(command->type), NameOf(command->result), command->consumed.Date().Text()));
  co_return claimed;
}

void RunAdminCommandAsync::Consume(AdminCommandResult result) {
  command->result = result;
  command->consumed = timeService->UtcNow();
}

std::optional<std::string> RunAdminCommandAsync::FindError() const {
  if (command->type == AdminCommandType::MetaProgress && !FindTarget())
    return command->globalLevelNumber > 0 ? "Invalid global level number" : "Invalid map ID";
  if (command->type == AdminCommandType::Reward) {
    // A null in the list was read as a blank reward.
    if (command->rewardConfigs.empty() || std::ranges::count(command->rewardConfigs, RewardConfig()) > 0)
      return "Rewards are null or empty";
    for (const RewardConfig& reward : command->rewardConfigs) {
      if (const std::optional<std::string> error = FindError(reward)) return error;
      if (reward.amount <= 0) return fmt::format("Invalid amount: {}", reward.amount);
    }
  }
  if (!command->created.IsSet()) return "No creation time";
  if (command->created > timeService->UtcNow()) return "Invalid creation time";
  return std::nullopt;
}

template <class Kind>
static std::optional<std::string> CheckSubType(std::string_view kindName, const std::string& subType) {
  for (const EnumMember& member : TableOf<Kind>().Members())
    if (member.name != "None" && EqualIgnoringCase(member.name, subType)) return std::nullopt;
  return fmt::format("Invalid {} subtype: {}", kindName, subType);
}

std::optional<std::string> RunAdminCommandAsync::FindError(const RewardConfig& reward) const {
  switch (reward.type) {
    case RewardType::Currency:
      return CheckSubType<CurrencyType>("currency", reward.subType);
    case RewardType::Booster:
      return CheckSubType<Dedoduva::BoosterType>("booster", reward.subType);
    case RewardType::PowerUp:
      return CheckSubType<Dedoduva::PowerUpType>("powerup", reward.subType);
    case RewardType::Collectible:
      if (std::ranges::count(configService->GetConfig().collectibles, reward.subType, &CollectibleConfig::id))
        return std::nullopt;
      return "Invalid collectible Id: " + reward.subType;
    default:
      return "";
  }
}

// Level numbers begin anew after the introduction, so a number means the first location from the current one
// on that reaches it.
std::optional<RunAdminCommandAsync::Target> RunAdminCommandAsync::FindTarget() const {
  const int number = command->globalLevelNumber;
  if (number > 0 && number <= mapStateService->CurrentGlobalLevelNumber())
    return Target{mapStateService->CurrentMapId()};
  if (number <= 0 && mapStateService->IsMapUnlocked(command->mapId))
    return Target{command->mapId, command->localLevelNumber};

  for (const MapConfig* map = &mapStateService->CurrentMapConfig(); map;
       map = albumConfigService->GetNextMapConfig(*map)) {
    if (number <= 0 && map->id == command->mapId) return Target{map->id, command->localLevelNumber};
    if (number > 0 && number < map->firstGlobalLevelNumber + map->CountGenericLevels())
      return Target{map->id, number - map->firstGlobalLevelNumber};
  }
  return std::nullopt;
}

Task<AdminCommandResult> RunAdminCommandAsync::CarryOut() {
  switch (command->type) {
    case AdminCommandType::MetaProgress:
      co_return co_await SetProgress();
    case AdminCommandType::Reward:
      co_return co_await GrantRewards();
    case AdminCommandType::ResetGameState:
      co_return co_await ResetGameState();
    case AdminCommandType::ClearCache:
      co_return ClearCache();
    case AdminCommandType::None:
      break;
  }
  throw OutOfRange("type");
}

Task<AdminCommandResult> RunAdminCommandAsync::SetProgress() {
  const bool isWanted = co_await AskPlayer(LocaKeys::PopupMessage_Title_Admin_MetaProgress,
                                           LocaKeys::PopupMessage_Body_Admin_MetaProgress);
  if (!isWanted) co_return AdminCommandResult::Rejected;
  const Target target = FindTarget().value();
  const auto cheats = container->Create<ProgressCheats>();
  cheats->DebugSwitchMaps(target.mapId);
  cheats->DebugSetCurrentLevel(target.localLevelNumber);
  co_return AdminCommandResult::Success;
}

Task<AdminCommandResult> RunAdminCommandAsync::GrantRewards() {
  auto* popup = co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
  co_await popup->ShowAndAwait(LocaKeys::PopupMessage_Title_Admin_Reward,
                               LocaKeys::PopupMessage_Body_Admin_Reward);
  claimed = container->Get<RewardBundleService>()->CreateAndClaimRewards(command->rewardConfigs);
  co_return AdminCommandResult::Success;
}

Task<AdminCommandResult> RunAdminCommandAsync::ResetGameState() {
  if (command->resetContext == AdminCommandContext::Map) {
    const bool isWanted = co_await AskPlayer(LocaKeys::PopupMessage_Title_Admin_ResetGameState,
                                             LocaKeys::PopupMessage_Body_Admin_ResetGameState);
    if (!isWanted) co_return AdminCommandResult::Rejected;
  }
  const bool isGoneFromCloud = co_await container->Get<IGameStateService>()->Reset();
  container->Get<GameSettings>()->Reset();
  // The device's game is gone all the same, so the restart must follow.
  if (!isGoneFromCloud) command->error = "The cloud's game was not deleted, and may come back";
  co_return AdminCommandResult::Success;
}

AdminCommandResult RunAdminCommandAsync::ClearCache() {
  if (container->Get<BundleCache>()->Clear()) return AdminCommandResult::Success;
  command->error = "The cache could not be cleared";
  return AdminCommandResult::Failed;
}

Task<bool> RunAdminCommandAsync::AskPlayer(std::string_view titleKey, std::string_view bodyKey) {
  auto* popup = co_await sceneControllerService->OpenAsync<PopupMessageSceneController>();
  const PopupResult answer =
      co_await popup->ShowAndAwait(titleKey, bodyKey, LocaKeys::General_Button_Yes, true);
  co_return answer == PopupResult::Confirmed;
}

}  // namespace Vexo::Pimlo
