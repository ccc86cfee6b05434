#pragma once

#include <memory>
#include <vector>

#include "app/scene/scene_controller.h"
#include "map/key_sights/key_sight_controller.h"
#include "map/screen/map_ui_elements_controller.h"
#include "platform/base/event.h"
#include "platform/canvas/forward.h"
#include "platform/canvas/text.h"

namespace Vexo::Pimlo {

// MapUiSceneController runs everything that lies over the diorama, and joins the other parts of the map.

class ClickButton;
class FloatingUiRootView;
class GameContextService;
class GameStateInfoService;
class HudSceneController;
class ITutorialService;
class LevelListController;
class LevelListView;
class MapInputReceiver;
class MapRequirementsPanel;
class MapScheduleBridge;
class NotificationDisplay;
class SupportBadge;
class ZoomInUIController;
class ZoomInUIView;
struct DedoduvaSession;

class MapUiSceneRoot final : public UIScreenSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<MapInputReceiver> inputReceiver;  // lies behind all else, for taps on the diorama
  Handle<FloatingUiRootView> floatingUiRootView;
  Handle<Object> mapSafeZoneRoot;  // is inactive while the interface is hidden
  Handle<LevelListView> levelListView;
  Handle<MapUiView> mapUiView;
  Handle<ClickButton> settingsButton;
  Handle<NotificationDisplay> supportNotificationDisplay;
  std::vector<Handle<Object>> hideableElements;  // shrink away with the interface
  Handle<ZoomInUIView> zoomInUIView;
  Handle<Object> unlockAudience;  // watches and applauds while a key sight is painted
  Handle<Text> unlockTitle;
  Handle<Group> popupBackground;  // darkens a key sight behind a popup
  Handle<MapRequirementsPanel> mapRequirements;
};

enum class MapUiState { MapUI, ZoomIn };

// In the state `MapUI` it shows "the interface": the level strip, the bottom bar, the settings button and the
// buttons that float over the key sights. In `ZoomIn` it shows the view of one key sight. Both are hidden
// while a popup is open.
class MapUiSceneController final : public SceneController<MapUiSceneRoot>,
                                   public IKeySightHost,
                                   public IFirstPopupOnStackListener,
                                   public IStackRemovedListener,
                                   public IBackButtonHandler {
 public:
  void Inject(Injector& i) override;

  // Call this for each visit of the map, after the key sights and the HUD are set up. The parts that it
  // creates last until the scene is closed. The interface stays hidden until `EnterMapFlow`.
  void Init(MapUiState initialState);
  // Shows the interface, and what the session has won. The session is null when the player does not come from
  // a level. The input gate is closed while something moves.
  Task<> EnterMapFlow(std::shared_ptr<DedoduvaSession> session);

  MapUiState CurrentState() const { return mapState; }
  // True when the interface is shown and nothing keeps the player from touching it.
  bool IsAtRest() const;
  // True from the moment the player has chosen to unlock a key sight until its rewards are shown.
  bool IsUnlockingKeySight() const { return isUnlockingKeySight; }
  LevelListController& LevelList() const { return *levelList; }
  MapUiElementsController& NavigationBar() const { return *navigationBar; }

  void ZoomIn(KeySightController& keySight) override;
  void ZoomOutAndHide();

  Event<MapUiState /* previous */, MapUiState /* new */> onStateChange;

 private:
  template <class Part>
  void Make(std::shared_ptr<Part>& part);
  void AddListeners();
  void ChangeState(MapUiState newState);
  Tween ShowUi(bool isActive);
  void ShowHud();

  Task<> ArriveFromMapLevel(std::shared_ptr<DedoduvaSession> session);
  void ArriveFromChallenge(const DedoduvaSession& session);
  void TriggerLevelListTutorial();

  void ShowZoomInUI(KeySightController& keySight, const DedoduvaSession* session);
  Task<> ZoomOut();
  void ZoomIntoKeySight(KeySightController& keySight) override;
  void EndUnlock() override;
  Task<> ShowNoteRequirementsOverlay(int mapKeys, int keys);

  void OnTap(Vec2 screenPosition);
  bool OnBackButtonPressed() override;
  void OnFirstPopupOnStack() override;
  void OnRemovedFromStack(IPopupSceneController* stackTop, IPopupSceneController& removedPopup) override;
  void ShowUiAfterPopups();
  void FadePopupBackground(bool isVisible);

  Container* container = nullptr;
  SceneControllerService* sceneControllerService = nullptr;
  PopupStackService* popupStackService = nullptr;
  IBackButtonService* backButtonService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  GameContextService* gameContextService = nullptr;
  LocalizationService* localizationService = nullptr;
  GameStateInfoService* gameStateInfoService = nullptr;
  MapStateService* mapStateService = nullptr;
  ITutorialService* tutorialService = nullptr;
  MapFlowTimer* mapFlowTimer = nullptr;
  KeySightControllerProvider* keySights = nullptr;
  MapCameraSceneController* mapCamera = nullptr;
  HudSceneController* hud = nullptr;

  // These are null while the scene is closed.
  std::shared_ptr<LevelListController> levelList;
  std::shared_ptr<FloatingUiController> floatingUi;
  std::shared_ptr<MapUiElementsController> navigationBar;
  std::shared_ptr<ZoomInUIController> zoomInUiController;
  std::shared_ptr<MapScheduleBridge> scheduleBridge;
  std::shared_ptr<SupportBadge> supportBadge;

  MapUiState mapState = MapUiState::MapUI;
  bool isUiShown = false;
  bool isInZoomOutAnimation = false, isUnlockingKeySight = false;
  // True when the last popup has closed outside the context `Map`. The interface then returns with that
  // context.
  bool showsUiWithContext = false;
  Tween showUiSequence, popupBackgroundFade;
};

}  // namespace Vexo::Pimlo
