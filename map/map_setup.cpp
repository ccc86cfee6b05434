#include "map/map_setup.h"

#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_input_receiver.h"
#include "map/diorama/map_scene_root.h"
#include "map/key_sights/floating_key_sight_controller.h"
#include "map/key_sights/key_sight_controller.h"
#include "map/key_sights/popup_key_sight_scene_controller.h"
#include "map/key_sights/zoom_in_ui_controller.h"
#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindMapServices(Platform::Container& container) { container.Bind<KeySightControllerProvider>(); }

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

  Platform::RegisterComponent<FloatingUiRootView>();
  Platform::RegisterComponent<MessageView>();
  Platform::RegisterComponent<KeySightUiView>();
  Platform::RegisterComponent<KeySightRequirementsView>();
  Platform::RegisterComponent<PopupKeySightSceneRoot>();
  Platform::RegisterComponent<ChallengeLevelButtonView>();
  Platform::RegisterComponent<ZoomInUIView>();
}

}  // namespace Vexo::Pimlo
