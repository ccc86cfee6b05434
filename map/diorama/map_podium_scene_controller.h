#pragma once

#include "app/scene/scene_controller.h"

namespace Vexo::Pimlo {

// MapPodiumSceneController shows what all dioramas stand on: the table and the rim of the stage. The scene
// only displays; MapSceneController shows it together with the diorama.

class MapPodiumSceneRoot final : public SceneRoot {};

class MapPodiumSceneController final : public SceneController<MapPodiumSceneRoot> {};

}  // namespace Vexo::Pimlo
