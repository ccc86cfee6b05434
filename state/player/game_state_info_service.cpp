#include "state/player/game_state_info_service.h"

#include <limits>

#include "app/config/game_version_config.h"
#include "app/core/time_service.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

void GameStateInfoService::Init(GameStateInfo& gameStateInfo) {
  info = &gameStateInfo;
  if (info->playerSeed < 0)
    gameStateService->ExecuteTransaction(
        [&] { info->playerSeed = CosmeticRandom().Next(std::numeric_limits<int>::max()); });
  if (!info->firstLogin.IsSet())
    gameStateService->ExecuteTransaction([&] { info->firstLogin = timeService->UtcNow(); });
}

Version GameStateInfoService::UpdatePopupShownVersion() const {
  return Version::Parse(info->updatePopupShownVersion.value_or("")).value_or(Version(0, 0, 0, 0));
}

void GameStateInfoService::SetUpdatePopupShownVersion(const Version& version) {
  info->updatePopupShownVersion = ToJsonSafeVersion(version).Text();
}

std::vector<std::string> GameStateInfoService::GetPlayedTutorials() const {
  if (info->playedTutorials.empty()) return {};
  const std::vector<std::string_view> names = Split(info->playedTutorials, ',');
  return {names.begin(), names.end()};
}

void GameStateInfoService::AddToPlayedTutorials(std::string_view name) {
  gameStateService->ExecuteTransaction([&] {
    if (!info->playedTutorials.empty()) info->playedTutorials += ',';
    info->playedTutorials += name;
  });
}

void GameStateInfoService::ClearTutorials() {
  gameStateService->ExecuteTransaction([&] { info->playedTutorials.clear(); });
}

}  // namespace Vexo::Pimlo
