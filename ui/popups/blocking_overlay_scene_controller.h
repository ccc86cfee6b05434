#pragma once

#include "app/scene/scene_controller.h"
#include "platform/async/run.h"

namespace Vexo::Pimlo {

// The blocking overlay covers the screen and stops all touches while the game waits for something outside,
// such as a purchase or a sign-in. RunBehindBlockingOverlay is the usual way to use it.

class ClickButton;
class SceneControllerService;

class BlockingOverlaySceneRoot final : public SceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ClickButton> button;  // covers the screen
};

// The code that waits shows the overlay's root, and hides it again afterwards.
class BlockingOverlaySceneController final : public SceneController<BlockingOverlaySceneRoot> {
 public:
  // The listener is called for every tap. A new one replaces the previous one.
  void SetClickListener(std::function<void()> listener);
  void RemoveListener();
};

// Awaits `work` with the overlay shown and the context set to `Transition`, and restores both on every way
// out. The back key still works, so the screen below may be gone afterwards.
Task<> RunBehindBlockingOverlay(Container* container, std::function<Task<>()> work,
                                std::function<void()> onTap = {});

// Hides the overlay, if it is shown, for as long as the guard lives. Without this the player could not answer
// a popup.
OnLeave LiftBlockingOverlay(const SceneControllerService& sceneControllerService);

}  // namespace Vexo::Pimlo
