#pragma once

#include <memory>

#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupSettingsSceneController shows the settings. They are two panels, of which one pushes the other off the
// screen.

class AppInfo;
class INavigator;
class ISettingsPanelController;
class ITutorialService;
class LanguagePanelController;
class LanguagePanelView;
class LocalizationService;
class MainPanelController;
class MainPanelView;

class PopupSettingsSceneRoot final : public FullScreenPopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<ClickButton> backButton, debugButton;
  Handle<MainPanelView> mainPanel;
  Handle<LanguagePanelView> languagePanel;
};

// Closing the language panel leads back to the main panel.
class PopupSettingsSceneController final : public FullScreenPopupSceneController<PopupSettingsSceneRoot> {
 public:
  void Inject(Injector& i) override;
  void Show() override;
  void Dispose() override;
  bool OnBackButtonPressed() override;

 private:
  Tween ShowAnimatedElements() override;
  Tween HideAnimatedElements() override;
  void AddListeners() override;
  void RemoveListeners() override;
  void OnClosePopup() override;

  void InitPanels();
  bool IsOnMainPanel() const;
  void SwitchPanel(ISettingsPanelController& target);
  Tween SwitchBackButton();

  Container* container = nullptr;
  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;
  ITutorialService* tutorialService = nullptr;
  INavigator* navigator = nullptr;

  // These three are null while the popup is hidden.
  std::shared_ptr<MainPanelController> mainPanelController;
  std::shared_ptr<LanguagePanelController> languagePanelController;
  ISettingsPanelController* activePanelController = nullptr;

  Tween switchPanelSequence;
  Lifetime panelListeners;  // It ends when the active panel begins to leave.
};

}  // namespace Vexo::Pimlo
