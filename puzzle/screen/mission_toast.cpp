#include "puzzle/screen/mission_toast.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/motion/clip.h"

namespace Vexo::Pimlo {

void PopupToastMissionGoalsSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(showClip, hideClip, levelTypeView, popupHeaderText, goalsPanelView));
}

void PopupToastMissionGoalsSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(localizationService);
}

Task<PopupResult> PopupToastMissionGoalsSceneController::ShowAndAwait(
    const std::vector<GoalController>& goals, MapLevelType levelType) {
  sceneRoot->popupHeaderText->SetText(localizationService->GetText(LocaKeys::MissionGoals_Header));
  sceneRoot->levelTypeView->Show(levelType, *localizationService);
  GoalsPanelController::Init(*sceneRoot->goalsPanelView, goals);
  return Ask();
}

Tween PopupToastMissionGoalsSceneController::OpenAnimation() {
  ShowClip(sceneRoot, sceneRoot->showClip, 0);
  return TweenClip(sceneRoot, sceneRoot->showClip);
}

Tween PopupToastMissionGoalsSceneController::CloseAnimation() {
  return TweenClip(sceneRoot, sceneRoot->hideClip);
}

}  // namespace Vexo::Pimlo
