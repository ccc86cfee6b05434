/*
 * Lists the scenes that belong to the map, brings up the podium and the diorama in Init, and tells
 * which group of the HUD fits the state of the map's interface.
 */
#include "map/screen/map_scene_controller.h"

#include "app/text/localized.h"
#include "hud/bar/hud_scene_controller.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_podium_scene_controller.h"
#include "map/screen/map_ui_scene_controller.h"

namespace Vexo::Pimlo {

std::vector<SceneControllerType> MapSceneController::GetSubSceneControllerTypes() const {
  return {SceneControllerType::Of<MapPodiumSceneController>(),
          SceneControllerType::Of<MapCameraSceneController>(),
          SceneControllerType::Of<MapUiSceneController>(), SceneControllerType::Of<HudSceneController>()};
}

void MapSceneController::Init() {
  podium->SetSceneRootActive(true);
  // The texts are localized before the root is activated on the next line.
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
  SetSceneRootActive(true);
  keySightControllerProvider->Init(lifetime, sceneRoot->keySights);
  Run::Current().Get<Scenes>().SetActive(*GetSceneInstance());
}

// The HUD hides while the map is zoomed in or a key sight is being unlocked. Without an interface
// it counts as not zoomed in, and the map group is returned.
HudGroupType MapSceneController::HudGroupType() const {
  const bool isZoomedIn =
      mapUi && (mapUi->CurrentState() == MapUiState::ZoomIn || mapUi->IsUnlockingKeySight());
  return isZoomedIn ? HudGroupType::Hidden : HudGroupType::Map;
}

}  // namespace Vexo::Pimlo
