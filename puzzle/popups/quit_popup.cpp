/*
 * Takes the running level's goals into the quit popup and turns a tap into an answer. `AskToQuit`
 * prepares the texts, the cheat button and the goals panel before `Ask` takes over, and the
 * listeners pass the player's choice to `Answer`.
 */
#include "puzzle/popups/quit_popup.h"

#include "app/config/app_info.h"
#include "app/text/localization_service.h"
#include "app/text/localized.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

void PopupQuitDedoduvaSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(goalsPanelView, quitButton, cheatWinButton));
}

void PopupQuitDedoduvaSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(appInfo, localizationService);
}

Task<PopupResult> PopupQuitDedoduvaSceneController::AskToQuit(const std::vector<GoalController>& goals) {
  const PopupQuitDedoduvaSceneRoot& root = *sceneRoot;
  LocalizeTexts(root.Owner(), *localizationService);
  // Set anew on each call: without debug mode the button is hidden, and with it the tap that
  // answers `Other`.
  root.cheatWinButton->Owner().SetActive(appInfo->IsDebugMode());
  GoalsPanelController::Init(*root.goalsPanelView, goals);
  AddAnimatedElement(*root.quitButton);
  return Ask();
}

void PopupQuitDedoduvaSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->quitButton->clicked.Add(listeners, [this] { Answer(PopupResult::Confirmed); });
  sceneRoot->cheatWinButton->clicked.Add(listeners, [this] { Answer(PopupResult::Other); });
}

}  // namespace Vexo::Pimlo
