#include "ui/popups/popup_toast_scene_controller.h"

#include "app/scene/scene_controller_service.h"
#include "app/text/localization_service.h"
#include "platform/canvas/text.h"
#include "platform/motion/animator.h"

namespace Vexo::Pimlo {

void PopupToastSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(text, text2, animator));
}

void PopupToastSceneRoot::ReceiveClipEvent(const ClipEvent& event) {
  if (event.function == "AnimationFinished") animationFinished.Raise();
}

void PopupToastSceneController::Inject(Injector& i) {
  PopupSceneController::Inject(i);
  i(localizationService);
}

Task<> PopupToastSceneController::ShowAndAwait(std::string textKey, std::string textKey2) {
  sceneRoot->text->SetText(localizationService->GetText(textKey));
  if (!textKey2.empty()) sceneRoot->text2->SetText(localizationService->GetText(textKey2));
  co_await ShowAndAwait();
  sceneRoot->animator->SetFlag("SecondText", !textKey2.empty());
}

Tween PopupToastSceneController::OpenAnimation() {
  if (sceneRoot->animationFinished.Count() == 0)
    sceneRoot->animationFinished.Add([this] { OnAnimationFinished(); });
  sceneRoot->animator->SetTrigger("Start");
  return Sequence();
}

void PopupToastSceneController::OnAnimationFinished() {
  if (sceneRoot->animator->IsPending("Start")) return;  // the next toast is about to begin
  Dispose();
  SetSceneRootActive(false);
}

Task<> ShowToast(SceneControllerService* sceneControllerService, std::string_view textKey) {
  const std::string key(textKey);
  auto* toast = co_await sceneControllerService->OpenAsync<PopupToastSceneController>();
  co_await toast->ShowAndAwait(key);
}

}  // namespace Vexo::Pimlo
