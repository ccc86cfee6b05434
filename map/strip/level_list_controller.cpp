/*
 * Builds the strip of level and location buttons, scrolls it until one of them rests in the
 * middle, and gives that one the focus. A drag takes the focus away; on release the strip snaps to
 * the closest button or coasts on in Settle, while a tap brings the tapped button to the middle
 * and acts once it has grown. The snap tween and the settling task move the same content, so
 * CancelListMovement has to stop both before another movement starts. Place, the scroll position
 * counted in buttons, is the measure for focus, sounds and snapping.
 */
#include "map/strip/level_list_controller.h"

#include <algorithm>
#include <cmath>

#include "app/config/album_config_service.h"
#include "app/scene/event_system_service.h"
#include "app/sound/sound_keys.h"
#include "hud/bar/hud_displays.h"
#include "hud/bar/hud_scene_controller.h"
#include "map/strip/location_buttons.h"
#include "map/strip/map_level_button.h"
#include "platform/canvas/canvas.h"
#include "state/levels/dedoduva_session.h"
#include "state/maps/map_state_service.h"

namespace Vexo::Pimlo {

// Lengths are in units of the canvas, and speeds in such units per second.
static constexpr float buttonWidth = 100, elementWidth = 200;
static constexpr float minSpeedThreshold = 100;  // A slower swipe snaps at once.
static constexpr float maxSpeedThreshold = 300;  // A faster one coasts until it has slowed down to this.
static constexpr float endSwipeDuration = 0.5f;  // seconds of settling for each button that is left to go
static constexpr float movementThreshold = 0.1f, focusDistance = 10;
static constexpr float snapDuration = 0.5f;
static constexpr float rippleSeconds = 0.04f;  // Buttons come and go one after the other, from the middle.

void LevelListView::Fields(FieldVisitor& f) {
  f.Each(NAMED(scrollRect, canvasGroup, mapLevelButtonTemplate, switchLocationButtonTemplate,
               endOfContentButtonTemplate, referenceWidth));
}

// On a narrow screen the diorama is smaller, so the table's rim lies nearer to the middle of the screen, and
// the strip rises with it. The strip never sinks below its authored place in the safe zone.
void LevelListView::LateUpdate() {
  const Canvas& canvas = *Owner().FindAbove<Canvas>();
  // At half the reference width the rim lies halfway between the middle of the canvas and
  // restingY. The cap at 1 keeps wider screens from pushing it further.
  const float shrinking = std::min(canvas.Owner().Size().x / referenceWidth, 1.f);
  const float rim = Lerp(Canvas::height / 2, restingY, shrinking);
  // Converts the view's lower edge to canvas units. It is taken off the rim because the strip is
  // placed within the view, not the screen.
  const float bottomInset = Owner().Corners()[0].y / canvas.Scale();
  Object& strip = *scrollRect->Content();
  strip.SetAnchoredPosition({strip.AnchoredPosition().x, std::max(restingY, rim - bottomInset)});
}

void LevelListController::Inject(Injector& i) {
  i(container, lifeCycleService, mapStateService, albumConfigService, tutorialService, eventSystemService,
    soundService, hud);
}

void LevelListController::Init(LevelListView& listView) {
  view = &listView;
  content = view->scrollRect->Content();
  session = GetCurrentDedoduvaSession(*container);
  CreateButtons();

  Rectangle strip = content->GetRectangle();
  // Spans from the centre of the first button to that of the last. Five buttons give 4 * 200 =
  // 800, which matches places 0 to 4.
  strip.sizeDelta.x = (Count() - 1) * elementWidth;
  content->SetRectangle(strip);
  SetListFocus(focusedButtonIndex);

  // Sets the display back to the stars from before this session. A played button exists only with
  // a session, so the session can be dereferenced.
  if (BadgeHudController* stars = hud->GetBadgeHudController(); stars && playedButton)
    stars->ShowAmount(mapStateService->GlobalStarAmount() - session->ProgressDelta());
  view->canvasGroup->SetBlocksTouches(true);
  // A tutorial may have started before the listeners were added, so its state is read once here.
  BlockScrolling(typeid(ITutorialService), tutorialService->HasCurrentTutorial());
  AddListeners();
}

template <class Controller>
Controller& LevelListController::AddButton() {
  const auto button = container->Create<Controller>();
  buttons.push_back(button);
  return *button;
}

void LevelListController::CreateButtons() {
  const auto newSwitch = [this] {
    return Copy(*view->switchLocationButtonTemplate, content.Get()).Get<SwitchLocationButtonView>();
  };
  // There is no way back to the introduction.
  const MapConfig* previous = mapStateService->PreviousMapConfig();
  if (previous && !previous->isIntro) AddButton<SwitchLocationButtonController>().InitPrevious(*newSwitch());

  // Falls back on the first level when none has been played: index 1 behind a button for the
  // previous location, else 0.
  focusedButtonIndex = Count();
  const int furthest = mapStateService->CurrentMapStateController().LastPlayedLevelNumber();
  for (MapLevel* level : mapStateService->CurrentMapLevels()) {
    auto& button = AddButton<MapLevelButtonController>();
    button.Init(*Copy(*view->mapLevelButtonTemplate, content.Get()).Get<MapLevelButtonView>(), *level,
                session.get());
    // Moves the focus up to the furthest level played, but no longer once the played button is
    // found. With level 7 as the furthest and level 3 just played, it stays on 3.
    if (!playedButton && level->localLevelNumber <= furthest) focusedButtonIndex = Count() - 1;
    if (!session || session->level != level) continue;
    playedButton = &button;
    focusedButtonIndex = Count() - 1;
  }

  // The strip ends in exactly one extra button, so a level button always has a neighbour after it.
  // EnterMapFlow depends on that.
  if (mapStateService->IsCurrentLastAvailableMap() || !mapStateService->GetNextMapId()) {
    AddButton<EndOfContentButtonController>().Init(
        *Copy(*view->endOfContentButtonTemplate, content.Get()).Get<EndOfContentButtonView>(), session.get());
    return;
  }
  auto& next = AddButton<SwitchLocationButtonController>();
  next.InitNext(*newSwitch(), session.get());
  next.keysMissing.Add([this](int keys, int required) { keysMissing.Raise(keys, required); });
}

void LevelListController::AddListeners() {
  lifeCycleService->Register(lifetime, *this);
  tutorialService->tutorialStarted.Add(lifetime, [this] { BlockScrolling(typeid(ITutorialService), true); });
  tutorialService->tutorialEnded.Add(lifetime, [this] { BlockScrolling(typeid(ITutorialService), false); });
  view->scrollRect->held.Add(lifetime, [this](bool& stops) { OnHold(stops); });
  view->scrollRect->letGo.Add(lifetime, [this] { OnLetGo(); });
  view->scrollRect->beginDrag.Add(lifetime, [this] { OnBeginDrag(); });
  view->scrollRect->endDrag.Add(lifetime, [this] { OnEndDrag(); });
  // The listeners keep plain indices, so the list of buttons must not change after this.
  for (int i = 0; i < Count(); i++)
    buttons[i]->View().button->clicked.Add(lifetime, [this, i] { OnClick(i); });
}

// A content position of -500 gives 2.5, halfway between the buttons 2 and 3.
float LevelListController::Place() const { return -content->AnchoredPosition().x / elementWidth; }

int LevelListController::ClosestIndex() const { return FindClosestLevelButtonIndex(Place(), Count()); }

float LevelListController::CalculateButtonXPos(int index) const {
  // Counts from the middle of the strip: five buttons stand at -400, -200, 0, 200 and 400.
  return (index - (Count() - 1) / 2.f) * elementWidth;
}

// The lower bound of 1 avoids a division by zero when there is a single button.
float LevelListController::NormalizedPosition() const { return Place() / std::max(Count() - 1, 1); }

LevelListButtonController& LevelListController::GetFocusedButton() const {
  // During a drag no button has the focus, and the closest one stands in for it.
  return *buttons[focusedButtonIndex == none ? ClosestIndex() : focusedButtonIndex];
}

void LevelListController::BlockScrolling(std::type_index claimant, bool block) {
  // Scrolling returns only when no claimant blocks it any more, so each caller has to lift its own
  // block.
  scrollListDisabledFlag.Set(block, claimant);
  view->scrollRect->SetEnabled(!scrollListDisabledFlag.IsTrue());
  // A disabled scroll view neither reports the end of a drag nor brings a stretched end back.
  if (block && (std::exchange(isHeld, false) || !settling.IsOver())) SnapToClosest();
}

void LevelListController::SetVisible(bool isVisible) {
  if (std::exchange(isListVisible, isVisible) == isVisible) return;
  view->canvasGroup->SetBlocksTouches(isVisible);
  // A button two places from the middle appears after 0.08 seconds, and from four places on the
  // delay stays at 0.16. Hiding has no delay.
  for (int i = 0; i < Count(); i++)
    buttons[i]->SetVisible(isVisible, isVisible ? std::min(std::abs(i - Place()), 4.f) * rippleSeconds : 0);
}

void LevelListController::BlockInput(bool block) {
  // Blocking the scroll view alone would still let taps through, so OnClick checks this flag.
  isInputBlocked = block;
  BlockScrolling(typeid(LevelListController), block);
}

void LevelListController::SetListFocus(int index) {
  CancelListMovement();
  view->scrollRect->Stop();
  content->SetAnchoredPosition({-index * elementWidth, content->AnchoredPosition().y});
  if (focusedButtonIndex != none) buttons[focusedButtonIndex]->SetFocused(false);
  // Setting the middle index as well keeps OnUpdate from playing the scroll sound for this jump.
  focusedButtonIndex = currentCenterButtonIndex = index;
  buttons.at(index)->SetFocused(true);
  UpdatePositions();
}

void LevelListController::SetMapLevelButtonsLocked(bool isLocked) {
  // The buttons at the ends of the strip keep their own lock.
  for (const auto& button : buttons)
    if (dynamic_cast<MapLevelButtonController*>(button.get())) button->SetButtonLocked(isLocked);
}

void LevelListController::OnUpdate(float) {
  // Runs each frame, not just while scrolling, because growing buttons shift their neighbours too.
  UpdatePositions();
  const int closest = ClosestIndex();
  if (std::exchange(currentCenterButtonIndex, closest) != closest)
    soundService->Play(UiSoundKeys::LevelListButtonScroll);
  // A mouse wheel moves the strip without a drag.
  const bool isLeftAlone = !isHeld && !currentLevelSnap.Active() && settling.IsOver();
  // Half a unit of drift is ignored, but beyond 10 units, a twentieth of the spacing, the strip
  // moves back to a button.
  if (isLeftAlone && std::abs(Place() - closest) * elementWidth > focusDistance) SnapToClosest();
}

// A button that has grown pushes all others away from itself.
void LevelListController::UpdatePositions() {
  const float screenWidth = Run::Current().Get<Canvases>().ScreenSize().x;
  float before = 0, after = 0;
  // The loop below moves each button's growth from one sum to the other, leaving out the button
  // itself. Growing from 1.5 to 2.5 is a growth of 0.67, which pushes the buttons before it 67
  // units left and those after it 67 right.
  for (const auto& button : buttons) after += button->View().Growth();
  for (int i = 0; i < Count(); i++) {
    LevelListButtonView& button = buttons[i]->View();
    after -= button.Growth();
    button.UpdatePosition(CalculateButtonXPos(i) + (before - after) * buttonWidth, screenWidth);
    before += button.Growth();
  }
}

void LevelListController::OnClick(int index) {
  if (isHeld || isInputBlocked) return;
  // The strip starts to move at once, while the action waits for the focus animation unless the
  // button has already grown.
  SnapLevelListToPosition(index);
  if (buttons[index]->IsFocused()) return Act(index);
  PlayFocusNextButtonSequence(index).OnComplete([this, index] { Act(index); });
}

// Another flow may have begun while the button grew.
void LevelListController::Act(int index) {
  if (isListVisible && eventSystemService->IsEnabled()) buttons[index]->ExecuteButtonAction();
}

void LevelListController::OnHold(bool& stops) {
  // Has to be asked before the movement is cancelled, since that ends the settling.
  if (settling.IsOver()) return;
  CancelListMovement();
  const bool hasArrived = !stops && std::abs(Place() - ClosestIndex()) * elementWidth < focusDistance;
  if (hasArrived) return SnapToClosest();  // Nobody sees that it still moves, so the finger may click.
  isHeld = stops = true;
}

void LevelListController::OnLetGo() {
  // Does nothing unless OnHold or a drag has marked the strip as held, so an ordinary tap causes
  // no snap.
  if (std::exchange(isHeld, false)) SnapToClosest();
}

void LevelListController::OnBeginDrag() {
  isHeld = true;
  CancelListMovement();
  PlayFocusNextButtonSequence(none);
}

void LevelListController::OnEndDrag() {
  isHeld = false;
  // An overstretched end goes to Settle even at low speed, since Settle first waits for the scroll
  // view to pull it back.
  if (std::abs(view->scrollRect->Velocity().x) < minSpeedThreshold && !IsRubberBanding())
    SnapToClosest();
  else
    lifetime.Run(settling = Settle());
}

void LevelListController::CancelListMovement() {
  currentLevelSnap.Kill();
  settling.Drop();
}

Tween LevelListController::SnapLevelListToPosition(int index) {
  CancelListMovement();
  // Takes away the scroll view's remaining speed, which would work against the tween.
  view->scrollRect->Stop();
  return currentLevelSnap =
             SlideXTo(content, -index * elementWidth, snapDuration).Ease(Ease::OutCirc).On(lifetime);
}

void LevelListController::SnapToClosest() {
  SnapLevelListToPosition(ClosestIndex());
  PlayFocusNextButtonSequence(ClosestIndex());
}

Task<> LevelListController::Settle() {
  ScrollView& scroll = *view->scrollRect;
  while (std::abs(scroll.Velocity().x) > maxSpeedThreshold || IsRubberBanding()) co_await NextFrame();

  // The speed is read before the scroll view stops, and carried on below so that the strip does
  // not jerk when the control changes hands.
  float velocity = scroll.Velocity().x;
  const int index = FindClosestLevelButtonInDirection(Place(), velocity, Count());
  const float target = -index * elementWidth;
  scroll.Stop();
  for (Vec2 at = content->AnchoredPosition(); std::abs(target - at.x) > movementThreshold;) {
    const float distance = std::abs(target - at.x);
    // The smoothing time shrinks with the distance: 400 units left give 400 / 200 * 0.5 = 1
    // second, 100 units give 0.25.
    at.x = SmoothDamp(at.x, target, velocity, distance / elementWidth * endSwipeDuration, maxSpeedThreshold,
                      Run::Current().Delta());
    content->SetAnchoredPosition(at);
    // The button starts to grow just before the strip arrives. Further calls in later frames
    // change nothing, as the index is already in focus.
    if (distance < focusDistance) PlayFocusNextButtonSequence(index);
    co_await NextFrame();
  }
  // Covers a strip that was on its target from the start, so that the loop never ran.
  PlayFocusNextButtonSequence(index);
}

bool LevelListController::IsRubberBanding() const {
  // With five buttons, a place of -0.1 or 4.1 is a stretch of 20 units. Between the ends both
  // terms are zero or less.
  const float stretch = std::max(-Place(), Place() - (Count() - 1)) * elementWidth;
  return stretch > 1;
}

Tween LevelListController::PlayFocusNextButtonSequence(int index) {
  // Hands out the sequence that was started for this button, so a second tap can wait for the same
  // growth.
  if (index == focusedButtonIndex) return focusSequence;
  if (focusedButtonIndex != none) buttons[focusedButtonIndex]->PlayFocusAnimation(false);
  focusedButtonIndex = index;
  return focusSequence = index == none ? Tween() : buttons[index]->PlayFocusAnimation(true);
}

Task<bool> LevelListController::EnterMapFlow() {
  if (!playedButton || !session->outcome || session->outcome->type != Dedoduva::OutcomeType::Win)
    co_return false;
  // CreateButtons has put the focus on the played button, so this is the one after it, a level or
  // the button at the end.
  const int next = focusedButtonIndex + 1;
  {
    // The gate opens again at the end of this block, because CompleteUnlock may wait for a tap.
    const OnLeave blocked = eventSystemService->BlockInput();
    co_await playedButton->PlayStarProgressAnimation(session->outcome->metaProgression);
    if (!session->WasJustUnlocked()) co_return false;
    // The steps wait for one another: the strip arrives, the button grows, and only then does its
    // lock open.
    co_await SnapLevelListToPosition(next);
    co_await PlayFocusNextButtonSequence(next);
    co_await buttons[next]->PlayButtonUnlockAnimation();
  }
  const bool hasTold = co_await buttons[next]->CompleteUnlock();
  // The tutorial points at the button to the next location, and comes after that button has shown
  // its message.
  if (dynamic_cast<SwitchLocationButtonController*>(buttons[next].get())) {
    NextDioramaTutorialInData reached;
    reached.target = &buttons[next]->View().button->Owner();
    tutorialService->TriggerTutorial(reached);
  }
  co_return hasTold;
}

}  // namespace Vexo::Pimlo
