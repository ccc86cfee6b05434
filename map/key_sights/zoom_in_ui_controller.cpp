/*
 * Drives the overlay of a zoomed-in key sight: its parts slide in and out, and arrows or swipes
 * lead to other unlocked key sights. Init records where the parts belong, SetKeySight chooses what
 * is shown, and Show and Hide run the motion, so they must be called in that order. `listeners`
 * holds the input handlers and `transition` the running motion; each is ended before a new phase
 * begins, so that two phases do not overlap. The close button only raises `closing`, and whoever
 * listens has to call Hide.
 */
#include "map/key_sights/zoom_in_ui_controller.h"

#include <algorithm>

#include "app/scene/event_system_service.h"
#include "app/text/localization_service.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "map/diorama/map_input_receiver.h"
#include "map/key_sights/key_sight_controller.h"
#include "platform/canvas/canvas.h"
#include "platform/motion/moves.h"
#include "state/levels/dedoduva_session.h"
#include "ui/widgets/milestone_progress_bar.h"

namespace Vexo::Pimlo {

static constexpr float slideSeconds = 0.5f;
static constexpr float shortestSwipe = 0.05f;  // a share of the screen's width

void ZoomInUIView::Fields(FieldVisitor& f) {
  f.Each(NAMED(root, inputReceiver, closeButton, arrowLeft, arrowRight, arrowParent, labelParent, label,
               topBackground, bottomBackground, challengeButton, challengeProgress));
}

Tween ZoomInUIController::Sliding::In() const {
  // The part jumps to its hidden place when the tween is built, not when it starts. It is thus
  // already out of the way during the delay of an opening.
  object->SetAnchoredPosition(hidden);
  return SlideTo(object, shown, slideSeconds).Ease(Ease::OutSine);
}

Tween ZoomInUIController::Sliding::Out() const {
  return SlideTo(object, hidden, slideSeconds).Ease(Ease::OutSine);
}

void ZoomInUIController::Inject(Injector& i) {
  i(mapCamera, keySightControllerProvider, localizationService, eventSystemService, tutorialService);
  challengeButton.Inject(i);
}

void ZoomInUIController::Init(ZoomInUIView& zoomInView) {
  view = &zoomInView;
  view->root->SetActive(false);
  const auto sliding = [](TweenTarget part, Vec2 mirror) {
    // Negating one coordinate gives the hidden place. With the mirror {1, -1}, a label at (0, -80)
    // hides at (0, 80); with {-1, 1}, an arrow at (60, 0) hides at (-60, 0).
    return Sliding{part.object, part->AnchoredPosition(), Scale(part->AnchoredPosition(), mirror)};
  };
  const Vec2 vertically{1, -1}, horizontally{-1, 1};
  label = sliding(view->labelParent, vertically);
  closeButton = sliding(view->closeButton, vertically);
  top = sliding(view->topBackground, vertically);
  bottom = sliding(view->bottomBackground, vertically);
  arrowLeft = sliding(view->arrowLeft, horizontally);
  arrowRight = sliding(view->arrowRight, horizontally);
}

// The parts must be put back, because the scene is reused and the next `Init` reads their places again.
void ZoomInUIController::Dispose() {
  listeners.End();
  transition.End();
  current = nullptr;
  for (const Sliding* part : {&label, &closeButton, &top, &bottom, &arrowLeft, &arrowRight})
    if (part->object) part->object->SetAnchoredPosition(part->shown);
}

void ZoomInUIController::SetKeySight(KeySightController& keySight, bool isJustUnlocked,
                                     const DedoduvaSession* session) {
  current = &keySight;
  justUnlocked = isJustUnlocked;
  // Without a session there is no new medal, so moving to a neighbour, which passes null, also
  // clears a medal animation that has not been played.
  hasNewMedal = session && session->ProgressDelta() > 0;
  ChallengeLevel& challenge = keySight.Challenge();
  challengeButton.UpdateButton(*view->challengeButton, challenge, session);
  view->challengeProgress->Init(challenge.MaxMedals(), challenge.Medals(), challenge.GetKeyNumber());
}

void ZoomInUIController::Show(float delay) {
  // Ends a closing or a move that is still under way, which would otherwise pull the same parts
  // the other way.
  transition.End();
  transition.Run(Open(delay));
}

Task<> ZoomInUIController::Open(float delay) {
  view->root->SetActive(true);
  UpdateLabelAndArrows();
  AddListeners();
  {
    // The handlers are already attached, so this block is what keeps touches out while the parts
    // slide. The inner scope lifts it before the medals and the tutorial start.
    const OnLeave blocked = eventSystemService->BlockInput();
    co_await OpenAnimation(delay).On(transition);
  }
  // The flag is cleared as it is read, so another Show without a new SetKeySight does not repeat
  // the medals.
  if (std::exchange(hasNewMedal, false)) challengeButton.PlayMedalsAnimation();
  zoomedIn.Raise();
  KeysightTutorialInData opened;
  opened.challengeLevel = &current->Challenge();
  tutorialService->TriggerTutorial(opened);
}

Tween ZoomInUIController::OpenAnimation(float delay) {
  // The parts come in two waves. With a delay of 1, the label and both backgrounds start to slide
  // at 1 second, and the close button, the arrows and the challenge button follow at 1.25. The top
  // background slides in the first wave but fades in with the second.
  const float later = delay + 0.25f;
  view->topBackground->SetAlpha(0);
  view->bottomBackground->SetAlpha(0);
  return Sequence()
      .Insert(delay, label.In())
      .Insert(delay, top.In())
      .Insert(delay, bottom.In())
      .Insert(delay, FadeTo(view->bottomBackground, 1, slideSeconds))
      .Insert(later, FadeTo(view->topBackground, 1, slideSeconds))
      .Insert(later, closeButton.In())
      .Insert(later, arrowLeft.In())
      .Insert(later, arrowRight.In())
      .Insert(later, challengeButton.PlayShowAnimation());
}

Tween ZoomInUIController::Hide() {
  // Handlers go first, so that no arrow or swipe can start a move while the view closes.
  listeners.End();
  transition.End();
  const Tween hiding = Sequence();
  for (const Sliding* part : {&label, &closeButton, &top, &bottom, &arrowLeft, &arrowRight})
    hiding.Insert(0, part->Out());
  return hiding.Insert(0, FadeTo(view->topBackground, 0, slideSeconds))
      .Insert(0, FadeTo(view->bottomBackground, 0, slideSeconds))
      .Insert(0, challengeButton.PlayHideAnimation())
      .AppendCall([this] { view->root->SetActive(false); })
      .On(transition);
}

void ZoomInUIController::AddListeners() {
  // AddListeners runs again after each move; dropping the old handlers keeps one click from
  // counting twice.
  listeners.End();
  view->closeButton->clicked.Add(listeners, [this] { closing.Raise(); });
  view->arrowLeft->clicked.Add(listeners, [this] { MoveToNeighbour(-1); });
  view->arrowRight->clicked.Add(listeners, [this] { MoveToNeighbour(1); });
  // A new drag forgets the old starting point, and OnMove then takes its first `from` as the new
  // one.
  view->inputReceiver->beginMove.Add(listeners, [this] { swipeStart.reset(); });
  view->inputReceiver->move.Add(listeners, [this](Vec2 from, Vec2 to) { OnMove(from, to); });
}

void ZoomInUIController::UpdateLabelAndArrows() {
  static constexpr float faint = 0.2f;
  view->label->SetText(localizationService->GetText(current->Config().id));
  // The arrows vanish when there is nowhere to go on either side. If just one side is blocked, its
  // arrow stays but turns faint.
  view->arrowParent->SetActive(Neighbour(-1) || Neighbour(1));
  view->arrowLeft->GetImage()->SetAlpha(Neighbour(-1) ? 1 : faint);
  view->arrowRight->GetImage()->SetAlpha(Neighbour(1) ? 1 : faint);
}

KeySightController* ZoomInUIController::Neighbour(int direction) const {
  const auto& all = keySightControllerProvider->KeySightControllers();
  const auto here = std::ranges::find(all, current, [](const auto& each) { return each.get(); });
  // Locked key sights are skipped and the ends do not wrap around. If only the entries 0 and 2 are
  // unlocked, direction 1 from 0 gives 2, and direction 1 from 2 gives null.
  for (auto i = here - all.begin() + direction; i >= 0 && i < std::ssize(all); i += direction)
    if (all[i]->IsUnlocked()) return all[i].get();
  return nullptr;
}

void ZoomInUIController::OnMove(Vec2 from, Vec2 to) {
  if (!swipeStart) swipeStart = from.x;
  // Measures from the start of the drag, so small steps add up. On a screen 1000 wide, moves from
  // 500 to 480, 460 and 440 give -0.02, -0.04 and -0.06; the last passes the threshold and, being
  // leftward, leads to the next key sight.
  const float swipe = (to.x - *swipeStart) / Run::Current().Get<Canvases>().ScreenSize().x;
  if (std::abs(swipe) >= shortestSwipe) MoveToNeighbour(swipe < 0 ? 1 : -1);
}

void ZoomInUIController::MoveToNeighbour(int direction) {
  KeySightController* next = Neighbour(direction);
  if (!next) return;
  // One drag can report many moves past the threshold. Dropping the handlers here lets just the
  // first of them switch, until the callback adds them again.
  listeners.End();
  Sequence().Append(label.Out()).Join(challengeButton.PlayHideAnimation()).On(transition);
  mapCamera->AnimateSwitch(next->CameraFocus(), [this, next, hidden = transition.Token()] {
    // The key sight is set even if the move was cancelled, because the camera has switched to it
    // by then. The check after it keeps a cancelled move from sliding parts back into a view that
    // is closing or opening anew.
    SetKeySight(*next, false, nullptr);
    if (hidden.IsCancelled()) return;
    transition.End();
    UpdateLabelAndArrows();
    AddListeners();
    Sequence().Append(label.In()).Join(challengeButton.PlayShowAnimation()).On(transition);
  });
}

}  // namespace Vexo::Pimlo
