/*
 * Connects the map to the container and the component registry. BindMapServices binds the provider
 * through which controllers find the key sights, and RegisterMapComponents lists the component
 * types that documents of the map may use. Only the types are named here; what each one reads from
 * a document is set by its own Fields method.
 */
#include "map/map_setup.h"

#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_input_receiver.h"
#include "map/diorama/map_podium_scene_controller.h"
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

// ZoomInUIController gets this provider injected and searches its list for the neighbours of the
// current key sight.
void BindMapServices(Container& container) { container.Bind<KeySightControllerProvider>(); }

// A new component of the map needs a line here before a document can use it. Plain controllers
// such as ZoomInUIController do not belong in the list, since they are no components and are
// handed their view.
void RegisterMapComponents() {
  RegisterComponent<MapSceneRoot>();
  RegisterComponent<CameraSettings>();
  RegisterComponent<KeySightCameraFocus>();
  RegisterComponent<KeySightGameView>();
  RegisterComponent<KeySightCharacterView>();
  RegisterComponent<MapCameraRoot>();
  RegisterComponent<MapPodiumSceneRoot>();
  RegisterComponent<MapCameraScaler>();
  RegisterComponent<ScrollWithDioramaRotation>();
  // ZoomInUIView has a handle to this receiver and takes its swipes from it.
  RegisterComponent<MapInputReceiver>();
  RegisterComponent<EventMapInteraction>();

  RegisterComponent<FloatingUiRootView>();
  RegisterComponent<MessageView>();
  RegisterComponent<KeySightUiView>();
  RegisterComponent<KeySightRequirementsView>();
  // For a popup, the scene root is what gets registered. It holds the handles and assets, while
  // its controller works on them through `sceneRoot`.
  RegisterComponent<PopupKeySightSceneRoot>();
  // This view is also a part of ZoomInUIView, which refers to it by a handle.
  RegisterComponent<ChallengeLevelButtonView>();
  RegisterComponent<ZoomInUIView>();
  RegisterComponent<PopupLocationCompleteSceneRoot>();

  RegisterComponent<LevelListView>();
  RegisterComponent<MapLevelButtonView>();
  RegisterComponent<StarView>();
  RegisterComponent<SwitchLocationButtonView>();
  RegisterComponent<SwitchLocationRequirementsView>();
  RegisterComponent<EndOfContentButtonView>();

  RegisterComponent<PopupCraftingSceneRoot>();
  RegisterComponent<ConsumableContainerView>();
  // CraftingAnimation is declared beside the command that plays it, which is why the header of
  // CraftRecipeCommand is included above.
  RegisterComponent<CraftingAnimation>();
  RegisterComponent<PopupPursuitsSceneRoot>();
  RegisterComponent<PursuitView>();
  RegisterComponent<SlicedProgressBar>();
  RegisterComponent<PopupMapOverviewSceneRoot>();
  RegisterComponent<MapOverviewEntry>();
  RegisterComponent<PopupUpdateNoteSceneRoot>();
  RegisterComponent<PopupQuitGameSceneRoot>();
  RegisterComponent<PopupRatingSceneRoot>();

  RegisterComponent<DownloadBackgroundSceneRoot>();
  RegisterComponent<DownloadNarrativeSceneRoot>();
  RegisterComponent<DownloadingScreenSceneRoot>();
  RegisterComponent<ProgressBarView>();

  RegisterComponent<MapUiSceneRoot>();
  RegisterComponent<MapUiView>();
  RegisterComponent<NavigationButtonView>();
  RegisterComponent<MapTimerView>();
  RegisterComponent<MapRequirementsPanel>();
}

}  // namespace Vexo::Pimlo
