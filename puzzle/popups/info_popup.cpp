/*
 * Explains the stars in a popup of its own: a tap on the button creates a command, which opens the
 * scene, calls `Init` for the texts and then awaits `ShowAndAwait`.
 */
#include "puzzle/popups/info_popup.h"

#include "app/scene/scene_controller_service.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"

namespace Vexo::Pimlo {

void PopupInfoSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(starsInfoPanel));
}

void PopupInfoSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(localizationService);
}

void PopupInfoSceneController::Init(InfoType infoType) {
  // `Star` is the one kind that has a panel here, so another value is refused before a text is
  // touched.
  if (infoType != InfoType::Star) throw OutOfRange("infoType");
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
}

Task<> PopupInfoSceneController::ShowAndAwait() {
  // Hidden first, or the panel would be seen while the base opens the popup.
  sceneRoot->starsInfoPanel->SetActive(false);
  co_await PopupBehaviour::ShowAndAwait();
  sceneRoot->starsInfoPanel->SetActive(true);
}

Task<> LoadPopupInfoCommandAsync::ExecuteInternal() {
  auto* popup = co_await sceneControllerService->OpenAsync<PopupInfoSceneController>();
  popup->Init(infoType);
  co_await popup->ShowAndAwait();
}

void InfoButtonView::Fields(FieldVisitor& f) { f.Each(NAMED(button, infoType)); }

void InfoButtonView::AddListeners(Lifetime& listeners) {
  button->clicked.Add(listeners, [this] {
    container->Create<LoadPopupInfoCommandAsync>()->Init(infoType).Execute().Detach();
  });
}

}  // namespace Vexo::Pimlo
