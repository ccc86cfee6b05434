#pragma once

#include <vector>

#include "app/scene/scene_controller.h"
#include "map/diorama/camera_settings.h"
#include "map/diorama/key_sight_game_view.h"

namespace Vexo::Pimlo {

// MapSceneRoot is the root of a location's diorama. The address of that scene is the location's id.
class MapSceneRoot final : public SceneRoot {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(cameraSettings, keySights)); }

  Handle<CameraSettings> cameraSettings;
  std::vector<Handle<KeySightGameView>> keySights;  // in any order: they are found by their ids
};

}  // namespace Vexo::Pimlo
