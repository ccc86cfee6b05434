#pragma once

#include "app/scene/scene_controller.h"
#include "platform/async/run.h"

namespace Vexo::Pimlo {

class ClickButton;
class SceneControllerService;

class BlockingOverlaySceneRoot final : public SceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<ClickButton> button;  // covers the screen
};

// Keeps touches from everything while something outside of the game is being waited for: a purchase, a
// sign-in. Whoever waits shows its root and hides it again.
class BlockingOverlaySceneController final : public SceneController<BlockingOverlaySceneRoot> {
 public:
  // Told of every tap; a later listener takes the place of the earlier.
  void SetClickListener(std::function<void()> listener);
  void RemoveListener();
};

// Awaits `work` behind the overlay and in the context `Transition`, and puts both back on every way out. The
// back key still gets through, so the screen below may be gone afterwards.
Platform::Task<> RunBehindBlockingOverlay(Platform::Container* container,
                                          std::function<Platform::Task<>()> work,
                                          std::function<void()> onTap = {});

// Hides the overlay, if it is up, for as long as the guard lives. A popup cannot be answered otherwise.
Platform::OnLeave LiftBlockingOverlay(const SceneControllerService& sceneControllerService);

}  // namespace Vexo::Pimlo
