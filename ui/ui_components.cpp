/*
 * Registers the click controls, the localized image and text, the scene roots of screens and
 * popups, and the sound manager, with one call for each type, so that documents can use them.
 */
#include "ui/ui_components.h"

#include "app/text/localized.h"
#include "ui/popups/popup_message_scene_controller.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void RegisterUiComponents() {
  using Platform::RegisterComponent;
  RegisterComponent<ClickButton>();
  RegisterComponent<ClickSlider>();
  RegisterComponent<ClickToggle>();
  RegisterComponent<FullScreenPopupSceneRoot>();
  RegisterComponent<LocalizedImage>();
  RegisterComponent<LocalizedText>();
  RegisterComponent<PopupMessageSceneRoot>();
  RegisterComponent<PopupSceneRoot>();
  RegisterComponent<SceneRoot>();
  RegisterComponent<SoundManager>();
  RegisterComponent<UIScreenSceneRoot>();
}

}  // namespace Vexo::Pimlo
