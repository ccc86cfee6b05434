#include "map/map_setup.h"

#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_input_receiver.h"
#include "map/diorama/map_scene_root.h"
#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindMapServices(Platform::Container&) {}

void RegisterMapComponents() {
  Platform::RegisterComponent<MapSceneRoot>();
  Platform::RegisterComponent<CameraSettings>();
  Platform::RegisterComponent<KeySightCameraFocus>();
  Platform::RegisterComponent<KeySightGameView>();
  Platform::RegisterComponent<MapCameraRoot>();
  Platform::RegisterComponent<MapCameraScaler>();
  Platform::RegisterComponent<ScrollWithDioramaRotation>();
  Platform::RegisterComponent<MapInputReceiver>();
  Platform::RegisterComponent<EventMapInteraction>();
}

}  // namespace Vexo::Pimlo
