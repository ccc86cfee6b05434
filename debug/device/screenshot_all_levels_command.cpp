#include "debug/device/screenshot_all_levels_command.h"

#include <fmt/format.h>

#include "app/config/config_service.h"
#include "app/life/reload_application_command.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "debug/device/test_lab_screen_shotter.h"
#include "map/flow/load_map_command.h"
#include "platform/async/run.h"
#include "puzzle/flow/level_commands.h"
#include "puzzle/screen/mission_toast.h"
#include "state/commands/cheats.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/saving/game_state_service.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

ScreenshotAllLevelsCommand& ScreenshotAllLevelsCommand::Init(std::string id, bool isForFarm) {
  mapId = std::move(id);
  isTestLabTest = isForFarm;
  return *this;
}

ScreenshotAllLevelsCommand& ScreenshotAllLevelsCommand::Init(bool screenshotCurrentLocation) {
  return Init(screenshotCurrentLocation ? mapStateService->CurrentMapId() : "", false);
}

Task<> ScreenshotAllLevelsCommand::ExecuteInternal() {
  {
    const OnLeave blocked = eventSystemService->BlockInput();
    for (const std::string& id : MapIds()) {
      const MapConfig* map = configService->TryGetMapConfig(id);
      if (map && !map->levels.empty()) co_await CaptureLocation(map->id);
    }
    co_await NextFrame();
  }
  container->Create<ReloadApplicationCommand>()->Execute();
}

std::vector<std::string> ScreenshotAllLevelsCommand::MapIds() const {
  if (!mapId.empty()) return {mapId};
  std::vector<std::string> ids;
  for (const AlbumConfig& album : configService->GetConfig().albums)
    for (const MapReleaseConfig& map : album.maps) ids.push_back(map.id);
  return ids;
}

Task<> ScreenshotAllLevelsCommand::CaptureLocation(std::string id) {
  const auto cheats = container->Create<ProgressCheats>();
  cheats->DebugSwitchMaps(id);
  cheats->DebugCompleteLocation();
  const LoadMapOptions options{.transition = TransitionScreenType::LoadingScreen, .skipPopups = true};
  co_await container->Create<LoadMapCommandAsync>()->Init(options).Execute();

  for (BaseLevel* level : mapStateService->CurrentMapStateController().AllLevels())
    co_await LoadAndCaptureLevel(level, "");
  for (ChallengeLevel* challenge : mapStateService->CurrentChallengeLevels())
    for (int medals = 0; medals < challenge->MaxMedals(); medals++) {
      gameStateService->ExecuteTransaction([&] { challenge->SetMedals(medals, true); });
      co_await LoadAndCaptureLevel(challenge, fmt::format("_{}", challenge->GetMedalLevelIndex()));
    }
}

Task<> ScreenshotAllLevelsCommand::LoadAndCaptureLevel(BaseLevel* level, std::string suffix) {
  TestLevelInfo info{mapStateService->CurrentMapId(), level, UnusedFileName(*level, suffix)};
  const auto screenShotter = container->Create<TestLabScreenShotter>();
  try {
    container->Create<CreateAndBindDedoduvaSessionCommand>()->Init(*level).Execute();
    co_await container->Create<LoadDedoduvaCommandAsync>()->Execute();
    co_await UncoverBoard();
    co_await screenShotter->TakeScreenshot(info.fileName, isTestLabTest);
    co_await NextFrame();
  } catch (const std::exception&) {
    info.exception = std::current_exception();
  }
  allLevels.push_back(std::move(info));
  container->Unbind<DedoduvaSession>();
}

// The picture is to show the open stage, and neither the announcement of the goals nor a tutorial.
Task<> ScreenshotAllLevelsCommand::UncoverBoard() {
  constexpr float curtainSeconds = 1.5f;
  co_await sceneControllerService->UnloadAsync<PopupToastMissionGoalsSceneController>(
      UnloadOption::Deactivate);
  co_await Seconds(curtainSeconds);
  tutorialService->AbortCurrentTutorial();
}

// Challenges have numbers of their own, and all numbers begin anew after the introduction. So the plain name
// may be taken.
std::string ScreenshotAllLevelsCommand::UnusedFileName(const BaseLevel& level,
                                                       const std::string& suffix) const {
  const std::string name = fmt::format("level_{:04}{}.png", level.globalLevelNumber, suffix);
  if (std::ranges::find(allLevels, name, &TestLevelInfo::fileName) == allLevels.end()) return name;
  return fmt::format("{}_{}{}", mapStateService->CurrentMapId(), level.AsChallengeLevel() ? "challenge_" : "",
                     name);
}

}  // namespace Vexo::Pimlo
