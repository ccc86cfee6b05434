#pragma once

#include "platform/canvas/text.h"
#include "platform/device/forward.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupQuitGameSceneController asks whether to end the application, when the back key has nothing else to
// close.

class LocalizationService;

// The close button of this popup is the one that says "No".
class PopupQuitGameSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> title, description;
  Handle<ClickButton> quitGameButton;
};

class PopupQuitGameSceneController final : public PopupSceneController<PopupQuitGameSceneRoot> {
 public:
  void Inject(Injector& i) override;
  void Show() override;

 private:
  void AddListeners() override;

  LocalizationService* localizationService = nullptr;
  Phone* phone = nullptr;
};

}  // namespace Vexo::Pimlo
