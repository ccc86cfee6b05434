#pragma once

#include <memory>
#include <vector>

#include "app/core/type_claim_boolean.h"
#include "app/life/life_cycle_service.h"
#include "platform/canvas/scroll_view.h"
#include "platform/motion/tween.h"
#include "platform/scene/template.h"
#include "state/seams/tutorial_service.h"

namespace Vexo::Pimlo {

class AlbumConfigService;
class HudSceneController;
class IEventSystemService;
class ISoundService;
class LevelListButtonController;
class LevelListView;
class MapLevelButtonController;
class MapStateService;
struct DedoduvaSession;

// LevelListController runs the strip of round buttons at the bottom of the map. There is one for each level
// of the current location, and one at either end that leads out of it. The strip always comes to rest with a
// button in the middle. That one has the focus: it is larger, and only it acts when it is tapped.
//
// The controller serves one visit of the map. Its buttons go when it is destroyed.
class LevelListController final : public IUpdateHandler {
 public:
  void Inject(Injector& i);

  // Opens on the level of the bound session, or else on the furthest one. What that session has won is held
  // back for `EnterMapFlow`, also on the counter of stars.
  void Init(LevelListView& listView);

  // Returns 0 with the first button in the middle and 1 with the last. It goes beyond these while the player
  // stretches an end.
  float NormalizedPosition() const;
  // Returns the button in the middle, or the one on its way there.
  LevelListButtonController& GetFocusedButton() const;

  // The strip can be dragged only while no type claims it blocked.
  void BlockScrolling(std::type_index claimant, bool block);
  void SetVisible(bool isVisible);
  // While the input is blocked, the strip answers neither taps nor drags.
  void BlockInput(bool block);
  // Puts this button in the middle at once, and gives it the focus.
  void SetListFocus(int index);
  void SetMapLevelButtonsLocked(bool isLocked);

  // Shows what the session has won, and unlocks the next button. The input gate is closed while something
  // moves. Returns true when the player has been shown a message, in a popup or an overlay.
  Task<bool> EnterMapFlow();

  // Is raised when the last level is won, but the next location needs more keys. The arguments are the keys
  // held and the keys required.
  Event<int, int> keysMissing;

 private:
  static constexpr int none = -1;

  void CreateButtons();
  template <class Controller>
  Controller& AddButton();
  void AddListeners();
  int Count() const { return static_cast<int>(buttons.size()); }
  // Returns the strip's position, counted in buttons; see strip_rules.h.
  float Place() const;
  int ClosestIndex() const;
  // Returns the x of a button within the strip, before a grown neighbour has pushed it aside.
  float CalculateButtonXPos(int index) const;

  void OnUpdate(float deltaTime) override;
  void UpdatePositions();
  void OnClick(int index);
  void Act(int index);
  // A finger stops the strip on its way to a button. If it does not drag the strip, that then snaps.
  void OnHold(bool& stops);
  void OnLetGo();
  void OnBeginDrag();
  void OnEndDrag();

  void CancelListMovement();
  Tween SnapLevelListToPosition(int index);
  void SnapToClosest();
  Task<> Settle();
  bool IsRubberBanding() const;
  // Moves the focus, and returns the tween of the button that gains it. That may be one that is running
  // already.
  Tween PlayFocusNextButtonSequence(int index);

  Container* container = nullptr;
  LifeCycleService* lifeCycleService = nullptr;
  MapStateService* mapStateService = nullptr;
  AlbumConfigService* albumConfigService = nullptr;
  ITutorialService* tutorialService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
  ISoundService* soundService = nullptr;
  HudSceneController* hud = nullptr;

  Handle<LevelListView> view;
  Handle<Object> content;
  std::shared_ptr<DedoduvaSession> session;
  std::vector<std::shared_ptr<LevelListButtonController>> buttons;  // from left to right
  MapLevelButtonController* playedButton = nullptr;  // the button of the level just played, or null

  int focusedButtonIndex = none;  // No button has the focus during a swipe.
  int currentCenterButtonIndex = none;
  bool isHeld = false, isListVisible = true, isInputBlocked = false;
  TypeClaimBoolean scrollListDisabledFlag;
  Tween focusSequence, currentLevelSnap;
  Task<> settling;
  Lifetime lifetime;
};

// Keeps the strip on the rim of the diorama's table. The scroll view's content stretches with it, and has its
// pivot at the left.
class LevelListView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ScrollView> scrollRect;
  Handle<Group> canvasGroup;
  Asset<Template> mapLevelButtonTemplate, switchLocationButtonTemplate, endOfContentButtonTemplate;

 private:
  void Created() override { restingY = scrollRect->Content()->AnchoredPosition().y; }
  void LateUpdate() override;

  float referenceWidth = 1080;  // On a narrower canvas the diorama is smaller.
  float restingY = 0;
};

// The tutorials get this when the player has arrived on the map and the strip stands on the latest level.
struct LevelListButtonInData final : BaseTutorialInData {
  int globalLevelNumber = 0;
  Handle<Object> target;  // has the button
};

// The tutorials get this when the last level of a location is won and the strip has moved on to the button
// for the next location.
struct NextDioramaTutorialInData final : BaseTutorialInData {
  Handle<Object> target;  // has the button
};

}  // namespace Vexo::Pimlo
