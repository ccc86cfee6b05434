#include "ui/popups/blocking_overlay_scene_controller.h"

#include "app/life/game_context_service.h"
#include "app/scene/scene_controller_service.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void BlockingOverlaySceneRoot::Fields(FieldVisitor& f) { f.Each(NAMED(button)); }

void BlockingOverlaySceneController::SetClickListener(std::function<void()> listener) {
  RemoveListener();
  sceneRoot->button->clicked.Add(std::move(listener));
}

void BlockingOverlaySceneController::RemoveListener() { sceneRoot->button->clicked.Clear(); }

Task<> RunBehindBlockingOverlay(Container* container, std::function<Task<>()> work,
                                std::function<void()> onTap) {
  auto* contexts = container->Get<GameContextService>();
  const OnLeave switchBack([contexts, before = contexts->Current()] {
    // A screen that has been reached meanwhile keeps its context.
    if (contexts->Current() == GameContext::Transition) contexts->SwitchContext(before);
  });
  contexts->SwitchContext(GameContext::Transition);

  auto* overlay =
      co_await container->Get<SceneControllerService>()->OpenAsync<BlockingOverlaySceneController>();
  const OnLeave uncover([overlay] {
    if (!overlay->IsSceneInstanceValid()) return;
    overlay->RemoveListener();
    overlay->SetSceneRootActive(false);
  });
  overlay->SetSceneRootActive(true);
  if (onTap) overlay->SetClickListener(std::move(onTap));
  co_await work();
}

OnLeave LiftBlockingOverlay(const SceneControllerService& sceneControllerService) {
  auto* overlay = sceneControllerService.GetActiveSceneController<BlockingOverlaySceneController>();
  if (overlay) overlay->SetSceneRootActive(false);
  return OnLeave([overlay] {
    if (overlay) overlay->SetSceneRootActive(true);
  });
}

}  // namespace Vexo::Pimlo
