#pragma once

#include "app/scene/scene_controller_service.h"

namespace Vexo::Pimlo {

// Loads a popup and tells it to show, without waiting for the player.
template <class Popup>
Task<> OpenPopup(SceneControllerService& sceneControllerService) {
  Popup* popup = co_await sceneControllerService.OpenAsync<Popup>();
  popup->Show();
}

}  // namespace Vexo::Pimlo
