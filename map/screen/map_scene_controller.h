#pragma once

#include "map/diorama/map_scene_root.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

class KeySightControllerProvider;
class LocalizationService;
class MapPodiumSceneController;
class MapUiSceneController;

// MapSceneController is the map of one location. Its own scene is the diorama, and it loads the podium, the
// camera, the interface and the HUD with it. LoadMapCommandAsync is the only way to open it.
class MapSceneController final : public ContextSceneController<MapSceneRoot>, public IHudScreen {
 public:
  void Inject(Injector& i) override { i(podium, keySightControllerProvider, mapUi, localizationService); }
  std::vector<SceneControllerType> GetSubSceneControllerTypes() const override;

  // Shows the diorama, with its key sights as the player has left them.
  void Init();
  Pimlo::HudGroupType HudGroupType() const override;

 private:
  MapPodiumSceneController* podium = nullptr;
  KeySightControllerProvider* keySightControllerProvider = nullptr;
  MapUiSceneController* mapUi = nullptr;
  LocalizationService* localizationService = nullptr;
};

}  // namespace Vexo::Pimlo
