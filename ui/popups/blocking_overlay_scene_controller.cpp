#include "ui/popups/blocking_overlay_scene_controller.h"

#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

using namespace Platform;

void BlockingOverlaySceneRoot::Fields(FieldVisitor& f) { f("button", button); }

void BlockingOverlaySceneController::SetClickListener(std::function<void()> listener) {
  RemoveListener();
  sceneRoot->button->clicked.Add(std::move(listener));
}

void BlockingOverlaySceneController::RemoveListener() { sceneRoot->button->clicked.Clear(); }

}  // namespace Vexo::Pimlo
