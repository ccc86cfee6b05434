#include "account/settings/popup_settings_scene_controller.h"

#include "account/settings/language_panel.h"
#include "account/settings/main_panel.h"
#include "app/config/app_info.h"
#include "app/text/localized.h"
#include "state/seams/navigator.h"
#include "state/seams/tutorial_service.h"
#include "ui/motion/animations.h"

namespace Vexo::Pimlo {

void PopupSettingsSceneRoot::Fields(FieldVisitor& f) {
  FullScreenPopupSceneRoot::Fields(f);
  f.Each(NAMED(backButton, debugButton, mainPanel, languagePanel));
}

void PopupSettingsSceneController::Inject(Injector& i) {
  PopupSceneController::Inject(i);
  i(container, appInfo, localizationService, tutorialService, navigator);
}

void PopupSettingsSceneController::Show() {
  RemoveListeners();
  showing.End();
  tutorialService->SetHiddenCurrentTutorial(true);
  LocalizeTexts(sceneRoot->Owner(), *localizationService);
  sceneRoot->debugButton->Owner().SetActive(appInfo->IsDebugMode());
  sceneRoot->backButton->Owner().SetActive(false);
  sceneRoot->closeButton->Owner().SetActive(true);
  InitPanels();
  PopupSceneController::Show();
}

void PopupSettingsSceneController::InitPanels() {
  mainPanelController = container->Create<MainPanelController>();
  mainPanelController->Init(*sceneRoot->mainPanel);
  mainPanelController->showLanguages.Add([this] { SwitchPanel(*languagePanelController); });
  mainPanelController->Panel().SetActive(true);
  mainPanelController->Panel().SetAnchoredPosition({});

  languagePanelController = container->Create<LanguagePanelController>();
  languagePanelController->Init(*sceneRoot->languagePanel);
  languagePanelController->Panel().SetActive(false);
  activePanelController = mainPanelController.get();
}

void PopupSettingsSceneController::Dispose() {
  PopupSceneController::Dispose();
  activePanelController = nullptr;
  mainPanelController = nullptr;
  languagePanelController = nullptr;
}

Tween PopupSettingsSceneController::ShowAnimatedElements() {
  return mainPanelController->PlayCards(true)
      .Insert(0.3f, DoShow(sceneRoot->closeButton, 0.125f))
      .Insert(0.375f, DoShow(sceneRoot->debugButton, 0.125f));
}

Tween PopupSettingsSceneController::HideAnimatedElements() {
  if (!mainPanelController) return {};
  return mainPanelController->PlayCards(false)
      .Insert(0, DoHide(sceneRoot->closeButton, 0.1f))
      .Insert(0.075f, DoHide(sceneRoot->debugButton, 0.1f));
}

void PopupSettingsSceneController::AddListeners() {
  activePanelController->AddListeners(panelListeners);
  sceneRoot->backButton->clicked.Add(listeners, [this] { OnClosePopup(); });
  sceneRoot->debugButton->clicked.Add(listeners, [this] { showing.Run(navigator->OpenDebugMenu()); });
  PopupSceneController::AddListeners();
}

void PopupSettingsSceneController::RemoveListeners() {
  PopupSceneController::RemoveListeners();
  panelListeners.End();
}

bool PopupSettingsSceneController::IsOnMainPanel() const {
  return activePanelController == mainPanelController.get();
}

// The base class ignores the back key while there is no close button, and the language panel has none.
bool PopupSettingsSceneController::OnBackButtonPressed() {
  if (IsOnMainPanel()) return PopupSceneController::OnBackButtonPressed();
  OnClosePopup();
  return true;
}

void PopupSettingsSceneController::OnClosePopup() {
  tutorialService->SetHiddenCurrentTutorial(false);
  if (switchPanelSequence.Active()) return;
  if (IsOnMainPanel())
    PopupSceneController::OnClosePopup();
  else
    SwitchPanel(*mainPanelController);
}

void PopupSettingsSceneController::SwitchPanel(ISettingsPanelController& target) {
  Object& oldPanel = std::exchange(activePanelController, &target)->Panel();
  panelListeners.End();
  target.Panel().SetActive(true);
  const Vec2 direction{IsOnMainPanel() ? 1.f : -1.f, 0};
  switchPanelSequence = Sequence()
                            .Append(DoSwap(oldPanel, target.Panel(), direction, 0.5f, Ease::OutBack))
                            .Join(SwitchBackButton())
                            .OnComplete([this, &oldPanel] {
                              oldPanel.SetActive(false);
                              activePanelController->AddListeners(panelListeners);
                            })
                            .On(showing);
}

Tween PopupSettingsSceneController::SwitchBackButton() {
  Object* coming = &sceneRoot->backButton->Owner();
  Object* going = &sceneRoot->closeButton->Owner();
  if (IsOnMainPanel()) std::swap(coming, going);
  return Sequence()
      .Append(DoHide(going, 0.1f))
      .AppendCall([going] { going->SetActive(false); })
      .AppendPause(0.075f)
      .AppendCall([coming] { coming->SetActive(true); })
      .Append(DoShow(coming, 0.2f));
}

}  // namespace Vexo::Pimlo
