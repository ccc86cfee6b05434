#pragma once

#include <string>

#include "app/core/command.h"
#include "ui/transitions/transition_screen_controller.h"

namespace Vexo::Pimlo {

// LoadMapCommandAsync is the only way onto the map: at the start, after a level, and from one location to
// another.

class CollectibleService;
class GameContextService;
class HudSceneController;
class IAdminCommandsService;
class IConfigService;
class IEventSystemService;
class ISegmentationService;
class ISoundService;
class KeySightControllerProvider;
class MapCameraSceneController;
class MapSceneController;
class MapStateService;
class MapUiSceneController;
class SceneControllerService;

struct LoadMapOptions {
  std::string mapId;  // An empty id means the current location.
  TransitionScreenType transition = TransitionScreenType::IrisFade;
  bool debug = false;       // A locked location is reached by completing all before it.
  bool skipSync = false;    // The saved game is not compared with the cloud's.
  bool skipPopups = false;  // No narration, update note or offer waits for the player.
};

// The command ends when the player has arrived. It restarts the application instead when there is a new
// configuration, or when another saved game was adopted.
class LoadMapCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override;
  LoadMapCommandAsync& Init(LoadMapOptions newOptions);

 private:
  Task<> ExecuteInternal() override;
  Task<bool> HasNewConfiguration();
  // Returns false when the location's content cannot be downloaded and the player turns back.
  Task<bool> PrepareContent();
  Task<> SetOff();
  Task<> AwaitNarration();
  Task<> UnloadDownloadScreens();
  void SwitchMaps();
  // Returns false when another screen was opened in the map's place meanwhile.
  Task<bool> ShowMap();
  Task<bool> LoadScenes();
  Task<> LoadCollectibles();

  Container* container = nullptr;
  Content* content = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  TransitionScreenController* transitionScreenController = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  GameContextService* gameContextService = nullptr;
  ISoundService* soundService = nullptr;
  IConfigService* configService = nullptr;
  ISegmentationService* segmentationService = nullptr;
  MapStateService* mapStateService = nullptr;
  CollectibleService* collectibleService = nullptr;
  IAdminCommandsService* adminCommandsService = nullptr;
  LoadMapOptions options;
};

// Sets up the loaded scenes of the map. A player who comes from a challenge finds the camera at its key
// sight.
class InitializeMapCommand final : public Command {
 public:
  void Inject(Injector& i) override { i(container, map, mapUi, mapCamera, hud, keySights); }

 private:
  void ExecuteInternal() override;

  Container* container = nullptr;
  MapSceneController* map = nullptr;
  MapUiSceneController* mapUi = nullptr;
  MapCameraSceneController* mapCamera = nullptr;
  HudSceneController* hud = nullptr;
  KeySightControllerProvider* keySights = nullptr;
};

}  // namespace Vexo::Pimlo
