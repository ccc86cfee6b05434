/*
 * Loads level definitions by id on demand and shares each one through a map.
 */
#include "state/levels/dedoduva_level_config_service.h"

#include "engine/frame/level/level_config.h"
#include "platform/base/log.h"
#include "platform/content/content.h"
#include "state/levels/level.h"

namespace Vexo::Pimlo {

auto DedoduvaLevelConfigService::GetLevelConfig(const BaseLevel& baseLevel) -> Task<Definition> {
  return Load(baseLevel.LevelId());
}

// The id is taken by value because the coroutine still needs it after the wait, when the caller's
// temporary string is gone.
auto DedoduvaLevelConfigService::Load(std::string levelId) -> Task<Definition> {
  LogInfo("Load level config '" + levelId + "'");
  if (const auto known = levelConfigs.find(levelId); known != levelConfigs.end()) co_return known->second;
  const Asset<Dedoduva::LevelConfig> loaded = co_await content->Load<Dedoduva::LevelConfig>(levelId);
  // Throwing before the map is written keeps a failed load out of it.
  if (!loaded) throw NotFound("There is no level " + levelId);
  co_return levelConfigs[levelId] = loaded.Pointer();
}

}  // namespace Vexo::Pimlo
