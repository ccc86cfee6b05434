#include "state/cloud/popup_merge_scene_controller.h"

#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/tracking/map_flow_timer.h"
#include "platform/canvas/text.h"

namespace Vexo::Pimlo {

void PopupMergeSceneController::Inject(Injector& i) {
  PopupMessageSceneController::Inject(i);
  i(mapFlowTimer);
}

Task<PopupResult> PopupMergeSceneController::ShowAndAwait(const ProgressKeys& onDevice,
                                                          const ProgressKeys& inCloud) {
  mapFlowTimer->CheckSeconds("Do Show sync popup");
  mapFlowTimer->didShowSyncPopup = true;
  const PopupMergeSceneRoot& root = *sceneRoot->Owner().Get<PopupMergeSceneRoot>();
  root.stateA->Init(onDevice, *localizationService);
  root.stateB->Init(inCloud, *localizationService);
  return ShowAndAwait(LocaKeys::PopupMerge_Header, LocaKeys::PopupMerge_Description,
                      LocaKeys::PopupMerge_Button_B, LocaKeys::PopupMerge_Button_A);
}

void GameStateView::Fields(FieldVisitor& f) { f.Each(NAMED(level, gold, stars)); }

void GameStateView::Init(const ProgressKeys& progress, const LocalizationService& localizationService) {
  level->SetText(std::to_string(progress.level));
  gold->SetText(localizationService.GroupDigits(progress.coins));
  stars->SetText(localizationService.GroupDigits(progress.stars));
}

void PopupMergeSceneRoot::Fields(FieldVisitor& f) {
  PopupMessageSceneRoot::Fields(f);
  f.Each(NAMED(stateA, stateB));
}

}  // namespace Vexo::Pimlo
