/*
 * Places interface elements over points of the diorama. The root controller copies templates under
 * one parent, owns the element controllers and passes camera moves on to them. An element keeps
 * its world position and an offset on the canvas, and computes its place from both whenever the
 * camera or the offset changes. Messages use that offset to stay on the screen and to rise.
 */
#include "map/key_sights/floating_ui_controller.h"

#include <algorithm>

#include "app/sound/sound_service.h"
#include "map/diorama/map_camera_scene_controller.h"
#include "platform/canvas/canvas.h"
#include "platform/canvas/text.h"
#include "platform/motion/moves.h"
#include "platform/world/camera.h"

namespace Vexo::Pimlo {

void FloatingUiController::Init(FloatingUiRootView& view, MapCameraSceneController& mapCamera) {
  // Removes the elements and the camera subscription of an earlier call, so that Init can be
  // repeated.
  Dispose();
  root = &view;
  camera = &mapCamera.Camera();
  mapCamera.cameraMoved.Add(lifetime, [this] {
    for (const auto& element : elements) element->UpdatePosition();
  });
}

void FloatingUiController::Dispose() {
  lifetime.End();
  // The list is emptied before the elements are disposed, so a second call finds nothing left to
  // destroy.
  for (const auto& element : std::exchange(elements, {})) element->Dispose();
}

void FloatingUiController::Add(std::shared_ptr<FloatingElementController> element,
                               const Template& elementTemplate) {
  Object& view = Copy(elementTemplate, &root->Owner());
  SetSoundServiceOnThisAndInChildren(view, *soundService);
  // The element gets its object and camera before it joins the list, because a camera move updates
  // every element in the list.
  element->InitElement(view, *camera);
  elements.push_back(std::move(element));
}

void FloatingUiController::Show(bool isVisible) {
  for (const auto& element : elements) element->Show(isVisible);
}

void FloatingElementController::InitElement(Object& view, Camera& mapCamera) {
  element = &view;
  camera = &mapCamera;
  // The canvas is searched for among the ancestors, so the object must already be under the root.
  canvas = view.FindAbove<Canvas>();
  view.SetActive(false);
}

void FloatingElementController::Dispose() {
  // The tween goes first, since its callbacks use the object that is destroyed next.
  animationTween.Kill();
  if (element) Destroy(*element);
}

// The camera reports no moves while it flies, so the element follows it by itself meanwhile.
void FloatingElementController::Show(bool isVisible) {
  // The earlier animation is finished before the object is activated and scaled, so a hide that
  // was under way cannot undo this show.
  animationTween.Complete();
  if (isVisible) {
    element->SetActive(true);
    element->SetLocalScale(0);
    animationTween = Sequence().Append(ScaleTo(element, 1, 0.4f).Ease(Ease::OutBack));
  } else {
    animationTween =
        Sequence().Append(ScaleTo(element, 0, 0.2f)).AppendCall([this] { element->SetActive(false); });
  }
  animationTween.OnUpdate([this] { UpdatePosition(); }).On(element.Get());
}

void FloatingElementController::SetWorldPosition(Vec3 position) {
  worldPosition = position;
  UpdatePosition();
}

void FloatingElementController::UpdatePosition() {
  element->SetAnchoredPosition(WorldToCanvasPosition(worldPosition) + screenOffset);
}

Vec2 FloatingElementController::WorldToCanvasPosition(Vec3 position) const {
  // Screen coordinates become canvas units: at a scale of 2, the screen point (400, 600) becomes
  // (200, 300).
  return camera->WorldToScreen(position).XY() / canvas->Scale();
}

void MessageView::Fields(FieldVisitor& f) { f.Each(NAMED(text, canvasGroup)); }

void MessageController::ShowMessage(std::string message, Vec3 position, const SafeZone& safeZone) {
  static constexpr Vec2 padding{20, 40}, animationHeightOffset{0, 32};
  const MessageView& view = *element->Get<MessageView>();
  animationTween.Kill();
  element->SetActive(true);
  view.text->SetText(std::move(message));
  view.canvasGroup->SetAlpha(1);

  const Vec2 wanted = WorldToCanvasPosition(position);
  // The centre of the message is kept half its size plus the padding away from the edges. A
  // message of 200 by 100 has low at (120, 90), and in a zone of 1000 by 2000 high is (880, 1910).
  // A wanted point of (950, 500) is moved to (880, 500), which gives an offset of (-70, 0). If the
  // message is too large for the zone, low wins over high.
  const Vec2 low = element->Size() / 2 + padding, high = safeZone.RectTransform().Size() - low;
  screenOffset =
      Vec2{std::max(low.x, std::min(wanted.x, high.x)), std::max(low.y, std::min(wanted.y, high.y))} - wanted;
  SetWorldPosition(position + Vec3{0, 1, 0});
  const auto lift = [this](Vec2 offset) {
    screenOffset = offset;
    UpdatePosition();
  };
  // The message rises by 32 units in 2 seconds. The fade starts after 1 second and takes 1 second,
  // so both end together before the object is hidden. The camera can turn meanwhile, as each step
  // computes the position again.
  animationTween = Sequence()
                       .Append(TweenBetween(screenOffset, screenOffset + animationHeightOffset, 2, lift))
                       .Insert(1, FadeTo(view.canvasGroup, 0, 1))
                       .AppendCall([this] { element->SetActive(false); })
                       .On(element.Get());
}

void MessageController::Show(bool isVisible) {
  if (isVisible) return;
  // The message disappears at once, without the shrinking of other elements, and its tween must
  // not go on changing a hidden object.
  animationTween.Kill();
  element->SetActive(false);
}

}  // namespace Vexo::Pimlo
