/*
 * Brings a game to a wanted state by running its own services and commands instead of playing.
 * Level and key sight numbers count from zero within the current map, so that map must be chosen
 * first; a number out of range throws. Progress switches the map and then wins its levels in
 * order.
 */
#include "tests/support/shortcuts.h"

#include "map/key_sights/key_sight_controller.h"
#include "puzzle/flow/level_commands.h"
#include "state/commands/cheats.h"
#include "state/commands/unlock_key_sight_command.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/seams/navigator.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo::Shortcuts {

MapStateService& Maps(Game& game) { return *game.Get<MapStateService>(); }

KeySightController& KeySight(Game& game, std::size_t index) {
  return *game.Get<KeySightControllerProvider>()->KeySightControllers().at(index);
}

void Progress(Game& game, const std::string& mapId, int levels) {
  game.Create<ProgressCheats>()->DebugSwitchMaps(mapId);
  // With six levels, -1 becomes 5, so the last one stays unwon.
  if (levels < 0) levels += static_cast<int>(Maps(game).CurrentMapLevels().size());
  for (int i = 0; i < levels; i++) Win(game, i, 3 - i % 3);
  // Each win leaves its session bound; without this the next arrival would show the last one.
  game.Get<Container>()->Unbind<DedoduvaSession>();
}

void Win(Game& game, int localLevelNumber, int stars) {
  Win(game, *Maps(game).CurrentMapLevels().at(localLevelNumber), stars);
}

void Win(Game& game, BaseLevel& level, int starsOrMedals) {
  game.Create<CheatWinDedoduvaCommand>()->Init(level, starsOrMedals).Execute();
}

void UnlockKeySight(Game& game, std::size_t index) {
  const KeySightConfig& keySight = Maps(game).CurrentMapConfig().keySights.at(index);
  game.Create<UnlockKeySightCommand>()->Init(keySight).Execute();
}

void OpenMap(Game& game) {
  game.Get<INavigator>()->LoadMap(TransitionScreenType::LoadingScreen).Detach();
  // The old screen may still be uncovered here, and the second wait alone would then end at once.
  game.RunUntil([&] { return !game.IsUncovered(); });
  game.RunUntil([&] { return game.IsUncovered(); });
}

void OpenLevel(Game& game, int localLevelNumber, const std::optional<Dedoduva::LevelConfig>& definition) {
  MapLevel& level = *Maps(game).CurrentMapLevels().at(localLevelNumber);
  const auto session = game.Create<CreateAndBindDedoduvaSessionCommand>()->Init(level).Execute();
  // Must come before the load, which starts the level from the bound session.
  if (definition) session->levelConfig = std::make_shared<Dedoduva::LevelConfig>(*definition);
  game.Await(game.Create<LoadDedoduvaCommandAsync>()->Execute());
}

}  // namespace Vexo::Pimlo::Shortcuts
