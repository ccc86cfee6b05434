#include "puzzle/screen/mission_toast.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "platform/motion/clip.h"

namespace Vexo::Pimlo {

using namespace Platform;

void PopupToastMissionGoalsSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f("showClip", showClip);
  f("hideClip", hideClip);
  f("popupHeaderPanel", popupHeaderPanel);
  f("popupHeaderText", popupHeaderText);
  f("difficultyRow", difficultyRow);
  f("difficultyPanel", difficultyPanel);
  f("difficultyText", difficultyText);
  f("difficultyBackgroundPaper", difficultyBackgroundPaper);
  f("mapLevelTypeLibrary", mapLevelTypeLibrary);
  f("goalsPanelView", goalsPanelView);
}

void PopupToastMissionGoalsSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(localizationService);
}

Task<PopupResult> PopupToastMissionGoalsSceneController::ShowAndAwait(
    const std::vector<GoalController>& goals, MapLevelType levelType) {
  sceneRoot->popupHeaderText->SetText(localizationService->GetText(LocaKeys::MissionGoals_Header));
  ShowLevelType(levelType);
  GoalsPanelController::Init(*sceneRoot->goalsPanelView, goals);
  return Ask();
}

void PopupToastMissionGoalsSceneController::ShowLevelType(MapLevelType levelType) {
  const PopupToastMissionGoalsSceneRoot& root = *sceneRoot;
  const MapLevelTypeVariation& variation = root.mapLevelTypeLibrary->GetValue(levelType);
  root.popupHeaderPanel->SetSprite(variation.header);
  root.popupHeaderText->SetLook(variation.headerTextMaterial);
  root.difficultyBackgroundPaper->SetSprite(variation.background);
  root.difficultyRow->SetActive(static_cast<bool>(variation.label));
  root.difficultyPanel->SetSprite(variation.label);
  root.difficultyText->SetLook(variation.headerTextMaterial);
  root.difficultyText->SetText(
      levelType == MapLevelType::Normal ? "" : localizationService->GetText("MapLevel_" + NameOf(levelType)));
}

Tween PopupToastMissionGoalsSceneController::OpenAnimation() {
  ShowClip(sceneRoot, sceneRoot->showClip, 0);
  return TweenClip(sceneRoot, sceneRoot->showClip);
}

Tween PopupToastMissionGoalsSceneController::CloseAnimation() {
  return TweenClip(sceneRoot, sceneRoot->hideClip);
}

}  // namespace Vexo::Pimlo
