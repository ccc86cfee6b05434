#pragma once

#include "puzzle/screen/goals_panel.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupQuitDedoduvaSceneController is the popup that the back key or the menu opens within a level.

class AppInfo;
class LocalizationService;

class PopupQuitDedoduvaSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<GoalsPanelView> goalsPanelView;
  Handle<ClickButton> quitButton, cheatWinButton;
};

// Shows what a level still asks for, and asks whether the player really wants to leave it.
class PopupQuitDedoduvaSceneController final : public PopupSceneController<PopupQuitDedoduvaSceneRoot> {
 public:
  void Inject(Injector& i) override;

  // Ends when the popup has closed: with `Confirmed` to leave, `Cancelled` to play on, and `Other` when a
  // developer wants to win.
  Task<PopupResult> AskToQuit(const std::vector<GoalController>& goals);

 private:
  void AddListeners() override;

  AppInfo* appInfo = nullptr;
  LocalizationService* localizationService = nullptr;
};

}  // namespace Vexo::Pimlo
