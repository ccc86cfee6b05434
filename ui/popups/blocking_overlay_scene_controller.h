#pragma once

#include "app/scene/scene_controller.h"

namespace Vexo::Pimlo {

class ClickButton;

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

}  // namespace Vexo::Pimlo
