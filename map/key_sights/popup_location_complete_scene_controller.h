#pragma once

#include "platform/canvas/text.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Platform {
class Animator;
}

namespace Vexo::Pimlo {

// PopupLocationCompleteSceneController congratulates the player on the last key sight of a location. Only its
// button closes it.

class IEventSystemService;
class LocalizationService;

class PopupLocationCompleteSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Text> title, body;
  Platform::Handle<ClickButton> button;
  Platform::Handle<Platform::Animator> animator;  // It brings the popup in and takes it away.
  float openDelay = 0;                            // in seconds
};

class PopupLocationCompleteSceneController final
    : public PopupSceneController<PopupLocationCompleteSceneRoot> {
 public:
  void Inject(Platform::Injector& i) override;
  // Ends when the puppets have taken their bow and the popup is hidden.
  Platform::Task<> ShowPopup();

 private:
  Platform::Tween OpenAnimation() override { return {}; }
  Platform::Tween CloseAnimation() override { return {}; }
  void AddListeners() override;
  Platform::Task<> WaitToOpen();
  Platform::Task<> Close();

  LocalizationService* localizationService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
};

}  // namespace Vexo::Pimlo
