/*
 * Runs what lies over the map: either the interface or the view of one key sight, with both
 * cleared away while a popup is open. Init builds the parts in their hidden state, EnterMapFlow
 * brings the first of them in, and after that taps, the back key and the popup stack drive the
 * changes. Several flows can bring the interface back, so the flags for unlocking, for zooming out
 * and for a foreign context settle which of them does it. Parts, listeners and tweens hang on the
 * lifetime, which Init ends before it builds anything new.
 */
#include "map/screen/map_ui_scene_controller.h"

#include <algorithm>

#include "account/settings/popup_settings_scene_controller.h"
#include "account/support_badge.h"
#include "app/life/game_context_service.h"
#include "app/scene/event_system_service.h"
#include "app/scene/scene_controller_service.h"
#include "app/text/localized.h"
#include "app/tracking/map_flow_timer.h"
#include "hud/bar/hud_scene_controller.h"
#include "map/diorama/key_sight_game_view.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_input_receiver.h"
#include "map/key_sights/floating_ui_controller.h"
#include "map/key_sights/popup_key_sight_scene_controller.h"
#include "map/key_sights/zoom_in_ui_controller.h"
#include "map/popups/popup_quit_game_scene_controller.h"
#include "map/popups/rating_request.h"
#include "map/screen/map_requirements_panel.h"
#include "map/screen/map_schedule_bridge.h"
#include "map/screen/navigation_button_view.h"
#include "map/strip/level_list_button.h"
#include "map/strip/level_list_controller.h"
#include "platform/world/camera.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"
#include "state/player/game_state_info_service.h"
#include "ui/motion/animations.h"
#include "ui/popups/open_popup.h"

namespace Vexo::Pimlo {

static constexpr float showSeconds = 0.3f, hideSeconds = 0.2f;

void MapUiSceneRoot::Fields(FieldVisitor& f) {
  UIScreenSceneRoot::Fields(f);
  f.Each(NAMED(inputReceiver, floatingUiRootView, mapSafeZoneRoot, levelListView, mapUiView, settingsButton,
               supportNotificationDisplay, hideableElements, zoomInUIView, unlockAudience, unlockTitle,
               popupBackground, mapRequirements));
}

void MapUiSceneController::Inject(Injector& i) {
  i(container, sceneControllerService, popupStackService, backButtonService, eventSystemService,
    gameContextService, localizationService, gameStateInfoService, mapStateService, tutorialService,
    mapFlowTimer, keySights, mapCamera, hud);
}

// The clean-up keeps a reference to the pointer that is passed in, so pass a member of this
// controller, never a local variable. A part without a Dispose method is just released.
template <class Part>
void MapUiSceneController::Make(std::shared_ptr<Part>& part) {
  part = container->Create<Part>();
  lifetime.OnEnd([&part] {
    if constexpr (requires { part->Dispose(); }) part->Dispose();
    part = nullptr;
  });
}

void MapUiSceneController::Init(MapUiState initialState) {
  // Clears what an earlier visit has left, so that no old listener or part outlives the second
  // Init.
  lifetime.End();
  mapState = initialState;
  lifetime.OnEnd(
      [this] { isUiShown = showsUiWithContext = isInZoomOutAnimation = isUnlockingKeySight = false; });
  SetSceneRootActive(true);
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
  sceneRoot->popupBackground->SetAlpha(0);
  sceneRoot->unlockAudience->SetActive(false);
  // A visit that starts zoomed in leaves this root inactive until ShowUi(true) switches it on.
  sceneRoot->mapSafeZoneRoot->SetActive(initialState == MapUiState::MapUI);
  // ShowUi grows these from 0 to 1. Without this they would stand there at full size before the
  // interface arrives.
  for (const Handle<Object>& element : sceneRoot->hideableElements) element->SetLocalScale(0);

  Make(levelList);
  levelList->Init(*sceneRoot->levelListView);
  levelList->SetVisible(initialState == MapUiState::MapUI);
  Make(floatingUi);
  floatingUi->Init(*sceneRoot->floatingUiRootView, *mapCamera);
  keySights->CreateFloatingButtons(*floatingUi, *this);
  Make(navigationBar);
  navigationBar->Init(*sceneRoot->mapUiView);
  Make(zoomInUiController);
  zoomInUiController->Init(*sceneRoot->zoomInUIView);
  Make(scheduleBridge);
  scheduleBridge->Start();
  Make(supportBadge);
  supportBadge->Init(*sceneRoot->supportNotificationDisplay);
  // Comes last, since the listeners attach to zoomInUiController and levelList, which exist only
  // from here on.
  AddListeners();
}

void MapUiSceneController::AddListeners() {
  popupStackService->Register(lifetime, *this);
  backButtonService->Register(lifetime, *this, BackButtonLayer::map);
  gameContextService->contextSwitch.Add(lifetime, [this](GameContext context) {
    // The exchange runs only for the context Map, so a switch to another context leaves the flag
    // standing. It also uses the flag up, so that one closed popup brings the interface back once.
    if (context == GameContext::Map && std::exchange(showsUiWithContext, false)) ShowUiAfterPopups();
  });
  sceneRoot->inputReceiver->tap.Add(lifetime, [this](Vec2 point) { OnTap(point); });
  zoomInUiController->closing.Add(lifetime, [this] { ZoomOutAndHide(); });
  levelList->keysMissing.Add(
      lifetime, [this](int mapKeys, int keys) { lifetime.Run(ShowNoteRequirementsOverlay(mapKeys, keys)); });
  sceneRoot->settingsButton->clicked.Add(
      lifetime, [this] { lifetime.Run(OpenPopup<PopupSettingsSceneController>(*sceneControllerService)); });
}

bool MapUiSceneController::IsAtRest() const {
  // ShowUi sets isUiShown when the animation starts, so the sequence has to be checked as well.
  return isUiShown && !showUiSequence.Active() && eventSystemService->IsEnabled() &&
         !sceneRoot->mapRequirements->IsShown();
}

void MapUiSceneController::ChangeState(MapUiState newState) {
  // The state is already the new one when the listeners run. The event is raised even without a
  // change: an arrival from a challenge starts in ZoomIn and reports ZoomIn to ZoomIn.
  const MapUiState previous = std::exchange(mapState, newState);
  onStateChange.Raise(previous, newState);
}

Tween MapUiSceneController::ShowUi(bool isActive) {
  // A repeated request starts nothing, but hands out the sequence of the first one, so the caller
  // can still wait for it.
  if (std::exchange(isUiShown, isActive) == isActive) return showUiSequence;
  // A hide that is cut short must not reach its last step, which would switch off the root under
  // an interface that is coming back.
  showUiSequence.Kill();
  // The root goes on before the show animation and off after the hide animation, so that both can
  // be seen.
  if (isActive) sceneRoot->mapSafeZoneRoot->SetActive(true);
  // The block is filed under this class, so showing the interface does not lift a block that a
  // tutorial holds.
  levelList->BlockScrolling(typeid(MapUiSceneController), !isActive);
  levelList->SetVisible(isActive);
  floatingUi->Show(isActive);

  showUiSequence = Sequence().Append(navigationBar->ShowUI(isActive)).On(lifetime);
  // Inserted at time 0, the elements scale alongside the navigation bar and not after it.
  for (const Handle<Object>& element : sceneRoot->hideableElements)
    showUiSequence.Insert(0, isActive ? ScaleTo(element, 1, showSeconds).Ease(Ease::OutBack)
                                      : ScaleTo(element, 0, hideSeconds));
  if (!isActive) showUiSequence.AppendCall([this] { sceneRoot->mapSafeZoneRoot->SetActive(false); });
  return showUiSequence;
}

void MapUiSceneController::ShowHud() { hud->TryPlayShowGroupAnimation(HudGroupType::Map, true); }

// Arriving

Task<> MapUiSceneController::EnterMapFlow(std::shared_ptr<DedoduvaSession> session) {
  // This branch needs a session, as it is dereferenced here. Without the zoom a null session is
  // fine.
  if (mapState == MapUiState::ZoomIn) co_return ArriveFromChallenge(*session);
  if (session) co_return co_await lifetime.Own(ArriveFromMapLevel(session));
  // Keeps the input gate closed until this task ends, which is when the interface has arrived.
  const OnLeave blocked = eventSystemService->BlockInput();
  const Tween showing = ShowUi(true);
  TriggerLevelListTutorial();
  co_await showing;
}

Task<> MapUiSceneController::ArriveFromMapLevel(std::shared_ptr<DedoduvaSession> session) {
  mapFlowTimer->CheckSeconds("mapLevelAnim");
  // Is not awaited here, so the strip can play the win while the interface is still coming in.
  ShowUi(true);
  const bool hasToldSomething = co_await levelList->EnterMapFlow();

  // The gate closes only now, because the strip's flow before it may wait for a tap.
  const OnLeave blocked = eventSystemService->BlockInput();
  const auto& all = keySights->KeySightControllers();
  // Takes the first one if several have just been unlocked, and does so before the animations
  // below.
  const auto found = std::ranges::find_if(all, &KeySightController::IsJustUnlocked);
  KeySightController* ready = found == all.end() ? nullptr : found->get();
  co_await showUiSequence;
  co_await keySights->PlayMeetRequirementAnimations();
  if (session->IsNewLevel()) {
    mapFlowTimer->CheckSeconds("Mapflow: unlock anim");
    co_await navigationBar->PlayFeatureUnlockAnimation();
  }
  // A message has already been shown on arrival, so neither a popup nor a tutorial follows it.
  if (hasToldSomething) co_return;
  // The popup comes last, since it hides the interface and all that moves there.
  if (ready)
    ready->OnUiButtonClicked();
  else
    TriggerLevelListTutorial();
}

void MapUiSceneController::ArriveFromChallenge(const DedoduvaSession& session) {
  mapFlowTimer->CheckSeconds("Load zoomed in");
  ShowZoomInUI(*keySights->GetController(*session.level), &session);
  // Must follow ShowZoomInUI, since ZoomOut asks the zoom view about its current key sight.
  if (session.level->IsMastered()) ZoomOutAndHide();
}

void MapUiSceneController::TriggerLevelListTutorial() {
  LevelListButtonInData arrived;
  arrived.globalLevelNumber = mapStateService->CurrentGlobalLevelNumber();
  arrived.target = &levelList->GetFocusedButton().View().button->Owner();
  // Triggers only when the current level is also the latest one, so not while the player is back
  // at an earlier level.
  if (arrived.globalLevelNumber == mapStateService->LatestGlobalLevelNumber())
    tutorialService->TriggerTutorial(arrived);
}

// Key sights

void MapUiSceneController::ZoomIn(KeySightController& keySight) {
  mapCamera->AnimateZoomIn(keySight.CameraFocus());
  ShowZoomInUI(keySight, nullptr);
}

void MapUiSceneController::ShowZoomInUI(KeySightController& keySight, const DedoduvaSession* session) {
  constexpr float delay = 0.5f;
  hud->Hide();
  zoomInUiController->SetKeySight(keySight, false, session);
  // Reads isUiShown before ShowUi(false) clears it. With the interface on screen the view waits
  // 0.2 + 0.5 = 0.7 seconds, so that the hiding ends first; otherwise it waits 0.5.
  zoomInUiController->Show(isUiShown ? hideSeconds + delay : delay);
  ShowUi(false);
  ChangeState(MapUiState::ZoomIn);
}

void MapUiSceneController::ZoomOutAndHide() { lifetime.Run(ZoomOut()); }

Task<> MapUiSceneController::ZoomOut() {
  // While this is set, a closing popup leaves the interface alone. The ratings popup would
  // otherwise bring it back before this task does.
  isInZoomOutAnimation = true;
  ChangeState(MapUiState::MapUI);
  const Tween flight = mapCamera->AnimateZoomOut();
  zoomInUiController->Hide();
  // Only the path with the ratings popup waits for the whole camera flight. The other brings the
  // interface back after 0.4 seconds, whether or not the camera has arrived.
  if (zoomInUiController->JustUnlocked() &&
      zoomInUiController->CurrentKeySight()->Config().displayRatingsPopup &&
      !gameStateInfoService->HasRatedGame()) {
    co_await flight;
    co_await container->Create<TryShowRatingsPopupCommand>()->Execute();
  } else {
    co_await Seconds(0.4f);
  }
  // Has to be cleared before the stack is checked: if a popup is open now, OnRemovedFromStack
  // takes over, and it does nothing while the flag is set.
  isInZoomOutAnimation = false;
  if (popupStackService->StackTop()) co_return;  // The interface comes back when that one has closed.
  ShowUi(true);
  ShowHud();
}

void MapUiSceneController::ZoomIntoKeySight(KeySightController& keySight) {
  // Until EndUnlock the back key does nothing, and closing popups bring back neither the interface
  // nor the zoom view.
  isUnlockingKeySight = true;
  hud->Hide();
  ShowUi(false);
  sceneRoot->unlockTitle->SetText(keySight.Challenge().title);
  sceneRoot->unlockAudience->SetActive(true);
  // Only prepares the view. EndUnlock shows it, or the closing of the last popup does.
  zoomInUiController->SetKeySight(keySight, true, nullptr);
  ChangeState(MapUiState::ZoomIn);
}

void MapUiSceneController::EndUnlock() {
  sceneRoot->unlockAudience->SetActive(false);
  isUnlockingKeySight = false;
  // With a popup still open, OnRemovedFromStack shows the view later, which it can since the flag
  // is already down.
  if (!popupStackService->StackTop()) zoomInUiController->Show(0);
}

// Returns the key sight at which the player can win the next key, or null in a location without key sights.
static KeySightController* BestSourceOfKeys(const std::vector<std::shared_ptr<KeySightController>>& all) {
  // Prefers a key sight that needs a note, then one that is still locked, then simply the first.
  // In an empty list begin equals end, and the result is null.
  auto found = std::ranges::find_if(all, &KeySightController::NeedsNote);
  if (found == all.end()) found = std::ranges::find_if_not(all, &KeySightController::IsUnlocked);
  if (found == all.end()) found = all.begin();
  return found == all.end() ? nullptr : found->get();
}

Task<> MapUiSceneController::ShowNoteRequirementsOverlay(int mapKeys, int keys) {
  KeySightController* source = BestSourceOfKeys(keySights->KeySightControllers());
  const Handle<Object> target = source ? &source->Button() : nullptr;
  const bool isTargetClicked = co_await sceneRoot->mapRequirements->Show(target, mapKeys, keys);
  // Relies on the panel reporting a click only when it was given a target, since the source is
  // null without one.
  if (isTargetClicked) source->OnUiButtonClicked();
}

// Touches, the back key and popups

void MapUiSceneController::OnTap(Vec2 screenPosition) {
  // Also keeps taps from the diorama while a key sight is zoomed in or a popup is open, as the
  // interface is hidden then.
  if (!isUiShown) return;
  const Object* hit = Run::Current().Get<World>().Pick(mapCamera->Camera().ScreenToRay(screenPosition));
  if (!hit) return;
  if (const auto* landmark = hit->Get<KeySightGameView>()) {
    KeySightController* keySight = keySights->GetController(landmark->Id());
    // A locked key sight does not react to a tap on its landmark.
    if (keySight && keySight->IsUnlocked()) ZoomIn(*keySight);
  }
  if (auto* interaction = hit->Get<MapInteraction>()) interaction->Interact();
}

bool MapUiSceneController::OnBackButtonPressed() {
  // The key counts as handled even when nothing happens, so it goes no further during an unlock or
  // outside the map.
  if (gameContextService->Current() != GameContext::Map || isUnlockingKeySight) return true;
  // The overlay lies on top of the rest, so it closes first, and only the next press zooms out or
  // asks about quitting.
  if (sceneRoot->mapRequirements->IsShown()) {
    sceneRoot->mapRequirements->Hide();
  } else if (mapState == MapUiState::ZoomIn) {
    ZoomOutAndHide();
  } else {
    lifetime.Run(OpenPopup<PopupQuitGameSceneController>(*sceneControllerService));
  }
  return true;
}

void MapUiSceneController::OnFirstPopupOnStack() {
  // The interface is covered again, so the closing of this popup decides afresh when it returns.
  showsUiWithContext = false;
  scheduleBridge->Stop();
  sceneRoot->mapRequirements->Hide();
  if (mapState == MapUiState::MapUI) {
    ShowUi(false);
  } else if (!isUnlockingKeySight) {
    zoomInUiController->Hide();
    FadePopupBackground(true);
  }
}

void MapUiSceneController::OnRemovedFromStack(IPopupSceneController* stackTop,
                                              IPopupSceneController& removedPopup) {
  // A confirmed key sight popup starts an unlock. The flag is raised before the checks below, or
  // the interface would flash up between the popup and the unlock.
  if (dynamic_cast<PopupKeySightSceneController*>(&removedPopup) &&
      removedPopup.Result() == PopupResult::Confirmed)
    isUnlockingKeySight = true;
  if (stackTop) return;
  // Undoes the Stop in OnFirstPopupOnStack, also during an unlock or a zoom-out, which is why it
  // stands before that check.
  scheduleBridge->Start();
  if (isUnlockingKeySight || isInZoomOutAnimation) return;
  // In another context the player is on the way to a level or to another location, or a popup has closed
  // while the game waits behind the blocking overlay.
  showsUiWithContext = gameContextService->Current() != GameContext::Map;
  if (!showsUiWithContext) ShowUiAfterPopups();
}

void MapUiSceneController::ShowUiAfterPopups() {
  if (mapState == MapUiState::MapUI) {
    ShowUi(true);
  } else {
    zoomInUiController->Show(0);
    FadePopupBackground(false);
  }
}

void MapUiSceneController::FadePopupBackground(bool isVisible) {
  // Ends a fade in the other direction, so that two tweens don't pull at the same group.
  popupBackgroundFade.Kill();
  popupBackgroundFade = DOFade(sceneRoot->popupBackground, isVisible).On(lifetime);
}

}  // namespace Vexo::Pimlo
