#include "state/saving/migration_command.h"

#include "app/config/album_config_service.h"
#include "app/core/list_helpers.h"
#include "platform/base/random.h"
#include "state/document/game_state.h"
#include "state/saving/game_state_service.h"

namespace Vexo::Pimlo {

// Older versions only counted the stars. The kind of a second star is not known, so it is drawn at random.
// The game's generator is not used for that, because an extra draw would change every later reward.
static void MigrateStars(MapLevelState& level) {
  std::vector<StarType>& stars = level.unlockedStars;
  if (level.stars >= 1) TryAddSingle(stars, StarType::PuzzleSolved);
  if (level.stars >= 2)
    TryAddSingle(stars, CosmeticRandom().Next(2) == 1 ? StarType::Blasters : StarType::Turns);
  if (level.stars >= 3) {
    TryAddSingle(stars, StarType::Turns);
    TryAddSingle(stars, StarType::Blasters);
  }
}

// In older versions, all three stars were enough for the crown.
static void MigrateCrown(MapLevelState& level) {
  if (level.unlockedStars.size() == 3) level.isCrownUnlocked = true;
}

struct Migration {
  bool GameState::*isDone;
  void (*migrate)(MapLevelState& normalLevel);
};

static constexpr Migration migrations[] = {
    {&GameState::isMigratedToStackedStarSystem, MigrateStars},
    {&GameState::isMigratedToNewCrownSystem, MigrateCrown},
};

void MigrationCommand::ExecuteInternal() {
  for (const Migration& migration : migrations) {
    if (gameState->*migration.isDone) continue;
    gameStateService->ExecuteTransaction([&] {
      for (MapState& map : gameState->maps) {
        if (!albumConfigService->HasMapConfig(map.mapId)) continue;
        for (MapLevelState& level : map.generic) migration.migrate(level);
      }
      gameState->*migration.isDone = true;
    });
  }
}

}  // namespace Vexo::Pimlo
