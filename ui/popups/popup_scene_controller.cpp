#include "ui/popups/popup_scene_controller.h"

#include "app/core/list_helpers.h"
#include "app/sound/sound_keys.h"
#include "app/sound/sound_service.h"
#include "ui/motion/animations.h"
#include "ui/motion/behaviours.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

using namespace Platform;

void PopupSceneRoot::Fields(FieldVisitor& f) {
  UIScreenSceneRoot::Fields(f);
  f("background", background);
  f("backgroundButton", backgroundButton);
  f("closeButton", closeButton);
  f("panel", panel);
}

void PopupBehaviour::Show() {
  result = PopupResult::Undefined;
  ShowAndAwait().Detach();
}

Task<> PopupBehaviour::ShowAndAwait() {
  showAnimation = Completion<bool>();
  const int removalsBefore = removals;
  soundService->Play(UiSoundKeys::SfxOpenPopup);
  closeButtonSequence.Kill();
  ShowRoot(true);
  popupStackService->AddToStack(*this);
  co_await OpenAnimation();
  if (removals != removalsBefore) co_return;
  AddListeners();
  showAnimation.TrySet(true);
}

void PopupBehaviour::Hide() { HideAndAwait().Detach(); }

Task<> PopupBehaviour::HideAndAwait() {
  soundService->Play(UiSoundKeys::SfxClosePopup);
  RemoveListeners();
  co_await CloseAnimation();
  Dispose();
  ShowRoot(false);
}

void PopupBehaviour::Dispose() {
  RemoveListeners();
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
  if (!CanBeClosed()) return;
  result = PopupResult::Cancelled;
  Hide();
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
  closeButtonSequence = Sequence();
  for (const Handle<Object>& element : animatedElements) closeButtonSequence.Insert(0, DoHide(element, 0.1f));
  return closeButtonSequence;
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
  f("animationTarget", animationTarget);
  f("overlayBackground", overlayBackground);
  f("showAnimationClip", showAnimationClip);
  f("hideAnimationClip", hideAnimationClip);
}

Tween PlayFullScreenClip(const FullScreenPopupSceneRoot& root, bool show) {
  return DoPlayAnimation(root.animationTarget, show ? root.showAnimationClip : root.hideAnimationClip,
                         show ? 0.3f : 0.2f);
}

}  // namespace Vexo::Pimlo
