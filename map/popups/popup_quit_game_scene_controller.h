#pragma once

#include "platform/canvas/text.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Platform {
class Phone;
}

namespace Vexo::Pimlo {

// PopupQuitGameSceneController asks whether to end the application, when the back key has nothing else to
// close.

class LocalizationService;

// The close button of this popup is the one that says "No".
class PopupQuitGameSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Text> title, description;
  Platform::Handle<ClickButton> quitGameButton;
};

class PopupQuitGameSceneController final : public PopupSceneController<PopupQuitGameSceneRoot> {
 public:
  void Inject(Platform::Injector& i) override;
  void Show() override;

 private:
  void AddListeners() override;

  LocalizationService* localizationService = nullptr;
  Platform::Phone* phone = nullptr;
};

}  // namespace Vexo::Pimlo
