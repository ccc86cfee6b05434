/*
 * Takes the player to a map, either another one or the current one again, from the check for a new
 * configuration to the steps of the arrival. Content is prepared first, and the state switches
 * maps only when that has succeeded. ShowMap then loads whatever map the state names, so a player
 * who turns back gets the old map through the same path. InitializeMapCommand connects the loaded
 * scenes while the session of the last level is still bound, because the arrival flow unbinds it.
 * A new configuration or the arrival flow can end the command with a restart of the application.
 */
#include "map/flow/load_map_command.h"

#include "app/config/config_service.h"
#include "app/config/segmentation_service.h"
#include "app/life/game_context_service.h"
#include "app/life/reload_application_command.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "hud/bar/hud_scene_controller.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/download/download_screens.h"
#include "map/download/prepare_remote_content_command.h"
#include "map/flow/enter_map_flow_command.h"
#include "map/screen/map_scene_controller.h"
#include "map/screen/map_ui_scene_controller.h"
#include "map/strip/level_list_controller.h"
#include "platform/base/log.h"
#include "platform/content/content.h"
#include "state/admin/admin_commands_service.h"
#include "state/collectibles/collectible_service.h"
#include "state/commands/cheats.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

void LoadMapCommandAsync::Inject(Injector& i) {
  i(container, content, sceneControllerService, transitionScreenController, eventSystemService,
    gameContextService, soundService, configService, segmentationService, mapStateService, collectibleService,
    adminCommandsService);
}

LoadMapCommandAsync& LoadMapCommandAsync::Init(LoadMapOptions newOptions) {
  options = std::move(newOptions);
  // An empty id means the current map. PrepareContent then sees no swap and skips the journey
  // scenes.
  if (options.mapId.empty()) options.mapId = mapStateService->CurrentMapId();
  return *this;
}

Task<> LoadMapCommandAsync::ExecuteInternal() {
  bool needsRestart = co_await HasNewConfiguration();
  if (!needsRestart) {
    const bool isReady = co_await PrepareContent();
    // ShowMap runs even when the content is not ready. Without the switch, CurrentMapId still
    // names the old map, and that one is shown again.
    if (isReady) SwitchMaps();
    const bool isShown = co_await ShowMap();
    // The map did not load or was left meanwhile, so there is no arrival to run and no restart to
    // decide on.
    if (!isShown) co_return;
    needsRestart = co_await container->Create<EnterMapFlowCommandAsync>()
                       ->Init(options.skipSync, options.skipPopups)
                       .Execute();
  }
  if (needsRestart) container->Create<ReloadApplicationCommand>()->Execute();
}

// The old map may still be on the screen, and must not begin another journey meanwhile.
Task<bool> LoadMapCommandAsync::HasNewConfiguration() {
  const OnLeave blocked = eventSystemService->BlockInput();
  co_return co_await configService->HasNewUpdate();
}

Task<bool> LoadMapCommandAsync::PrepareContent() {
  // Must be worked out before SwitchMaps, after which both ids would be equal. It also tells the
  // preparation whether there is a fallback: on a swap the old map is one, while a reload of the
  // current map can only be retried.
  const bool isSwappingMaps = options.mapId != mapStateService->CurrentMapId();
  if (isSwappingMaps) co_await SetOff();
  const bool isReady = co_await container->Create<PrepareRemoteContentCommandAsync>()
                           ->Init(options.mapId, isSwappingMaps)
                           .Execute();
  if (isReady && isSwappingMaps && !options.skipPopups) co_await AwaitNarration();
  co_return isReady;
}

// The old map is deactivated behind the background, so that its counters are hidden and it does not get the
// back key. It is loaded again if the player turns back.
Task<> LoadMapCommandAsync::SetOff() {
  const OnLeave blocked = eventSystemService->BlockInput();
  // The context leaves the map before its scenes are taken away, and returns to it at the end of
  // ShowMap.
  gameContextService->SwitchContext(GameContext::Transition);
  if (auto* hud = sceneControllerService->GetActiveSceneController<HudSceneController>()) hud->Hide();
  auto* background = co_await sceneControllerService->LoadAsync<DownloadBackgroundSceneController>();
  // The animation is awaited, so that the old map disappears only when it is already covered. If
  // the background did not load, the journey goes on without it.
  if (background) co_await background->Show();
  co_await sceneControllerService->UnloadAsync<MapSceneController>(UnloadOption::Deactivate);
  auto* narrative = co_await sceneControllerService->LoadAsync<DownloadNarrativeSceneController>();
  // The page opens without its button. AwaitNarration adds that once the content is ready.
  if (narrative) narrative->Show(options.mapId);
}

Task<> LoadMapCommandAsync::AwaitNarration() {
  auto* narrative = sceneControllerService->GetLoadedController<DownloadNarrativeSceneController>();
  if (!narrative || !narrative->HasNarration()) co_return;
  // This screen is found only if something had to be downloaded. Its bar has done its work, and
  // the page now waits for the player.
  if (auto* downloading =
          sceneControllerService->GetActiveSceneController<DownloadingScreenSceneController>())
    downloading->HideProgressBar();
  // DownloadBundles hides the transition only when there are bundles to fetch. Without a download
  // it could still cover the continue button.
  co_await transitionScreenController->Hide();
  co_await narrative->AwaitContinueButton();
}

// These scenes are not kept, because their pictures are large and seldom needed.
Task<> LoadMapCommandAsync::UnloadDownloadScreens() {
  co_await sceneControllerService->UnloadAsync<DownloadingScreenSceneController>(UnloadOption::Unload);
  co_await sceneControllerService->UnloadAsync<DownloadNarrativeSceneController>(UnloadOption::Unload);
}

void LoadMapCommandAsync::SwitchMaps() {
  // Both branches make options.mapId the current map. The debug one goes through the cheats.
  if (options.debug)
    container->Create<ProgressCheats>()->DebugSwitchMaps(options.mapId);
  else
    mapStateService->SwitchMaps(options.mapId);
}

Task<bool> LoadMapCommandAsync::ShowMap() {
  // Reads the state and not options.mapId, because the two differ when the player has turned back.
  LogInfo("Load Map: " + mapStateService->CurrentMapId());
  // Input stays blocked until this method returns, through loading as well as the hiding of the
  // transition.
  const OnLeave blocked = eventSystemService->BlockInput();
  gameContextService->SwitchContext(GameContext::Transition);
  co_await transitionScreenController->Show(options.transition);
  // Comes after the transition is shown, so that the player does not see the download screens
  // vanish.
  co_await UnloadDownloadScreens();
  const bool isLoaded = co_await LoadScenes();
  if (!isLoaded) co_return false;
  container->Create<InitializeMapCommand>()->Execute();
  // The token belongs to the map's interface and tells whether this visit has ended during one of
  // the awaits below. If so, the context must not be set to Map for a map that is gone.
  const CancelToken visit = container->Get<MapUiSceneController>()->lifetime.Token();
  co_await LoadCollectibles();
  // Only loads the commands. The arrival flow executes them after its synchronisation.
  co_await adminCommandsService->LoadAdminCommands();
  segmentationService->FetchConfigs().Detach();  // It counts from the next start on, so nobody waits for it.
  if (visit.IsCancelled()) co_return false;
  co_await transitionScreenController->Hide();
  if (visit.IsCancelled()) co_return false;
  gameContextService->SwitchContext(GameContext::Map);
  co_return true;
}

Task<bool> LoadMapCommandAsync::LoadScenes() {
  const std::string mapId = mapStateService->CurrentMapId();
  const std::vector<std::string> music{mapId + "_music_library"};
  // The library must be loaded before the music is played, since it is chosen by the map's id: "a"
  // uses "a_music_library".
  co_await soundService->LoadDynamicLibraries(music);
  soundService->PlayMusic(MusicSoundKeys::MapMusic);

  const auto* previous = sceneControllerService->GetLoadedController<MapSceneController>();
  // The address is copied before the load, which may replace the scene it comes from. With no
  // earlier map it equals mapId, so nothing is unloaded below.
  const std::string previousMapId = previous ? previous->GetSceneAddress() : mapId;
  const auto* map = co_await sceneControllerService->LoadAsync<MapSceneController>(
      LoadOption::DeactivateOtherSceneControllers, mapId);
  // From "a" to "b" the bundle of "a" is released, but only after the load of "b" has ended.
  // Reloading "a" keeps its bundle.
  if (previousMapId != mapId) content->UnloadBundle(previousMapId);
  co_return map != nullptr;
}

Task<> LoadMapCommandAsync::LoadCollectibles() {
  // The global album comes first, then those of each unlocked map and not just the current one.
  co_await collectibleService->LoadAssetsForAlbumId("global");
  for (const MapConfig* map : mapStateService->GetUnlockedMaps())
    co_await collectibleService->LoadAssetsForMapId(map->id);
}

// The order matters: the interface gives the key sights their buttons and lowers the counter of stars, and
// the camera follows the interface's strip.
void InitializeMapCommand::ExecuteInternal() {
  map->Init();
  hud->Init();
  const auto session = GetCurrentDedoduvaSession(*container);
  // Null without a session, after a level that is not a challenge level, or when no key sight
  // belongs to the level. In these cases the map opens in its usual view.
  const KeySightController* played =
      session && session->level->AsChallengeLevel() ? keySights->GetController(*session->level) : nullptr;
  mapUi->Init(played ? MapUiState::ZoomIn : MapUiState::MapUI);
  // The lambda reads the strip's position each time it is called, so the camera gets the present
  // value and not the one at start.
  mapCamera->Init([ui = mapUi] { return ui->LevelList().NormalizedPosition(); },
                  *map->sceneRoot->cameraSettings);
  // Comes after the camera's Init, which supplies the settings. It matches the ZoomIn state given
  // to the interface, so both start at the key sight that was played.
  if (played) mapCamera->SetToZoomIn(played->CameraFocus());
}

}  // namespace Vexo::Pimlo
