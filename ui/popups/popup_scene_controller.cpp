#include "ui/popups/popup_scene_controller.h"

#include <algorithm>

#include "app/core/list_helpers.h"
#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "platform/async/run.h"
#include "platform/canvas/canvas.h"
#include "ui/motion/animations.h"
#include "ui/motion/behaviours.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void PopupSceneRoot::Fields(FieldVisitor& f) {
  UIScreenSceneRoot::Fields(f);
  f.Each(NAMED(background, backgroundButton, closeButton, panel));
}

template <class T>
static void RenewIfOver(Completion<T>& completion) {
  if (completion.IsOver()) completion = Completion<T>();
}

template <class T>
static Task<> EndOf(Task<T> task) {
  co_await task;
}

// A popup may have been loaded before others that are open now.
static void BringToFront(Canvas& canvas) {
  int highest = canvas.GetOrder();
  for (const Canvas* shown : Run::Current().Get<Canvases>().InOrder())
    highest = std::max(highest, shown->GetOrder());
  canvas.SetOrder(highest);
}

Task<PopupResult> PopupBehaviour::Ask(std::function<void()> prepare) {
  return Controller().lifetime.Own(AskInTurn(std::move(prepare)));
}

Task<PopupResult> PopupBehaviour::AskInTurn(std::function<void()> prepare) {
  if (!Controller().IsSceneInstanceValid()) throw Cancelled();
  while (isAsked || timesOnStack > 0) co_await NextFrame();
  isAsked = true;
  const OnLeave done([this] { isAsked = false; });
  if (prepare) prepare();
  RenewIfOver(hidden);
  const Task<PopupResult> answer = hidden.Wait();
  Show();
  co_return co_await answer;
}

void PopupBehaviour::Answer(PopupResult answer) {
  if (isClosing) return;
  result = answer;
  Hide();
}

void PopupBehaviour::Show() {
  InterruptClosing();
  result = PopupResult::Undefined;
  Controller().lifetime.Run(ShowAndAwait());
}

Task<> PopupBehaviour::ShowAndAwait() {
  InterruptClosing();
  transition.End();
  RenewIfOver(hidden);
  RenewIfOver(showAnimation);
  const Task<bool> opened = showAnimation.Wait();
  transition.Run(PlayOpening());
  return EndOf(opened);
}

Task<> PopupBehaviour::PlayOpening() {
  const int removalsBefore = removals;
  soundService->Play(UiSoundKeys::SfxOpenPopup);
  Controller().SetSceneRootActive(true);
  if (PopupRoot().canvas) BringToFront(*PopupRoot().canvas);
  timesOnStack++;
  popupStackService->AddToStack(*this);
  co_await OpenAnimation().On(transition);
  if (removals == removalsBefore && !isBackButtonActive) AddListeners();
  showAnimation.TrySet(true);
}

void PopupBehaviour::Hide() { Controller().lifetime.Run(HideAndAwait()); }

Task<> PopupBehaviour::HideAndAwait() {
  if (timesOnStack == 0 && !Controller().IsSceneRootActive()) return {};
  RenewIfOver(hidden);
  const Task<PopupResult> closed = hidden.Wait();
  if (!std::exchange(isClosing, true)) {
    transition.End();
    showAnimation.TrySet(false);
    transition.Run(PlayClosing());
  }
  return EndOf(closed);
}

Task<> PopupBehaviour::PlayClosing() {
  soundService->Play(UiSoundKeys::SfxClosePopup);
  RemoveListeners();
  co_await CloseAnimation().On(transition);
  hidden.TrySet(result);
  Dispose();
  if (timesOnStack == 0) Controller().SetSceneRootActive(false);  // unless a listener has shown it again
}

// Stops a closing. Tasks that wait for it continue, and get the answer that was given.
void PopupBehaviour::InterruptClosing() {
  if (!std::exchange(isClosing, false)) return;
  transition.End();
  hidden.TrySet(result);
}

void PopupBehaviour::Dispose() {
  isClosing = false;
  transition.End();
  showing.End();
  showAnimation.TryFail(Cancelled());
  hidden.TryFail(Cancelled());
  RemoveListeners();
  for (int times = std::exchange(timesOnStack, 0); times > 0; times--)
    popupStackService->RemoveFromStack(*this);
}

void PopupBehaviour::AddListeners() {
  isBackButtonActive = true;
  const PopupSceneRoot& root = PopupRoot();
  if (root.backgroundButton) root.backgroundButton->clicked.Add([this] { OnClosePopup(); });
  if (root.closeButton) root.closeButton->clicked.Add([this] { OnClosePopup(); });
}

void PopupBehaviour::RemoveListeners() {
  removals++;
  isBackButtonActive = false;
  listeners.End();
  const PopupSceneRoot& root = PopupRoot();
  if (root.closeButton) root.closeButton->clicked.Clear();
  if (root.backgroundButton) root.backgroundButton->clicked.Clear();
}

bool PopupBehaviour::CanBeClosed() const {
  const PopupSceneRoot& root = PopupRoot();
  return (root.closeButton && root.closeButton->Owner().IsActive()) ||
         (root.backgroundButton && root.backgroundButton->IsEnabled());
}

void PopupBehaviour::OnClosePopup() {
  if (CanBeClosed()) Answer(PopupResult::Cancelled);
}

bool PopupBehaviour::OnBackButtonPressed() {
  if (isBackButtonActive && CanBeClosed()) OnClosePopup();
  return true;
}

Tween PopupBehaviour::OpenAnimation() {
  const PopupSceneRoot& root = PopupRoot();
  const Tween opening = Sequence();
  opening.Insert(0.075f, DoMoveIn(root.panel, {3, 0}, 0.5f));
  opening.Insert(0.325f, ShowAnimatedElements());
  if (root.background) {
    root.background->SetAlpha(0);
    opening.Insert(0, DOFade(root.background, true));
  }
  return opening;
}

Tween PopupBehaviour::CloseAnimation() {
  const PopupSceneRoot& root = PopupRoot();
  return Sequence()
      .Insert(0.075f, DoMoveOut(root.panel, {3, 0}, 0.3f))
      .Insert(0.075f, HideAnimatedElements())
      .Insert(0, DOFade(root.background, false));
}

Tween PopupBehaviour::ShowAnimatedElements() {
  const Tween elements = Sequence();
  for (std::size_t i = 0; i < animatedElements.size(); i++)
    elements.Insert(static_cast<float>(i) * 0.075f, DoShow(animatedElements[i], 0.125f));
  return elements;
}

Tween PopupBehaviour::HideAnimatedElements() {
  const Tween elements = Sequence();
  for (const Handle<Object>& element : animatedElements) elements.Insert(0, DoHide(element, 0.1f));
  return elements;
}

void PopupBehaviour::AddAnimatedElement(const ClickButton& button) {
  TryAddSingle(animatedElements, &button.Owner());
}

Object* PopupBehaviour::HighlightCloseButton(bool highlight) {
  const Handle<ClickButton>& button = PopupRoot().closeButton;
  if (!button) return nullptr;
  if (auto* particles = button->Owner().FindBelow<ParticleHighlight>()) particles->Highlight(highlight);
  return &button->Owner();
}

void FullScreenPopupSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(animationTarget, overlayBackground, showAnimationClip, hideAnimationClip));
}

Tween PlayFullScreenClip(const FullScreenPopupSceneRoot& root, bool show) {
  return DoPlayAnimation(root.animationTarget, show ? root.showAnimationClip : root.hideAnimationClip,
                         show ? 0.3f : 0.2f);
}

}  // namespace Vexo::Pimlo
