#pragma once

#include "puzzle/screen/goals_panel.h"
#include "puzzle/screen/level_type_view.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupToastMissionGoalsSceneController is the toast with which every attempt begins.

class LocalizationService;

class PopupToastMissionGoalsSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  // The toast leaves as soon as the first clip is over, so that clip includes the time to read.
  Asset<Clip> showClip, hideClip;
  Handle<LevelTypeView> levelTypeView;
  Handle<Text> popupHeaderText;
  Handle<GoalsPanelView> goalsPanelView;
};

// Announces the goals before a level begins, and leaves by itself.
class PopupToastMissionGoalsSceneController final
    : public PopupSceneController<PopupToastMissionGoalsSceneRoot> {
 public:
  void Inject(Injector& i) override;

  using PopupBehaviour::ShowAndAwait;
  // Ends when the toast has left.
  Task<PopupResult> ShowAndAwait(const std::vector<GoalController>& goals, MapLevelType levelType);

 private:
  Tween OpenAnimation() override;
  Tween CloseAnimation() override;
  void AddListeners() override { Hide(); }

  LocalizationService* localizationService = nullptr;
};

}  // namespace Vexo::Pimlo
