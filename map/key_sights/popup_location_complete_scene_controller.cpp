/*
 * Shows a congratulation after a delay and keeps it until its button is pressed. ShowPopup waits,
 * fills in the texts and then asks; the button starts Close, which plays the outro and gives the
 * answer that ShowPopup is waiting for.
 */
#include "map/key_sights/popup_location_complete_scene_controller.h"

#include "app/scene/event_system_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "ui/motion/animator_helpers.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void PopupLocationCompleteSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(title, body, button, animator, openDelay));
}

void PopupLocationCompleteSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(localizationService, eventSystemService);
}

Task<> PopupLocationCompleteSceneController::ShowPopup() {
  co_await lifetime.Own(WaitToOpen());
  sceneRoot->title->SetText(localizationService->GetText(LocaKeys::PopupLocationComplete_Title));
  sceneRoot->body->SetText(localizationService->GetText(LocaKeys::PopupLocationComplete_Body));
  sceneRoot->button->SetText(localizationService->GetText(LocaKeys::PopupLocationComplete_Button_Yes));
  co_await Ask();
}

Task<> PopupLocationCompleteSceneController::WaitToOpen() {
  // The block lasts as long as this scope, so input returns when the delay is over.
  const OnLeave blocked = eventSystemService->BlockInput();
  co_await Seconds(sceneRoot->openDelay);
}

void PopupLocationCompleteSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->button->clicked.Add(listeners, [this] { showing.Run(Close()); });
}

Task<> PopupLocationCompleteSceneController::Close() {
  // Without this, a second press during the outro would start Close again.
  RemoveListeners();
  // CloseAnimation is empty, so the way out has to be played here, before the answer lets the
  // popup go.
  co_await PlayAnimationAndAwait(sceneRoot->animator, "LocationComplete_Outro");
  Answer(PopupResult::Confirmed);
}

}  // namespace Vexo::Pimlo
