#include "map/map_setup.h"

#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_input_receiver.h"
#include "map/diorama/map_scene_root.h"
#include "map/download/download_screens.h"
#include "map/key_sights/floating_key_sight_controller.h"
#include "map/key_sights/key_sight_controller.h"
#include "map/key_sights/popup_key_sight_scene_controller.h"
#include "map/key_sights/popup_location_complete_scene_controller.h"
#include "map/key_sights/zoom_in_ui_controller.h"
#include "map/popups/craft_recipe_command.h"
#include "map/popups/popup_crafting_scene_controller.h"
#include "map/popups/popup_map_overview_scene_controller.h"
#include "map/popups/popup_pursuits_scene_controller.h"
#include "map/popups/popup_quit_game_scene_controller.h"
#include "map/popups/pursuit_view.h"
#include "map/popups/rating_request.h"
#include "map/popups/update_note.h"
#include "map/screen/map_requirements_panel.h"
#include "map/screen/map_ui_scene_controller.h"
#include "map/screen/navigation_button_view.h"
#include "map/strip/level_list_controller.h"
#include "map/strip/location_buttons.h"
#include "map/strip/map_level_button.h"
#include "platform/inject/injector.h"
#include "platform/scene/component.h"

namespace Vexo::Pimlo {

void BindMapServices(Platform::Container& container) { container.Bind<KeySightControllerProvider>(); }

void RegisterMapComponents() {
  Platform::RegisterComponent<MapSceneRoot>();
  Platform::RegisterComponent<CameraSettings>();
  Platform::RegisterComponent<KeySightCameraFocus>();
  Platform::RegisterComponent<KeySightGameView>();
  Platform::RegisterComponent<KeySightCharacterView>();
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
  Platform::RegisterComponent<PopupLocationCompleteSceneRoot>();

  Platform::RegisterComponent<LevelListView>();
  Platform::RegisterComponent<MapLevelButtonView>();
  Platform::RegisterComponent<StarView>();
  Platform::RegisterComponent<SwitchLocationButtonView>();
  Platform::RegisterComponent<SwitchLocationRequirementsView>();
  Platform::RegisterComponent<EndOfContentButtonView>();

  Platform::RegisterComponent<PopupCraftingSceneRoot>();
  Platform::RegisterComponent<ConsumableContainerView>();
  Platform::RegisterComponent<CraftingAnimation>();
  Platform::RegisterComponent<PopupPursuitsSceneRoot>();
  Platform::RegisterComponent<PursuitView>();
  Platform::RegisterComponent<SlicedProgressBar>();
  Platform::RegisterComponent<PopupMapOverviewSceneRoot>();
  Platform::RegisterComponent<MapOverviewEntry>();
  Platform::RegisterComponent<PopupUpdateNoteSceneRoot>();
  Platform::RegisterComponent<PopupQuitGameSceneRoot>();
  Platform::RegisterComponent<PopupRatingSceneRoot>();

  Platform::RegisterComponent<DownloadBackgroundSceneRoot>();
  Platform::RegisterComponent<DownloadNarrativeSceneRoot>();
  Platform::RegisterComponent<DownloadingScreenSceneRoot>();
  Platform::RegisterComponent<ProgressBarView>();

  Platform::RegisterComponent<MapUiSceneRoot>();
  Platform::RegisterComponent<MapUiView>();
  Platform::RegisterComponent<NavigationButtonView>();
  Platform::RegisterComponent<MapTimerView>();
  Platform::RegisterComponent<MapRequirementsPanel>();
}

}  // namespace Vexo::Pimlo
