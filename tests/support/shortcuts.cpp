#include "tests/support/shortcuts.h"

#include "puzzle/flow/level_commands.h"
#include "state/commands/cheats.h"
#include "state/commands/unlock_key_sight_command.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/seams/navigator.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo::Shortcuts {

using Platform::Container;

static MapStateService& Maps(Game& game) { return *game.Get<MapStateService>(); }

void Progress(Game& game, const std::string& mapId, int levels) {
  game.Get<Container>()->Create<ProgressCheats>()->DebugSwitchMaps(mapId);
  if (levels < 0) levels += static_cast<int>(Maps(game).CurrentMapLevels().size());
  for (int i = 0; i < levels; i++) Win(game, i, 3 - i % 3);
  game.Get<Container>()->Unbind<DedoduvaSession>();
}

void Win(Game& game, int localLevelNumber, int stars) {
  MapLevel& level = *Maps(game).CurrentMapLevels().at(localLevelNumber);
  game.Get<Container>()->Create<CheatWinDedoduvaCommand>()->Init(level, stars).Execute();
}

void UnlockKeySight(Game& game, std::size_t index) {
  const KeySightConfig& keySight = Maps(game).CurrentMapConfig().keySights.at(index);
  game.Get<Container>()->Create<UnlockKeySightCommand>()->Init(keySight).Execute();
}

void OpenMap(Game& game) {
  game.Get<INavigator>()->LoadMap(TransitionScreenType::LoadingScreen).Detach();
  game.RunUntil([&] { return !game.IsUncovered(); });
  game.RunUntil([&] { return game.IsUncovered(); });
}

void OpenLevel(Game& game, int localLevelNumber, const std::optional<Dedoduva::LevelConfig>& definition) {
  MapLevel& level = *Maps(game).CurrentMapLevels().at(localLevelNumber);
  const auto session =
      game.Get<Container>()->Create<CreateAndBindDedoduvaSessionCommand>()->Init(level).Execute();
  if (definition) session->levelConfig = std::make_shared<Dedoduva::LevelConfig>(*definition);
  game.Await(game.Get<Container>()->Create<LoadDedoduvaCommandAsync>()->Execute());
}

}  // namespace Vexo::Pimlo::Shortcuts
