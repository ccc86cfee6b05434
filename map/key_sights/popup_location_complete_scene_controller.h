#pragma once

#include "platform/canvas/text.h"
#include "platform/motion/forward.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupLocationCompleteSceneController congratulates the player on the last key sight of a location. Only its
// button closes it.

class IEventSystemService;
class LocalizationService;

class PopupLocationCompleteSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> title, body;
  Handle<ClickButton> button;
  Handle<Animator> animator;  // It brings the popup in and takes it away.
  float openDelay = 0;        // in seconds
};

class PopupLocationCompleteSceneController final
    : public PopupSceneController<PopupLocationCompleteSceneRoot> {
 public:
  void Inject(Injector& i) override;
  // Ends when the puppets have taken their bow and the popup is hidden.
  Task<> ShowPopup();

 private:
  Tween OpenAnimation() override { return {}; }
  Tween CloseAnimation() override { return {}; }
  void AddListeners() override;
  Task<> WaitToOpen();
  Task<> Close();

  LocalizationService* localizationService = nullptr;
  IEventSystemService* eventSystemService = nullptr;
};

}  // namespace Vexo::Pimlo
