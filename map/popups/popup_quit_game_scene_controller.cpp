#include "map/popups/popup_quit_game_scene_controller.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/device/phone.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void PopupQuitGameSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(title, description, quitGameButton));
}

void PopupQuitGameSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(localizationService, phone);
}

void PopupQuitGameSceneController::Show() {
  sceneRoot->title->SetText(localizationService->GetText(LocaKeys::PopupQuitGame_Title));
  sceneRoot->description->SetText(localizationService->GetText(LocaKeys::PopupQuitGame_Body));
  sceneRoot->closeButton->SetText(localizationService->GetText(LocaKeys::General_Button_No));
  sceneRoot->quitGameButton->SetText(localizationService->GetText(LocaKeys::General_Button_Yes));
  PopupSceneController::Show();
}

void PopupQuitGameSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->quitGameButton->clicked.Add(listeners, [this] {
    RemoveListeners();
    phone->Quit();
  });
}

}  // namespace Vexo::Pimlo
